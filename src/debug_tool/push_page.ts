import type { ReactNode } from 'react';
import { type NavigatorState, PageRoute, preloadPage } from '@/toolkit';

/** Pushes a page with the default transition, after loading its code if it is a `lazyPage`. */
export async function pushPage(navigator: NavigatorState | null | undefined, page: ReactNode): Promise<void> {
  await preloadPage(page);
  void navigator?.push(new PageRoute(() => page));
}
