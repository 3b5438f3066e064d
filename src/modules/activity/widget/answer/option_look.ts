/*
 * Maps an option's status to the colours and border it is drawn with. It keeps no state, so a
 * changed status shows at the next build.
 */
import { Palette } from '@/constants/palette';
import { type BorderSide, type Color, withOpacity } from '@/toolkit';
import { AnsweredStatus } from './option_models';

export interface OptionLook {
  readonly background: Color;
  readonly text: Color;
  readonly border?: BorderSide;
}

/** The colours of option cards, matching tiles and judged blanks. */
export function optionLook(status: AnsweredStatus): OptionLook {
  switch (status) {
    case AnsweredStatus.correct:
      return { background: Palette.green, text: Palette.white };
    case AnsweredStatus.wrong:
      return { background: withOpacity(Palette.red, 0.06), text: Palette.red, border: { color: Palette.red } };
    case AnsweredStatus.disabled:
      return { background: Palette.background, text: withOpacity(Palette.text, 0.2) };
    // `unselected` and `selected` look alike here; matching tiles choose their own colours while
    // picked.
    default:
      return { background: Palette.background, text: Palette.text };
  }
}
