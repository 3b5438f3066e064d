/** What the review view's pieces and the guidance above them must agree on. */
import { Palette } from '@/constants/palette';
export const REVIEW_PAGE_COLOR = 0xff161c3b;
export const MASTERY_CHANGE_COLOR = Palette.redStrong;
export const DECREASE_ICON = 'assets/images/lesson/decrease_icon.png';
export const BANNER_HEIGHT = 72;
/** Above the banner and above each card. */
export const CARD_SPACING = 20;

export const reviewHeaderHeight = (screenWidth: number) => (screenWidth * 280) / 375;
