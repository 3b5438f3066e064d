/** Helpers for rendering and driving views in browser tests. */
import { createElement, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot, type Root } from 'react-dom/client';
import { afterAll, afterEach, beforeAll, beforeEach, onTestFinished, vi } from 'vitest';
import './toolkit.css';

export interface Shown {
  element: HTMLElement;
  show(views: ReactNode): Promise<void>;
  unmount(): void;
}

const browserFrame = requestAnimationFrame.bind(window);
const browserTimeout = setTimeout.bind(window);
const FRAME_MS = 16;

/**
 * Installs fake timers for this file. Time then advances only in `settle` and `wait`, so a busy machine does not affect
 * animations or timers.
 */
export function holdTime(): void {
  const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const;
  beforeAll(() => void vi.useFakeTimers({ toFake: [...toFake, 'requestAnimationFrame', 'cancelAnimationFrame'] }));
  afterAll(() => void vi.useRealTimers());
}

/** Yields one real frame and task, so that the browser and React flush pending work. */
async function turn(): Promise<void> {
  await new Promise((resolve) => browserFrame(resolve));
  await new Promise((resolve) => browserTimeout(resolve));
}

/** Flushes events, promises and renders, and advances by `frames` frames. */
export async function settle(frames = 2): Promise<void> {
  for (let i = 0; i < frames; i++) {
    if (vi.isFakeTimers()) await vi.advanceTimersByTimeAsync(FRAME_MS);
    await turn();
  }
}

export async function wait(milliseconds: number): Promise<void> {
  if (vi.isFakeTimers()) {
    await turn();
    await vi.advanceTimersByTimeAsync(milliseconds);
  } else await new Promise((resolve) => setTimeout(resolve, milliseconds));
  await settle();
}

/** Simulated milliseconds per move. */
const MOVE_MS = 5;
const SWIPE_MOVES = 8;

/** A simulated pointer. Given an element, it touches its centre. */
export class Finger {
  private static ids = 100;
  private readonly id = Finger.ids++;
  private x = 0;
  private y = 0;
  /** How far its event timestamps are ahead of the clock. */
  private ahead = 0;

  constructor(private readonly pointerType = 'touch') {}

  down(on: Element | { x: number; y: number }): this {
    const place = on instanceof Element ? middleOf(on) : on;
    [this.x, this.y] = [place.x, place.y];
    return this.send('pointerdown');
  }

  move(dx: number, dy = 0): this {
    this.x += dx;
    this.y += dy;
    this.ahead += MOVE_MS;
    return this.send('pointermove');
  }

  /** Moves fast at a constant speed, so that an immediate `up()` flings. */
  swipe(dx: number, dy = 0): this {
    for (let i = 0; i < SWIPE_MOVES; i++) this.move(dx / SWIPE_MOVES, dy / SWIPE_MOVES);
    return this;
  }

  up(): this {
    return this.send('pointerup');
  }

  cancel(): this {
    return this.send('pointercancel');
  }

  private send(type: string): this {
    const { x, y, id, pointerType } = this;
    const details = { clientX: x, clientY: y, pointerId: id, pointerType, isPrimary: true, bubbles: true };
    const event = new PointerEvent(type, details);
    Object.defineProperty(event, 'timeStamp', { value: Date.now() + this.ahead });
    (document.elementFromPoint(x, y) ?? document).dispatchEvent(event);
    return this;
  }
}

function middleOf(element: Element): { x: number; y: number } {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { x: left + width / 2, y: top + height / 2 };
}

export async function tap(on: Element | { x: number; y: number }): Promise<void> {
  new Finger().down(on).up();
  await settle();
}

/** Returns the last view that shows exactly this text. */
export function findText(text: string, within: ParentNode = document): HTMLElement | undefined {
  return [...within.querySelectorAll<HTMLElement>('.tk-text')].findLast((one) => one.textContent === text);
}

/** Renders the views and unmounts them when the test finishes. */
export async function show(views: ReactNode): Promise<Shown> {
  const element = document.createElement('div');
  element.className = 'tk-root';
  document.body.append(element);
  const root = createRoot(element);
  const shown: Shown = {
    element,
    async show(next) {
      root.render(createElement('div', { className: 'tk-layer' }, next));
      await settle();
    },
    unmount() {
      root.unmount();
      element.remove();
    },
  };
  onTestFinished(() => shown.unmount());
  await shown.show(views);
  return shown;
}

/**
 * For tests that inspect single frames: renders synchronously, and time advances only through `vi.advanceTimersByTime`.
 * Each test gets a new root.
 */
export function frameByFrame(): { draw(views: ReactNode): void } {
  let element: HTMLElement;
  let root: Root;
  beforeEach(async () => {
    element = document.body.appendChild(document.createElement('div'));
    element.className = 'tk-root';
    root = createRoot(element);
    await settle();
    vi.useFakeTimers({ toFake: ['requestAnimationFrame', 'cancelAnimationFrame', 'setTimeout', 'clearTimeout'] });
  });
  afterEach(() => {
    flushSync(() => root.unmount());
    vi.runOnlyPendingTimers();
    vi.useRealTimers();
    element.remove();
  });
  return { draw: (views) => flushSync(() => root.render(createElement('div', { className: 'tk-layer' }, views))) };
}
