/*
 * Turns points into the pointer and touch events of one finger, then focuses, clicks or scrolls in
 * code, because scripted touches make the browser do none of that. Both gestures begin with
 * _press, whose target gets the later events wherever the finger goes. They end in _lift, except
 * that a native scroll cancels the pointer and sends touchend alone. All gestures share one
 * pointer id and wait on the clock, so await one before starting the next.
 */
import type { Point } from '@/toolkit/gestures/arena';
import type { Clock } from './clock';

const DRAG_MOVES = 3;
const MOVE_MS = 30;

/** Sends the events of a real touch, and does what the browser would do with it: focus, click or scroll. */
export class Finger {
  constructor(private readonly _clock: Clock) {}

  async tap(at: Point, holdMs = 0): Promise<void> {
    const target = this._press(at);
    if (holdMs > 0) await this._clock.advance(holdMs);
    // A touchend handler that prevents the default also suppresses focus and click.
    if (!this._lift(target, at)) return;
    const control = target.closest<HTMLElement>('input, textarea, button, label');
    control?.focus({ preventScroll: true });
    control?.dispatchEvent(new PointerEvent('click', { bubbles: true, detail: 1, pointerType: 'touch' }));
  }

  async drag(from: Point, dx: number, dy: number): Promise<void> {
    const target = this._press(from);
    const to = { x: from.x + dx, y: from.y + dy };
    const scroller = nativeScroller(target, Math.abs(dx) > Math.abs(dy) ? 'x' : 'y');
    if (scroller) {
      // The scroll takes the gesture over, so pointer listeners get a cancel in place of a
      // pointerup.
      this._pointer('pointercancel', target, from);
      // Content follows the finger: a dy of -200 scrolls down by 200.
      scroller.scrollBy(-dx, -dy);
      await this._clock.advance(MOVE_MS);
      this._touch('touchend', target, to);
      return;
    }
    for (let move = 1; move <= DRAG_MOVES; move++) {
      await this._clock.advance(MOVE_MS);
      const part = move / DRAG_MOVES;
      // A dx of 300 gives moves at 100, 200 and 300 from the start.
      this._pointer('pointermove', target, { x: from.x + dx * part, y: from.y + dy * part });
    }
    this._lift(target, to);
  }

  private _press(at: Point): Element {
    const target = document.elementFromPoint(at.x, at.y) ?? document.body;
    this._pointer('pointerdown', target, at);
    this._touch('touchstart', target, at);
    return target;
  }

  /** Returns whether a click follows. */
  private _lift(target: Element, at: Point): boolean {
    this._pointer('pointerup', target, at);
    return this._touch('touchend', target, at);
  }

  private _pointer(type: string, target: Element, { x, y }: Point): void {
    const init = { bubbles: true, clientX: x, clientY: y, pointerId: 2, pointerType: 'touch', isPrimary: true };
    // The inherited timeStamp has only a getter, so an own property covers it with the clock's
    // time.
    const event = Object.defineProperty(new PointerEvent(type, init), 'timeStamp', { value: this._clock.now });
    // A handler may have removed the target, and from there nothing would bubble to the document.
    (target.isConnected ? target : document.body).dispatchEvent(event);
  }

  private _touch(type: 'touchstart' | 'touchend', target: Element, { x, y }: Point): boolean {
    const changedTouches = [new Touch({ identifier: 0, target, clientX: x, clientY: y })];
    const touches = type === 'touchstart' ? changedTouches : [];
    return target.dispatchEvent(new TouchEvent(type, { bubbles: true, cancelable: true, changedTouches, touches }));
  }
}

/** The element that the browser would scroll, unless a view claims drags on this axis. */
function nativeScroller(target: Element, axis: 'x' | 'y'): Element | undefined {
  for (let at: Element | null = target; at; at = at.parentElement) {
    if (at.getAttribute('data-drags')?.includes(axis)) return undefined;
    const room = axis === 'x' ? at.scrollWidth - at.clientWidth : at.scrollHeight - at.clientHeight;
    // A scroller already at its end still counts, since only its total room is checked.
    if (room > 0 && /auto|scroll/.test(getComputedStyle(at).getPropertyValue(`overflow-${axis}`))) return at;
  }
  return undefined;
}
