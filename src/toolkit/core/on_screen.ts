import { inherited } from './inherited';

/** False below a covered page and on a hidden tab: nothing there can be seen, so nothing need be fetched for it. */
export const OnScreen = inherited<boolean>();
