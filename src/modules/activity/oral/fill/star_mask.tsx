import { Palette } from '@/constants/palette';
import { type InlineSpan, SizedBox, TextSpan, ViewSpan } from '@/toolkit';
import { defaultWordStyle } from '../oral_engine_parser';

const RUN_WIDTH = 20;
const STAR_WIDTH = 8;

/** The style of English text in the dialogue's bubbles. */
export const lineStyle = defaultWordStyle(Palette.text, '', false);

/** A row of stars that stands for a text of the given width. */
export function getStarByWidth(width: number): TextSpan {
  const total = Math.max(0, Math.trunc(width));
  const children: InlineSpan[] = Array.from(
    { length: Math.floor(total / RUN_WIDTH) },
    () => new TextSpan({ text: '*   ' }),
  );
  let rest = total % RUN_WIDTH;
  if (rest > STAR_WIDTH) {
    children.push(new TextSpan({ text: '*' }));
    rest -= STAR_WIDTH;
  }
  if (rest > 0) children.push(new ViewSpan(<SizedBox width={rest} />, 'bottom'));
  return new TextSpan({ children, style: lineStyle });
}
