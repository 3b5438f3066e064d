/**
 * Without `overflow: clip` (iOS 15) a clipping box is `overflow: hidden`. The browser scrolls such a box to reveal a
 * focused field, for instance on a page that is still sliding in, and nothing would scroll it back.
 */
export function keepClippedBoxesUnscrolled(root: HTMLElement): void {
  if (CSS.supports('overflow', 'clip')) return;
  const undo = ({ target }: Event) => {
    if (target instanceof Element && target.classList.contains('tk-clip')) target.scrollTo(0, 0);
  };
  root.addEventListener('scroll', undo, { capture: true, passive: true });
}
