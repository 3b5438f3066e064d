/** The oldest web views that the app supports. The build target and the compatibility check both read them here. */
export const OLDEST_WEB_VIEWS = { chromium: '99', ios: '15.4' };
