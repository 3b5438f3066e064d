/*
 * Plays the chat and answer animations in a browser and compares the styles they produce at known
 * times. `play` draws a view, steps the clock one frame at a time and returns a list in which
 * index i is the look after i times 16 ms. The tests pick single frames, extremes or the final
 * entry from such lists. Consecutive draws go to the same place, so a view of the same type keeps
 * its state unless `draw(null)` comes between.
 */
import type { ReactNode } from 'react';
import { expect, it, vi } from 'vitest';
import { Align, Box, Column, SizedBox, Stack, Text, TextStyle } from '@/toolkit';
import { frameByFrame } from '@/toolkit/testing';
import { AlphaAnimationWidget } from './alpha_animation_widget';
import { type Animator, C, H, O, Parallel, TX, TY } from './animator_set/animator';
import { AnimationType, AnimatorSet } from './animator_set/animator_set';
import { answerScaleAnimator, answerTextAnimator, answerVibrationAnimator } from './answer_animators';
import { BottomAppearAnimation } from './bottom_appear_animation';
import { CellAlphaAppearAnimation, CellAppearAnimation } from './cell_appear_animation';
import { AnswerSeveralCorrectAnimation } from './several_correct_animation';

const FRAME_MS = 16;

const { draw } = frameByFrame();

/** Records the style of the element around "child" on every frame, including the first. */
function play(view: ReactNode, milliseconds: number) {
  draw(view);
  const look = () => {
    const { transform, opacity, backgroundColor } = getComputedStyle(document.querySelector('#child')!.parentElement!);
    const { a: scale, e: x, f: y } = new DOMMatrix(transform);
    return { x, y, scale, opacity: Number(opacity), backgroundColor };
  };
  const looks = [look()];
  // The bound is inclusive, so the clock passes the requested time: 260 runs 17 frames, to 272 ms,
  // beyond the 240 ms of a shake.
  for (let time = 0; time <= milliseconds; time += FRAME_MS) {
    vi.advanceTimersByTime(FRAME_MS);
    looks.push(look());
  }
  return looks;
}

const child = <p id="child">child</p>;
const step = { duration: 100 };
const once = (...animatorSet: Animator[]) => (
  <AnimatorSet animationType={AnimationType.once} animatorSet={animatorSet}>
    {child}
  </AnimatorSet>
);

it('a wrong answer swings out to the left twice and comes to rest', () => {
  const places = play(answerVibrationAnimator(child), 260).map(({ x }) => x);
  expect(Math.max(...places)).toBe(0);
  expect(Math.min(...places)).toBeGreaterThanOrEqual(-6);
  // A turn is a frame beyond -4 that is no higher than the one before and lower than the one
  // after. The first frame is at 0, so `places[i - 1]` is not read there.
  const turns = places.filter((x, i) => x < -4 && x <= places[i - 1]! && x < places[i + 1]!);
  expect([turns.length, places.at(-1)]).toEqual([2, 0]);
});

it('steps run in sequence; parallel steps share one duration', () => {
  const both = new Parallel({
    duration: 100,
    animators: [new TY({ from: 50, to: 0, duration: 0 }), new O({ from: 0, to: 1, duration: 0 })],
  });
  const looks = play(once(new TX({ from: 0, to: 10, ...step }), both), 220);
  expect(looks[0]).toMatchObject({ x: 0, y: 50, opacity: 0 });
  expect(looks[6]!.x).toBeGreaterThan(5);
  // Frame 6 is at 96 of 200 ms, just before the second step starts at 100, so its members still
  // show their start values.
  expect(looks[6]).toMatchObject({ y: 50, opacity: 0 });
  expect(looks.at(-1)).toMatchObject({ x: 10, y: 0, opacity: 1 });
});

it('applies the last colour step, the first four translations and the most recently active opacity', () => {
  const colors = [0xffff0000, 0xff00ff00, 0xff0000ff] as const;
  const steps = [
    new C({ from: colors[0], to: colors[1], ...step }),
    new C({ from: colors[1], to: colors[2], ...step }),
    ...Array.from({ length: 5 }, () => new TX({ from: 0, to: 1, ...step })),
    new O({ from: 1, to: 0.5, ...step }),
    new O({ from: 0, to: 0.25, ...step }),
  ];
  const looks = play(once(...steps), 950);
  // At 48 ms the first colour step is running, but the last one decides and still shows its start
  // value. No opacity step has moved yet, so the start value of the first one holds.
  expect(looks[3]).toMatchObject({ backgroundColor: 'rgb(0, 255, 0)', opacity: 1 });
  expect(looks.at(-1)).toMatchObject({ backgroundColor: 'rgb(0, 0, 255)', opacity: 0.25, x: 4 });
});

it('steps passed after the animation has finished render their end values', () => {
  play(once(new O({ from: 1, to: 0.5, ...step }), new TX({ from: 0, to: 10, ...step })), 220);
  // The set from the line above is still mounted, with its controller at the end. Index 0 is taken
  // before more time passes, so 20 comes from the finished progress. The old opacity step is gone,
  // hence 1.
  expect(play(once(new TX({ from: 0, to: 20, ...step })), 0)[0]).toMatchObject({ x: 20, opacity: 1 });
  expect(play(once(new O({ from: 0.7, to: 0.7, ...step })), 0)[0]).toMatchObject({ x: 0, opacity: 0.7 });
});

it('a height step expands the box around the child', () => {
  draw(<Column>{once(new H({ from: 0, to: 40, ...step }))}</Column>);
  const height = () => document.querySelector('#child')!.parentElement!.getBoundingClientRect().height;
  const heights = [0, 66, 66].map((time) => {
    vi.advanceTimersByTime(time);
    return height();
  });
  expect(heights).toEqual([0, expect.toSatisfy((half) => half > 10 && half < 35), 40]);
});

it('a text animates to its new style', () => {
  const [from, to] = [10, 20].map((fontSize) => new TextStyle({ fontSize }));
  draw(answerTextAnimator({ from: from!, to: to!, widget: <Text>word</Text> }));
  const size = () => getComputedStyle(document.querySelector('.tk-text')!).fontSize;
  expect(size()).toBe('10px');
  vi.advanceTimersByTime(100);
  expect(size()).toBe('20px');
});

// Each row gives the properties that differ from `rest` in the first and in the last frame; an
// empty object means none. The hidden view starts opaque because a mount with `show` false plays
// the fade-out.
it.each<[string, () => ReactNode, object, object]>([
  ['a chat cell', () => <CellAppearAnimation>{child}</CellAppearAnimation>, { y: 20, opacity: 0.1 }, {}],
  ['a cell at rest', () => <CellAppearAnimation needAnim={false}>{child}</CellAppearAnimation>, {}, {}],
  ['a late cell', () => <CellAlphaAppearAnimation delay={100}>{child}</CellAlphaAppearAnimation>, { opacity: 0 }, {}],
  ['a hidden view', () => <AlphaAnimationWidget show={false}>{child}</AlphaAnimationWidget>, {}, { opacity: 0 }],
  ['a badge', () => <AnswerSeveralCorrectAnimation>{child}</AnswerSeveralCorrectAnimation>, { opacity: 0 }, {}],
  ['a chosen answer', () => answerScaleAnimator(child), {}, {}],
])('%s has the expected start and end values', (_, view, first, last) => {
  const rest = { x: 0, y: 0, scale: 1, opacity: 1 };
  const looks = play(view(), 1500);
  expect(looks[0]).toMatchObject({ ...rest, ...first });
  expect(looks.at(-1)).toMatchObject({ ...rest, ...last });
});

it('a pressed answer shrinks and overshoots; unmounting early leaves nothing running', () => {
  const scales = play(answerScaleAnimator(child), 900).map(({ scale }) => scale);
  expect(Math.min(...scales)).toBeCloseTo(0.95);
  expect(Math.max(...scales)).toBeGreaterThan(1.001);
  draw(null);
  // Stops at 32 ms, during the shrink and before the release at 120, so the release is still
  // pending when the view is unmounted.
  play(answerScaleAnimator(child), 30);
  draw(null);
  vi.advanceTimersByTime(FRAME_MS);
  expect(vi.getTimerCount()).toBe(0);
});

it('a bar slides in from below its stack and out again', () => {
  const bar = (show: boolean) => (
    <Align alignment="topLeft">
      <SizedBox width={100} height={100}>
        <Stack>
          <BottomAppearAnimation childH={40} show={show}>
            <Box width={100} height={40}>
              {child}
            </Box>
          </BottomAppearAnimation>
        </Stack>
      </SizedBox>
    </Align>
  );
  const top = () => document.querySelector('#child')!.parentElement!.getBoundingClientRect().top;
  // A bar 40 high in a stack of 100 rests at 60 and hides at 100. The 250 ms cover the 240 ms
  // slide, and the same bar stays mounted throughout.
  const tops = [false, true, false].map((show) => {
    play(bar(show), 250);
    return top();
  });
  expect(tops).toEqual([100, 60, 100]);
});
