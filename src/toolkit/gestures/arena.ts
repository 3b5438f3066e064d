/**
 * The gesture arena: one contest per pointer. Every recognizer under the pointer enters it, innermost and front-most
 * first, and exactly one wins: the first to claim it, the last one remaining, or on pointer up the first one remaining.
 */
import { flushSync } from 'react-dom';
import { callAll, reportError } from '../core/errors';
import { hitTest, NATIVE_CONTROLS, type TouchArea } from './touch_areas';

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** How far a pointer may move and still count as a tap. */
export const TOUCH_SLOP = 18;

/** A participant in a contest. The base class recognizes nothing and only keeps others from winning. */
export class Contender {
  /** Set while it is in a contest. */
  contest: Contest | null = null;

  constructor(readonly area: TouchArea) {}

  get hasWon(): boolean {
    return this.contest?.winner === this;
  }

  down(_event: PointerEvent): void {}
  move(_event: PointerEvent): void {}
  up(_event: PointerEvent): void {}
  won(): void {}
  /** Called when another contender wins, this one withdraws, or the browser cancels the pointer (even after a win). */
  lost(): void {}

  /** Wins the contest and rejects all other contenders. */
  protected claim(): void {
    this.contest?.award(this);
  }

  protected giveUp(): void {
    this.contest?.drop(this);
  }

  /** Calls an app callback; an exception is reported instead of propagated. */
  protected call<A extends unknown[]>(callback: ((...args: A) => void) | undefined, ...args: A): void {
    try {
      callback?.(...args);
    } catch (error) {
      reportError(error, 'handling a gesture');
    }
  }
}

export class Contest {
  winner: Contender | null = null;
  /** Raw listeners, which receive every event and don't compete. */
  private readonly listeners: TouchArea[];
  private open: Contender[] = [];
  /** True during dispatch: all contenders get the event before the last one remaining wins. */
  private telling = false;

  constructor(areas: TouchArea[], event: PointerEvent) {
    this.listeners = areas.filter((area) => area.listen);
    this.tell(event);
    for (const area of areas) this.open.push(...(area.native ? [new Contender(area)] : (area.enter?.(event) ?? [])));
    for (const one of this.open) one.contest = this;
    this.each((one) => one.down(event));
    this.settle();
  }

  move(event: PointerEvent): void {
    this.tell(event);
    this.each((one) => one.move(event));
    this.settle();
  }

  up(event: PointerEvent): void {
    this.tell(event);
    this.each((one) => one.up(event));
    const [first, ...others] = this.open;
    if (!first) return;
    if (!this.winner) {
      this.winner = first;
      first.won();
    }
    this.open = [];
    first.contest = null;
    for (const one of others) this.end(one);
  }

  /** Rejects all contenders: the browser took the pointer for scrolling, or it was lost. */
  cancel(): void {
    for (const one of this.open.splice(0)) this.end(one);
  }

  tell(event: PointerEvent): void {
    callAll(
      this.listeners.map((area) => area.listen!),
      event,
    );
  }

  award(winner: Contender): void {
    if (this.winner) return;
    this.winner = winner;
    const others = this.open.filter((one) => one !== winner);
    this.open = [winner];
    for (const one of others) this.end(one);
    winner.won();
  }

  drop(one: Contender): void {
    const at = this.open.indexOf(one);
    if (at < 0) return;
    this.open.splice(at, 1);
    this.end(one);
    this.settle();
  }

  /** Removes the listeners of an unmounted view. */
  forget(area: TouchArea): void {
    for (const one of this.open.filter((each) => each.area === area)) this.drop(one);
  }

  private each(act: (one: Contender) => void): void {
    this.telling = true;
    callAll(this.open.map((one) => () => one.contest && act(one)));
    this.telling = false;
  }

  private settle(): void {
    if (!this.telling && !this.winner && this.open.length === 1) this.award(this.open[0]!);
  }

  private end(one: Contender): void {
    one.contest = null;
    one.lost();
  }
}

const contests = new Map<number, Contest>();
/** Touches that the browser took for scrolling; raw listeners still get their pointer up. */
let scrolling: Contest[] = [];
let usedTouch = false;

function onDown(event: PointerEvent): void {
  if (event.button !== 0) return;
  contests.get(event.pointerId)?.cancel();
  if (event.isPrimary) scrolling = [];
  contests.set(event.pointerId, new Contest(hitTest(event.clientX, event.clientY), event));
}

/** Flushes updates so that dragged content renders in the same frame. */
function onMove(event: PointerEvent): void {
  const contest = contests.get(event.pointerId);
  if (contest) flushSync(() => contest.move(event));
}

function onUp(event: PointerEvent): void {
  const contest = contests.get(event.pointerId);
  if (!contest) return;
  // Another mouse button was pressed meanwhile and is released last.
  if (event.button !== 0) {
    onCancel(event);
    return;
  }
  contests.delete(event.pointerId);
  contest.up(event);
  usedTouch = event.pointerType === 'touch' && contest.winner !== null && !contest.winner.area.native;
}

function onCancel(event: PointerEvent): void {
  const contest = contests.get(event.pointerId);
  if (!contest) return;
  contests.delete(event.pointerId);
  contest.cancel();
  if (event.pointerType === 'touch') scrolling.push(contest);
  else contest.tell(event);
}

/**
 * Touch events always fire on the element where the touch started. Once it is detached they no longer bubble, so listen
 * on the element itself.
 */
function onTouchStart({ target }: TouchEvent): void {
  target?.addEventListener('touchend', onTouchEnd as EventListener, { passive: false });
  target?.addEventListener('touchcancel', onTouchEnd as EventListener);
}

function onTouchEnd(event: TouchEvent): void {
  const [touch] = event.changedTouches;
  if (touch && event.touches.length === 0) {
    const type = event.type === 'touchend' ? 'pointerup' : 'pointercancel';
    const lift = new PointerEvent(type, { clientX: touch.clientX, clientY: touch.clientY, pointerType: 'touch' });
    for (const contest of scrolling.splice(0)) contest.tell(lift);
  }
  // Otherwise a mouse click follows and reaches whatever the tap has just uncovered.
  if (usedTouch && event.cancelable) event.preventDefault();
  usedTouch = false;
}

/** A tap must not blur a text field, nor a long press open the context menu. */
function keepQuiet(event: MouseEvent): void {
  if (event.type === 'contextmenu' && event.button === 2) return;
  if (event.target instanceof Element && event.target.closest('.tk-root') && !event.target.closest(NATIVE_CONTROLS)) {
    event.preventDefault();
  }
}

/** A click without a pointer comes from a screen reader, a keyboard or `element.click()`. */
function onClick(event: MouseEvent): void {
  if (event.detail !== 0 || !(event.target instanceof Element) || (event as PointerEvent).pointerType) return;
  const { left, top, width, height } = event.target.getBoundingClientRect();
  const at = { clientX: left + width / 2, clientY: top + height / 2, pointerId: -1, isPrimary: true };
  new Contest(hitTest(at.clientX, at.clientY, event.target), new PointerEvent('pointerdown', at)).up(
    new PointerEvent('pointerup', at),
  );
}

/** Cancels all gestures in progress. Raw listeners still receive their pointers' events. */
export function cancelGestures(): void {
  for (const contest of contests.values()) contest.cancel();
}

export function forgetArea(area: TouchArea): void {
  for (const contest of contests.values()) contest.forget(area);
}

let listening = false;

export function startListening(): void {
  if (listening) return;
  listening = true;
  const capture = { capture: true };
  window.addEventListener('pointerdown', onDown, capture);
  window.addEventListener('pointermove', onMove, capture);
  window.addEventListener('pointerup', onUp, capture);
  window.addEventListener('pointercancel', onCancel, capture);
  window.addEventListener('touchstart', onTouchStart, { capture: true, passive: true });
  window.addEventListener('click', onClick, capture);
  for (const type of ['mousedown', 'dragstart', 'contextmenu'] as const)
    window.addEventListener(type, keepQuiet, capture);
}
