/** What the onboarding pages have in common visually. */

/** Translucent; it lies over the white scaffold. */
export const CHAT_BACKDROP = 0xe6161c3b;
/** The teacher's bubbles and cards. */
export const CHAT_CARD = 0x33878ca5;

export const TEACHER_AVATAR = 'assets/video/oral_video_cover.png';
export const VIDEO_COVER = 'assets/video/oral_video_cover_photo.png';
