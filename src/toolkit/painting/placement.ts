/** Tracks where an element is on the screen and what lies over it, for a host that positions a native view there. */
import type { ViewPlacement, ViewRect } from '@/platform';

/** Everything that paints or takes touches; see `toolkit.css`. */
const SOLID = '.tk-hit, [data-box]';

const HIDDEN: ViewPlacement = {
  rect: { left: 0, top: 0, width: 0, height: 0 },
  visible: false,
  covered: false,
  coveredRects: [],
};

/** Calls `listener` now, then at most once a frame when the placement has changed. Returns the disposer. */
export function watchPlacement(element: Element, listener: (placement: ViewPlacement) => void): () => void {
  let reported = '';
  let frame: number | undefined;
  const check = () => {
    frame = undefined;
    const placement = placementOf(element);
    const text = JSON.stringify(placement);
    if (text === reported) return;
    reported = text;
    listener(placement);
  };
  const schedule = () => {
    frame ??= requestAnimationFrame(check);
  };
  // The toolkit's animations write inline styles, so they count as mutations and an idle page costs nothing.
  const mutations = new MutationObserver(schedule);
  mutations.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
  const sizes = new ResizeObserver(schedule);
  sizes.observe(element);
  addEventListener('scroll', schedule, true);
  check();
  return () => {
    mutations.disconnect();
    sizes.disconnect();
    removeEventListener('scroll', schedule, true);
    if (frame !== undefined) cancelAnimationFrame(frame);
  };
}

function placementOf(element: Element): ViewPlacement {
  if (!isShown(element)) return HIDDEN;
  const rect = rectOf(element);
  if (!intersection(rect, { left: 0, top: 0, width: innerWidth, height: innerHeight })) return HIDDEN;
  const coveredRects: ViewRect[] = [];
  for (const above of solidsAbove(element)) {
    const overlap = intersection(rect, rectOf(above));
    if (!overlap || coveredRects.some((known) => contains(known, overlap)) || !isShown(above)) continue;
    if (contains(overlap, rect)) return { rect, visible: true, covered: true, coveredRects: [rect] };
    coveredRects.push(overlap);
  }
  return { rect, visible: true, covered: coveredRects.length > 0, coveredRects };
}

/** Layers, routes and toasts paint in document order, so only what follows the element can lie over it. */
function* solidsAbove(element: Element): Generator<Element> {
  for (let level: Element | null = element; level; level = level.parentElement) {
    for (let next = level.nextElementSibling; next; next = next.nextElementSibling) {
      if (next.matches(SOLID)) yield next;
      yield* next.querySelectorAll(SOLID);
    }
  }
}

function isShown(element: Element): boolean {
  return getComputedStyle(element).visibility === 'visible';
}

function rectOf(element: Element): ViewRect {
  const { left, top, width, height } = element.getBoundingClientRect();
  return { left: Math.round(left), top: Math.round(top), width: Math.round(width), height: Math.round(height) };
}

function intersection(a: ViewRect, b: ViewRect): ViewRect | undefined {
  const left = Math.max(a.left, b.left);
  const top = Math.max(a.top, b.top);
  const width = Math.min(a.left + a.width, b.left + b.width) - left;
  const height = Math.min(a.top + a.height, b.top + b.height) - top;
  return width > 0 && height > 0 ? { left, top, width, height } : undefined;
}

function contains(outer: ViewRect, inner: ViewRect): boolean {
  const shared = intersection(outer, inner);
  return shared?.width === inner.width && shared.height === inner.height;
}
