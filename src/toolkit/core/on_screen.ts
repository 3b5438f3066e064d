import { inherited } from './inherited';

/** False inside a covered page or a hidden tab, where nothing is visible and fetching can wait. */
export const OnScreen = inherited<boolean>();
