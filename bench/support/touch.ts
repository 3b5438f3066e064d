/** A finger, for measurements that run inside the page. */
import type { Point } from '@/toolkit';

export function centerOf(element: Element): Point {
  const { x, y, width, height } = element.getBoundingClientRect();
  return { x: x + width / 2, y: y + height / 2 };
}

let touched: Element;

/** Like a real finger's, all events go to the element on which it went down. */
export function touch(type: 'pointerdown' | 'pointermove' | 'pointerup', { x, y }: Point): void {
  const details = { clientX: x, clientY: y, pointerId: 1, pointerType: 'touch', isPrimary: true, bubbles: true };
  if (type === 'pointerdown') touched = document.elementFromPoint(x, y)!;
  touched.dispatchEvent(new PointerEvent(type, details));
}

export function tap(element: Element): void {
  const center = centerOf(element);
  touch('pointerdown', center);
  touch('pointerup', center);
}
