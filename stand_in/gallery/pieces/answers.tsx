/*
 * Plays the animations of answers and list cells, each with a button to see it again. `Played`
 * counts the taps and passes the count to a render function, which can use it in two ways. As a
 * key it mounts a fresh copy, which suits animations that run once on appearing. As an even or odd
 * number it switches `show` on a copy that stays mounted, which suits animations with a way in and
 * a way out.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import {
  answerColorAnimator,
  answerOpacityAnimator,
  answerScaleAnimator,
  answerTextAnimator,
  answerVibrationAnimator,
} from '@/infra/widget/animation/answer_animators';
import { BottomAppearAnimation } from '@/infra/widget/animation/bottom_appear_animation';
import { CellAlphaAppearAnimation, CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { AnswerSeveralCorrectAnimation } from '@/infra/widget/animation/several_correct_animation';
import { VTButton } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Center, Column, SizedBox, Stack, State, Text, view } from '@/toolkit';
import type { Pieces } from '../main';

/** Replays the animation on every tap; `round` counts the taps. */
class PlayedState extends State<{ children: (round: number) => ReactNode }> {
  /**
   * Only ever grows, so a key made from it never returns to an earlier value.
   */
  private _round = 0;

  build() {
    // The count goes up inside `setState`, so the render function is called again with the new
    // number.
    const again = () => this.setState(() => this._round++);
    return (
      <Column mainSize="min" cross="start" gap={8}>
        <VTButton.greenBorder width={80} height={28} fontSize={12} text="Again" onTap={again} />
        {this.widget.children(this._round)}
      </Column>
    );
  }
}

const Played = view(PlayedState);

/**
 * The colour is optional because `answerColorAnimator` gets its colours through `from` and `to`,
 * and its card is left without one.
 */
const card = (color?: number) => (
  <Box width={200} height={44} radius={12} color={color}>
    <Center>
      <Text>Coffee, please.</Text>
    </Center>
  </Box>
);

/**
 * Returns a component for the shelf. When the round goes from 0 to 1, the changed key makes React
 * drop the old box and mount a new one, and so the animation starts from its beginning. Without
 * the key the finished animation would merely be updated. `animation` is a function so that each
 * round builds its own element.
 */
const played = (animation: () => ReactNode) => () => (
  <Played>{(round) => <SizedBox key={round}>{animation()}</SizedBox>}</Played>
);

/**
 * Named after the parameters of `answerTextAnimator`, so that the pair can be spread into its
 * argument.
 */
const styles = { from: new VTTextStyle({ fontSize: 14 }), to: new VTTextStyle({ fontSize: 20, color: Palette.green }) };

/**
 * Entries made with `played` restart on a tap. The last two use `Played` directly, because they
 * need the number itself.
 */
export const pieces: Pieces = {
  answerScaleAnimator: played(() => answerScaleAnimator(card(Palette.green))),
  answerVibrationAnimator: played(() => answerVibrationAnimator(card(Palette.red))),
  answerColorAnimator: played(() =>
    answerColorAnimator({ from: Palette.background, to: Palette.green, widget: card() }),
  ),
  answerOpacityAnimator: played(() => answerOpacityAnimator({ from: 0, to: 1, widget: card(Palette.green) })),
  answerTextAnimator: played(() => answerTextAnimator({ ...styles, widget: <Text>Coffee, please.</Text> })),
  CellAppearAnimation: played(() => <CellAppearAnimation>{card(Palette.background)}</CellAppearAnimation>),
  CellAlphaAppearAnimation: played(() => (
    <CellAlphaAppearAnimation delay={500}>{card(Palette.background)}</CellAlphaAppearAnimation>
  )),
  AnswerSeveralCorrectAnimation: played(() => (
    <AnswerSeveralCorrectAnimation>{card(Palette.green)}</AnswerSeveralCorrectAnimation>
  )),
  // No key here: the widget has to stay mounted to animate its disappearance. Round 0 shows the
  // card, 1 hides it and 2 shows it again.
  AlphaAnimationWidget: () => (
    <Played>
      {(round) => <AlphaAnimationWidget show={round % 2 === 0}>{card(Palette.background)}</AlphaAnimationWidget>}
    </Played>
  ),
  // `childH` repeats the height of `card`, 44, and must change with it. The box is higher, at 60,
  // and the stack clips whatever lies outside it.
  BottomAppearAnimation: () => (
    <Played>
      {(round) => (
        <Box width={200} height={60} color={Palette.background}>
          <Stack clip>
            <BottomAppearAnimation childH={44} show={round % 2 === 0}>
              {card(Palette.green)}
            </BottomAppearAnimation>
          </Stack>
        </Box>
      )}
    </Played>
  ),
};
