/**
 * Which views take part in a touch. A piece that deals with touches adds no element of its own: it marks the elements of
 * its children, which keep their layout.
 */
import type { Contender } from './arena';

/**
 * `deferToChild`: hit where the children paint something. `translucent`: hit in the whole box, and so is what lies
 * behind it. `opaque`: hit in the whole box, which hides what lies behind.
 */
export type HitTestBehavior = 'deferToChild' | 'translucent' | 'opaque';

export interface TouchArea {
  /** How far down in the tree it stands: of two on one element the deeper is the inner one. */
  readonly depth: number;
  readonly behavior?: HitTestBehavior;
  /** Nothing inside is hit; `absorb` takes the touch instead, `ignore` lets it through to what lies behind. */
  readonly blocks?: 'ignore' | 'absorb' | undefined;
  /** Directions in which it drags, so that the browser does not scroll in them. */
  readonly drags?: 'x' | 'y' | 'xy' | undefined;
  /** Set if the area is announced as a button: its label, or '' to be named by its text. */
  readonly button?: string | undefined;
  readonly native?: boolean;
  /** The outermost elements inside. */
  readonly elements?: ReadonlySet<Element>;
  /** Those that want this touch. */
  enter?(event: PointerEvent): Contender[];
  /** Hears of every event of a touch that began inside. */
  listen?: ((event: PointerEvent) => void) | undefined;
}

const areas = new WeakMap<Element, TouchArea[]>();

/** What the browser itself answers to: it wins over everything around it. */
export const NATIVE_CONTROLS = 'input, textarea, select, button, a[href], label, video[controls], [contenteditable]';

export function addArea(element: Element, area: TouchArea): void {
  const here = areas.get(element) ?? [];
  areas.set(
    element,
    [...here, area].sort((a, b) => b.depth - a.depth),
  );
  markElement(element);
}

export function removeArea(element: Element, area: TouchArea): void {
  areas.set(element, areas.get(element)?.filter((other) => other !== area) ?? []);
  markElement(element);
}

/** Those on the element that a touch can reach, from the inside out. */
function reachable(element: Element): TouchArea[] {
  const here = areas.get(element) ?? [];
  return here.slice(here.findLastIndex((area) => area.blocks) + 1);
}

/** Says to the style sheet what of the element can be hit and which drags are not the browser's. */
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

/** The element paints nothing here itself; it is hit only because an area wants its whole box. */
function isSeeThrough(element: Element): boolean {
  const paints = element.classList.contains('tk-hit') && !element.hasAttribute('data-absorb');
  return element.getAttribute('data-box') === 'translucent' && !paints;
}

const native: TouchArea = { depth: 0, native: true };

/** All areas that a touch at this point, or on this element, reaches: the front-most and innermost first. */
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
