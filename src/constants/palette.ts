/** The colours that recur across screens, as 0xAARRGGBB. A one-off stays where it is used. */
export const Palette = {
  white: 0xffffffff,
  black: 0xff000000,
  transparent: 0x00000000,

  text: 0xff1f2229,
  /** A slightly lighter ink, for icons and some rows. */
  slate: 0xff333740,
  textSecondary: 0xff656a73,
  textHint: 0xff999da6,
  textDisabled: 0xffc3c6cb,

  /** Pages, cards and fields that stand out from white. */
  background: 0xfff3f4f6,
  backgroundLight: 0xfffafbfc,
  divider: 0xffe4e5e7,
  dividerLight: 0xffedeef0,
  dividerCool: 0xffe4e8ed,
  /** The soft shadow of cards. */
  shadow: 0x0d1f2229,
  /** The shadow of cards that stand alone on white. */
  shadowStrong: 0x121f2229,
  /** Dims what lies behind sheets, dialogs and coach marks. */
  scrim: 0xb31f2229,

  green: 0xff0ccc8c,
  /** The ends of the primary button's gradient. */
  greenStart: 0xff00c67b,
  greenEnd: 0xff00edb3,
  /** The ends of the gradient of headers and selected options. */
  emerald: 0xff00be70,
  emeraldLight: 0xff00e586,
  mint: 0xff00d399,
  /** Wrong answers and warnings. */
  red: 0xffff7272,
  /** Badges, deletion and figures that need attention. */
  redStrong: 0xffff6262,
  amber: 0xffffae25,
} as const;
