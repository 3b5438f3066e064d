/** The default look of the controls. Each takes props for what a design sets itself. */
export const ACCENT = 0xff2196f3;
export const PRIMARY_TEXT = 0xdd000000;
export const SECONDARY_TEXT = 0x8a000000;
export const DISABLED_OPACITY = 0.5;
