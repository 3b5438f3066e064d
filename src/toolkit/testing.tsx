/** Shows views in a test page and waits for them. */
import { createElement, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import './toolkit.css';

export interface Shown {
  element: HTMLElement;
  show(views: ReactNode): Promise<void>;
  unmount(): void;
}

/** The page's work of this moment is done: events, promises, builds and one frame. */
export async function settle(frames = 2): Promise<void> {
  for (let i = 0; i < frames; i++) {
    await new Promise((resolve) => requestAnimationFrame(resolve));
    await new Promise((resolve) => setTimeout(resolve));
  }
}

export async function wait(milliseconds: number): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve, milliseconds));
  await settle();
}

const SWIPE_STEPS = 8;
/** Milliseconds. */
const SWIPE_STEP = 5;

/** A finger on the page. Without a place it touches the middle of the element. */
export class Finger {
  private static ids = 100;
  private readonly id = Finger.ids++;
  private x = 0;
  private y = 0;

  constructor(private readonly pointerType = 'touch') {}

  down(on: Element | { x: number; y: number }): this {
    const place = on instanceof Element ? middleOf(on) : on;
    [this.x, this.y] = [place.x, place.y];
    return this.send('pointerdown');
  }

  move(dx: number, dy = 0): this {
    this.x += dx;
    this.y += dy;
    return this.send('pointermove');
  }

  /** Moves fast and evenly, however busy the machine is: lifting right after it flings. */
  swipe(dx: number, dy = 0): this {
    for (let i = 0; i < SWIPE_STEPS; i++) {
      const next = performance.now() + SWIPE_STEP;
      while (performance.now() < next);
      this.move(dx / SWIPE_STEPS, dy / SWIPE_STEPS);
    }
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
    const event = { clientX: x, clientY: y, pointerId: id, pointerType, isPrimary: true, bubbles: true };
    (document.elementFromPoint(x, y) ?? document).dispatchEvent(new PointerEvent(type, event));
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
  await shown.show(views);
  return shown;
}
