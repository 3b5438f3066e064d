/*
 * Checks the appear animations and the ring chart in a browser, by what is drawn and not by
 * internal state. The tests move time themselves with `vi.advanceTimersByTime`, so each
 * expectation belongs to a known moment. Drawing again with other props updates the mounted view,
 * while `draw(null)` unmounts it. Later steps of a test build on the state left by earlier ones,
 * so their order matters.
 */
import { expect, it, vi } from 'vitest';
import { RingProgressChart } from '@/infra/widget/ring_progress_chart';
import { Box } from '@/toolkit';
import { Finger, frameByFrame } from '@/toolkit/testing';
import { AvatarAnimation, BubbleAnimation, NotificationAnimation } from './appear_animations';

const { draw } = frameByFrame();

/**
 * Reads the parent of the marked element, because the animation styles the box around its child.
 * `a` of the matrix is the horizontal scale, which is 1 when the transform is `none`.
 */
const lookOf = (id: string) => {
  const { transform, opacity } = getComputedStyle(document.querySelector(id)!.parentElement!);
  return { scale: new DOMMatrix(transform).a, opacity: Number(opacity) };
};

it('a bubble springs in after its avatar and disappears before it', () => {
  const gone = vi.fn();
  const teacher = (isAppear: boolean) =>
    draw(
      <div>
        <BubbleAnimation isAppear={isAppear}>
          <p id="bubble" />
        </BubbleAnimation>
        <AvatarAnimation isAppear={isAppear} onDisAppearCompleted={gone}>
          <p id="avatar" />
        </AvatarAnimation>
      </div>,
    );
  // Samples before each advance: 176 ms gives 11 samples, at 0 to 160 ms, and leaves the clock
  // just short of the spring's start at 180.
  const bubbleFor = (milliseconds: number) => {
    const scales = [];
    for (let time = 0; time < milliseconds; time += 16) {
      scales.push(lookOf('#bubble').scale);
      vi.advanceTimersByTime(16);
    }
    return scales;
  };
  const appears = () => {
    expect(Math.max(...bubbleFor(176))).toBe(0);
    const swing = bubbleFor(1500);
    expect(Math.max(...swing)).toBeGreaterThan(1.03);
    expect(swing.at(-1)).toBeCloseTo(1, 2);
  };

  teacher(true);
  appears();
  expect(lookOf('#avatar').opacity).toBe(1);
  teacher(false);
  vi.advanceTimersByTime(170);
  // The avatar's fade begins when the bubble's 180 ms exit ends, so at 170 ms one is nearly gone
  // and the other still opaque.
  expect([lookOf('#bubble').scale < 0.05, lookOf('#avatar').opacity]).toEqual([true, 1]);
  expect(gone).not.toHaveBeenCalled();
  vi.advanceTimersByTime(260);
  expect([lookOf('#avatar').opacity, gone.mock.calls.length]).toEqual([0, 1]);
  teacher(true);
  appears();
});

it('a bubble unmounted before its spring starts leaves nothing running', () => {
  draw(
    <BubbleAnimation isAppear>
      <p />
    </BubbleAnimation>,
  );
  draw(null);
  vi.advanceTimersByTime(16);
  expect(vi.getTimerCount()).toBe(0);
});

it('a bubble that is hidden and shown again before its spring starts springs in once', () => {
  const bubble = (isAppear: boolean) =>
    draw(
      <BubbleAnimation isAppear={isAppear}>
        <p id="bubble" />
      </BubbleAnimation>,
    );
  bubble(true);
  vi.advanceTimersByTime(100);
  bubble(false);
  // The first showing would have started its spring 80 ms from here. A scale still at 0 after 170
  // ms shows that hiding cancelled it and that the 180 ms wait began anew.
  bubble(true);
  vi.advanceTimersByTime(170);
  expect(lookOf('#bubble').scale).toBe(0);
  vi.advanceTimersByTime(100);
  expect(lookOf('#bubble').scale).toBeGreaterThan(0.1);
});

it('a notice springs into place; a long upward drag dismisses it and a short one does not', () => {
  const notice = (isAppear: boolean) =>
    draw(
      <NotificationAnimation isAppear={isAppear} top={56}>
        <Box width={300} height={68} color={0xffffffff}>
          <div id="card" />
        </Box>
      </NotificationAnimation>,
    );
  const top = () => Math.round(document.querySelector('#card')!.getBoundingClientRect().top);
  const drag = (way: number) => {
    const finger = new Finger().down({ x: 100, y: 90 }).move(0, way);
    const held = top();
    finger.up();
    vi.advanceTimersByTime(700);
    return [held, top()];
  };

  notice(true);
  expect(top()).toBe(-68);
  const places = Array.from({ length: 100 }, () => {
    vi.advanceTimersByTime(16);
    return top();
  });
  expect([Math.max(...places) > 60, places.at(-1)]).toEqual([true, 56]);
  expect(drag(30)).toEqual([56, 56]);
  // The release threshold is half the resting offset of 56, so 28. A drag of -20 leaves the card
  // at 36 and it returns; -40 leaves it at 16 and it goes to -68, its own height above the edge.
  expect(drag(-20)).toEqual([36, 56]);
  expect(drag(-40)).toEqual([16, -68]);
  notice(false);
  // The card was already dragged away, so hiding must not bring it back to slide out again.
  expect(top()).toBe(-68);
  notice(true);
  vi.advanceTimersByTime(1600);
  expect(top()).toBe(56);
  notice(false);
  vi.advanceTimersByTime(220);
  expect(top()).toBe(-68);
});

it('a ring fills clockwise from the top, and grows to its value when animated', () => {
  const red = [0xffff0000, 0xffff0000];
  const ring = (percent: number, animated = false) =>
    draw(
      <div>
        <RingProgressChart radius={20} ringWidth={4} percent={percent} ringColors={red} animated={animated} />
      </div>,
    );
  /** Returns which quadrants are filled, clockwise from the top right. */
  const filled = () => {
    const canvas = document.querySelector('canvas')!;
    const scale = canvas.width / canvas.getBoundingClientRect().width;
    const middle = canvas.width / 2;
    // The sample points lie on the diagonals, at 12.5%, 37.5%, 62.5% and 87.5% of the way round.
    // That is why 0.7 fills three of them.
    const away = 20 * Math.SQRT1_2 * scale;
    return [
      [1, -1],
      [1, 1],
      [-1, 1],
      [-1, -1],
    ].map(([x, y]) => {
      const pixel = canvas.getContext('2d')!.getImageData(middle + x! * away, middle + y! * away, 1, 1).data;
      return pixel[0] === 255 && pixel[1] === 0;
    });
  };

  ring(0.25);
  expect(filled()).toEqual([true, false, false, false]);
  ring(0.7);
  expect(filled()).toEqual([true, true, true, false]);
  ring(0);
  expect(filled()).toEqual([false, false, false, false]);
  draw(null);
  ring(1, true);
  vi.advanceTimersByTime(100);
  expect(filled()).toEqual([false, false, false, false]);
  vi.advanceTimersByTime(250);
  expect(filled()).toEqual([true, true, true, true]);
});
