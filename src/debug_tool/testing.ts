/** Helpers for the developer pages' browser tests. */
import { findText, tap, wait } from '@/toolkit/testing';

export function fieldWith(hint: string): HTMLInputElement {
  return [...document.querySelectorAll<HTMLInputElement>('input, textarea')].findLast((field) =>
    field.placeholder.startsWith(hint),
  )!;
}

export async function typeInto(hint: string, text: string): Promise<void> {
  const field = fieldWith(hint);
  Reflect.set(Object.getPrototypeOf(field), 'value', text, field);
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  await wait(0);
}

/** Scrolls the text or check box into view, taps it, and waits for a transition to end. */
export async function press(label: string): Promise<void> {
  const target = checkbox(label) ?? textElement(label);
  target.scrollIntoView({ block: 'center' });
  await tap(target);
  await wait(500);
}

export function textElement(text: string): Element {
  const found = findText(text);
  if (!found) throw new Error(`No "${text}" in "${document.body.textContent}"`);
  return found;
}

export function isTicked(label: string): boolean {
  return checkbox(label)!.getAttribute('aria-checked') === 'true';
}

function checkbox(label: string): Element | null {
  return document.querySelector(`[role=checkbox][aria-label="${CSS.escape(label)}"]`);
}
