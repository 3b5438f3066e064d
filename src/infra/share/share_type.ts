/** The host receives a target as its number. */
export enum ShareType {
  WX_FRIEND = 0,
  WX_MOMENTS = 1,
}

/** The targets' names in analytics events. */
export const SHARE_PLATFORMS = { [ShareType.WX_FRIEND]: 'wechat', [ShareType.WX_MOMENTS]: 'moment' };
