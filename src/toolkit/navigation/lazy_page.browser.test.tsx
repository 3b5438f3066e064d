/*
 * Loads a stub page 200 ms late and checks both ways a `lazyPage` can meet its code: loaded by
 * `preloadPage` before the first render, or arriving after the page is on screen.
 */
import { expect, test, vi } from 'vitest';
import { lazyPage, preloadPage, State, view } from '..';
import { settle, show } from '../testing';

function makePage() {
  const initState = vi.fn();
  class PageState extends State<{ name: string }> {
    override initState = initState;
    build = () => this.widget.name;
  }
  const Page = view(PageState);
  const load = vi.fn(() => new Promise<typeof Page>((resolve) => setTimeout(resolve, 200, Page)));
  return { Lazy: lazyPage(load), initState, load };
}

test('a preloaded page is present in the first render', async () => {
  const { Lazy, load } = makePage();
  await preloadPage(<Lazy name="one" />);
  const { element } = await show(<Lazy name="one" />);
  expect(element.textContent).toBe('one');
  expect(load).toHaveBeenCalledOnce();
});

test('a page rendered before its code arrived initialises once, with the latest props', async () => {
  const { Lazy, initState } = makePage();
  // Rendering twice within the 200 ms means the real page first mounts with `two`; a remount on
  // arrival would call `initState` again.
  const shown = await show(<Lazy name="one" />);
  await shown.show(<Lazy name="two" />);
  await expect.poll(() => shown.element.textContent).toBe('two');
  await settle();
  expect(initState).toHaveBeenCalledOnce();
});
