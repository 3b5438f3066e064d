/**
 * Hit testing. A touch-handling component renders no element of its own: it marks its children's elements, so layout is
 * unaffected.
 */
import type { Contender } from './arena';

/**
 * `deferToChild`: hit only where the children paint. `translucent`: hit in the whole box, as are the views behind it.
 * `opaque`: hit in the whole box, hiding the views behind it.
 */
export type HitTestBehavior = 'deferToChild' | 'translucent' | 'opaque';

export interface TouchArea {
  /** Tree depth. Of two areas on one element, the deeper is the inner one. */
  readonly depth: number;
  readonly behavior?: HitTestBehavior;
  /** Blocks hits on descendants: `absorb` takes the hit itself, `ignore` passes it to the views behind. */
  readonly blocks?: 'ignore' | 'absorb' | undefined;
  /** The axes it drags on, where the browser must not scroll. */
  readonly drags?: 'x' | 'y' | 'xy' | undefined;
  /** Set if the area is announced as a button: its label, or '' to be named by its text. */
  readonly button?: string | undefined;
  readonly native?: boolean;
  /** The outermost DOM elements of its children. */
  readonly elements?: ReadonlySet<Element>;
  /** Returns the contenders for this pointer. */
  enter?(event: PointerEvent): Contender[];
  /** Receives every event of a pointer that went down inside. */
  listen?: ((event: PointerEvent) => void) | undefined;
}

const areas = new WeakMap<Element, TouchArea[]>();

/** Native controls, which win over all enclosing detectors. */
export const NATIVE_CONTROLS = 'input, textarea, select, button, a[href], label, video[controls], [contenteditable]';

export function addArea(element: Element, area: TouchArea): void {
  const here = areas.get(element) ?? [];
  areas.set(
    element,
    [...here, area].sort((a, b) => b.depth - a.depth),
  );
  markElement(element);
}

/** An area only loses elements that leave the document, so their marks stay as they are. */
export function removeArea(element: Element, area: TouchArea): void {
  areas.set(element, areas.get(element)?.filter((other) => other !== area) ?? []);
}

/** Returns the element's areas that are not blocked, innermost first. */
function reachable(element: Element): TouchArea[] {
  const here = areas.get(element) ?? [];
  return here.slice(here.findLastIndex((area) => area.blocks) + 1);
}

/** Marks the element for the style sheet: which part of it can be hit, and on which axes the browser must not pan. */
export function markElement(element: Element): void {
  const blocks = areas.get(element)?.findLast((area) => area.blocks)?.blocks;
  const reached = reachable(element);
  const whole = (behavior: HitTestBehavior) => reached.some((area) => area.behavior === behavior);
  const box = blocks === 'absorb' || whole('opaque') ? 'opaque' : whole('translucent') ? 'translucent' : null;
  const drags = reached.map((area) => area.drags ?? '').join('');
  mark(element, 'data-box', box);
  mark(element, 'data-ignore', blocks && !box ? '' : null);
  mark(element, 'data-absorb', blocks && box ? '' : null);
  mark(element, 'data-drags', `${drags.includes('x') ? 'x' : ''}${drags.includes('y') ? 'y' : ''}` || null);
  markButton(element, reached.find((area) => area.button !== undefined)?.button);
}

const INTERACTIVE = `[data-button], [role=switch], [role=checkbox], [role=slider], iframe, ${NATIVE_CONTROLS}`;

/**
 * Screen readers treat a button's content as its name, so an element with controls inside must not be one: they would
 * become unreachable. An element that has a role of its own keeps it.
 */
function markButton(element: Element, label: string | undefined): void {
  const wasButton = element.hasAttribute('data-button');
  if (!wasButton && (label === undefined || element.hasAttribute('role') || element.matches(NATIVE_CONTROLS))) return;
  const isButton = label !== undefined && !element.querySelector(INTERACTIVE);
  if (element.getAttribute('data-button') === 'labelled') element.removeAttribute('aria-label');
  if (isButton && label) element.setAttribute('aria-label', label);
  mark(element, 'data-button', isButton ? (label ? 'labelled' : '') : null);
  mark(element, 'role', isButton ? 'button' : null);
  const outer = isButton && !wasButton && element.parentElement?.closest('[data-button]');
  if (outer) markButton(outer, undefined);
}

function mark(element: Element, name: string, value: string | null): void {
  if (value === null) element.removeAttribute(name);
  else element.setAttribute(name, value);
}

/** True if the element paints nothing itself and is hit only because an area covers its whole box. */
function isSeeThrough(element: Element): boolean {
  const paints = element.classList.contains('tk-hit') && !element.hasAttribute('data-absorb');
  return element.getAttribute('data-box') === 'translucent' && !paints;
}

const native: TouchArea = { depth: 0, native: true };

/** Returns all areas hit at this point or on this element, front-most and innermost first. */
export function hitTest(x: number, y: number, target?: Element): TouchArea[] {
  const found = new Set<TouchArea>();
  if (target?.closest('[data-ignore]')) return [];
  for (const element of target ? [target.closest('[data-absorb]') ?? target] : document.elementsFromPoint(x, y)) {
    if (isSeeThrough(element)) {
      for (const area of reachable(element)) if (area.behavior === 'translucent') found.add(area);
      continue;
    }
    for (let at: Element | null = element; at; at = at.parentElement) {
      if (at.matches(NATIVE_CONTROLS)) found.add(native);
      for (const area of reachable(at)) found.add(area);
    }
    break;
  }
  return [...found];
}
