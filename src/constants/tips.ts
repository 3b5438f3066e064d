/** The failure messages that several areas show as toasts. A one-off stays where it is used. */
export const NO_NETWORK_TIP = '网络未连接，请检查网络设置';
export const POOR_NETWORK_TIP = '网络不佳，请重试';
export const RETRY_LATER_TIP = '请稍后重试';
