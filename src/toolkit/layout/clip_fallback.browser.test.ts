/*
 * Checks in a real browser that the fallback scrolls a clipping box back and leaves an ordinary
 * scroll view alone.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { keepClippedBoxesUnscrolled } from './clip_fallback';

test('without overflow: clip, a focus change scrolls a scroll view but not a clipping box', async () => {
  // Forces the fallback on, even where the browser supports `overflow: clip`.
  const supports = vi.spyOn(CSS, 'supports').mockReturnValue(false);
  const root = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => {
    supports.mockRestore();
    root.remove();
  });
  const field = '<input style="margin-top: 500px">';
  root.innerHTML = `
    <div class="tk-clip" style="height: 50px; overflow: hidden">${field}</div>
    <div style="height: 50px; overflow: auto">${field}</div>`;
  keepClippedBoxesUnscrolled(root);

  for (const input of root.querySelectorAll('input')) input.focus();
  const scrolled = () => [...root.children].map((box) => box.scrollTop > 0);
  // Focusing scrolls both boxes at once, but the scroll event that undoes it arrives later, hence
  // the polling below.
  expect(scrolled()).toEqual([true, true]);
  await expect.poll(scrolled).toEqual([false, true]);
});
