import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import { type BuildContext, PageRoute, preloadPage } from '@/toolkit';

/** The routes that are waiting for a page's code; a second tap must not open the page twice. */
const loadingFrom = new WeakSet<object>();

/**
 * Pushes a page that has no route URL, after loading its code if it is a `lazyPage`. Resolves when it has closed, or at
 * once if the learner has opened another page meanwhile.
 */
export async function pushPage(context: BuildContext, page: ReactNode): Promise<void> {
  const opener = context.route ?? context;
  if (loadingFrom.has(opener)) return;
  loadingFrom.add(opener);
  await preloadPage(page)?.catch(debugPrint);
  loadingFrom.delete(opener);
  if (!context.route?.isUnderPage) await context.navigator?.push(new PageRoute(() => page));
}
