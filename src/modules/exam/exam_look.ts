import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { type BuildContext, clamp, MediaInfo } from '@/toolkit';

export const ExamColors = {
  ink: 0xff31374b,
  grey: 0xff9a9daa,
  option: 0xfff7f9fc,
  right: Palette.mint,
  wrong: 0xfff85959,
} as const;

export const HEADER_HEIGHT = 44;
export const SIDE_MARGIN = 30;

/** The space above a question's first row: from 34 on a short screen to 96 on a tall one. */
export function placeHeight(context: BuildContext): number {
  const height = MediaInfo.of(context).size.height - UIUtil.getNotchTopPadding(context) - HEADER_HEIGHT;
  return 34 + clamp((height - 500) / 200, 0, 1) * 62;
}
