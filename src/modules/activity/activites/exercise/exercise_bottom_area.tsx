import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { O, Parallel, TY } from '@/infra/widget/animation/animator_set/animator';
import { AnimationType, AnimatorSet } from '@/infra/widget/animation/animator_set/animator_set';
import { Box, Column, Padding } from '@/toolkit';
import { MessageButton, type MessageButtonProps, MessageExplainCell } from '../../widget/chat_buttons';

/** The room that the chat leaves free for its bottom area, without the safe area inset. */
export function bottomAreaHeight(hasTipEntry: boolean, hasButton: boolean): number {
  if (hasButton) return hasTipEntry ? 112 : 80;
  return hasTipEntry ? 52 : 0;
}

export interface ExerciseBottomAreaProps {
  /** Includes `bottomInset`. */
  height: number;
  bottomInset: number;
  button: MessageButtonProps;
  /** Without it there is no tip entry. */
  onTipTap?(): void;
  /** Slides in when it mounts. */
  slidesIn: boolean;
}

const SLIDE_MS = 240;

/** The tip entry and the button under an exercise's chat. */
export function ExerciseBottomArea({ height, bottomInset, button, onTipTap, slidesIn }: ExerciseBottomAreaProps) {
  const area = (
    <Box color={Palette.white} height={height}>
      <Column main="end" cross="stretch">
        {onTipTap && <MessageExplainCell text="查看小提示" callback={onTipTap} />}
        <Padding padding={{ horizontal: 16, bottom: 16 + bottomInset }}>
          <MessageButton {...button} />
        </Padding>
      </Column>
    </Box>
  );
  if (!slidesIn) return area;
  const step = { duration: SLIDE_MS, curve: swiftCurve };
  const animators = [new TY({ from: height, to: 0, ...step }), new O({ from: 0, to: 1, ...step })];
  return (
    <AnimatorSet animationType={AnimationType.once} animatorSet={[new Parallel({ animators, duration: SLIDE_MS })]}>
      {area}
    </AnimatorSet>
  );
}
