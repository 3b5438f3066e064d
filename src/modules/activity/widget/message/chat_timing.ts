/** The rhythm of the chat pages: when cells appear, and how a list follows them. */

import { riseCurve } from '@/constants/movements';
import { type Curve, Curves, type ScrollController } from '@/toolkit';

/** The time between two cells that are added together. */
export const MESSAGE_INTERVAL_MS = 700;

/** How long the praise for a right answer takes. */
export const MessageCorrectFlare = { kInterval: 1333 } as const;

/** Calls `callback` after `index` intervals; synchronously if there is nothing to wait for. Returns a canceller. */
export function delayedInsert(index: number, callback: () => void, { extraMilliSeconds = 0 } = {}): () => void {
  if (index === 0 && extraMilliSeconds === 0) {
    callback();
    return () => {};
  }
  const timer = setTimeout(callback, index * MESSAGE_INTERVAL_MS + extraMilliSeconds);
  return () => clearTimeout(timer);
}

/** Eases a list to its end, for the teaching and oral pages. Does nothing if the list is gone by then. */
export function scrollToBottom(controller: ScrollController): void {
  scrollToEnd(controller, 100, 333, riseCurve);
}

/** The brisker variant, for the exercise pages and the feedback forms. */
export function quickScrollToBottom(controller: ScrollController): void {
  scrollToEnd(controller, 50, 200, Curves.linear);
}

/** The delay lets the new cell be laid out first. */
function scrollToEnd(controller: ScrollController, delayMs: number, duration: number, curve: Curve): void {
  setTimeout(() => void controller.animateTo(controller.maxExtent, { duration, curve }), delayMs);
}
