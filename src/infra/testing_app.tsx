/** For browser tests of shared views: one page inside the app's navigator, with toasts. */
import type { ReactNode } from 'react';
import { navigatorKey, routeObserver } from '@/global';
import { type BuildContext, Navigator, PageRouteBuilder, ScreenMedia } from '@/toolkit';
import { findText, show, tap } from '@/toolkit/testing';
import { statusBarObserver } from './base';
import { dialogOwnerObserver } from './widget/dialog/dialog_owner';
import { OKToast } from './widget/toast/toast';

export async function showInApp(page: ReactNode = null) {
  const home = new PageRouteBuilder(() => page, { settings: { name: 'home' } });
  const shown = await show(
    <ScreenMedia>
      <OKToast>
        <Navigator
          globalKey={navigatorKey}
          observers={[routeObserver, statusBarObserver, dialogOwnerObserver]}
          initialRoutes={() => [home]}
        />
      </OKToast>
    </ScreenMedia>,
  );
  const { element } = shown;
  return {
    element,
    navigator: navigatorKey.currentState!,
    context: home.pageContext as BuildContext,
    text: () => element.textContent.trim(),
    async tapText(text: string) {
      const target = findText(text, element);
      if (!target) throw new Error(`No "${text}" in "${element.textContent}"`);
      await tap(target);
    },
    remove: () => shown.show(null),
  };
}
