/** Small effects shared by answer views. Each call returns a new animation that plays once on mount. */
import type { ReactNode } from 'react';
import { smoothCurve, swiftCurve } from '@/constants/movements';
import { type Color, Curves } from '@/toolkit';
import type { VTTextStyle } from '../vt_text_style';
import { type Animator, C, O, TS, TX } from './animator_set/animator';
import { AnimationType, AnimatorSet } from './animator_set/animator_set';
import { AnswerCorrectAnimation } from './answer_correct_animation';

interface Change<T> {
  from: T;
  to: T;
  widget: ReactNode;
}

const STEP = { duration: 60, curve: swiftCurve };
const SHAKE_STEP = { duration: 60, curve: smoothCurve };

function once(animatorSet: Animator[], widget: ReactNode): ReactNode {
  return (
    <AnimatorSet animationType={AnimationType.once} animatorSet={animatorSet}>
      {widget}
    </AnimatorSet>
  );
}

/** `widget` must be a plain `Text`; any other view keeps its style. */
export function answerTextAnimator({ from, to, widget }: Change<VTTextStyle>): ReactNode {
  return once([new TS({ from, to, ...STEP })], widget);
}

/** Animates the view's background colour. */
export function answerColorAnimator({ from, to, widget }: Change<Color>): ReactNode {
  return once([new C({ from, to, ...STEP })], widget);
}

export function answerOpacityAnimator({ from, to, widget }: Change<number>): ReactNode {
  return once([new O({ from, to, ...STEP })], widget);
}

export function presentVideoOpacityAnimator({ from, to, widget }: Change<number>): ReactNode {
  return once([new O({ from, to, duration: 110, curve: Curves.linear })], widget);
}

/** Shakes a wrong answer: it swings out to the left twice. */
export function answerVibrationAnimator(widget: ReactNode): ReactNode {
  return once(
    [-6, 6, -6, 6].map((to) => new TX({ from: 0, to, ...SHAKE_STEP })),
    widget,
  );
}

/** The bounce of a chosen or right answer. */
export function answerScaleAnimator(widget: ReactNode): ReactNode {
  return <AnswerCorrectAnimation>{widget}</AnswerCorrectAnimation>;
}
