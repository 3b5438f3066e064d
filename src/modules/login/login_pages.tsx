/** The four pages that a login can start on. Their code loads on first use. */
import type { ComponentType } from 'react';
import { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint } from '@/platform';
import { type BuildContext, lazyPage, PageRoute, preloadPage } from '@/toolkit';

export interface LoginPageProps {
  bundle: SmartBundle;
}

export const SMSPassLoginPage = lazyPage(async () => (await import('./phone/sms_pass_login')).SMSPassLoginPage);
export const QuickLoginPage = lazyPage(async () => (await import('./one_tap/quick_login')).QuickLoginPage);
export const SMSPassLoginBTestPage = lazyPage(
  async () => (await import('./phone/sms_pass_login_b_test')).SMSPassLoginBTestPage,
);
export const QuickLoginBTestPage = lazyPage(
  async () => (await import('./one_tap/quick_login_b_test')).QuickLoginBTestPage,
);

/** By route name. */
export const loginPages: Record<string, ComponentType<LoginPageProps>> = {
  '//sms_pass_login': SMSPassLoginPage,
  '//sms_pass_login_b_test': SMSPassLoginBTestPage,
  '//quick_login': QuickLoginPage,
  '//quick_login_b_test': QuickLoginBTestPage,
};

/** Never rejects: a page whose code failed to load retries when it is shown. */
export async function preloadLoginPages(): Promise<void> {
  const bundle = new SmartBundle();
  await Promise.all(Object.values(loginPages).map((Page) => preloadPage(<Page bundle={bundle} />))).catch(debugPrint);
}

/** Slides the page up over the screen. Resolves with its result, or at once if `context` is unmounted. */
export async function presentLoginPage(
  context: BuildContext,
  Page: ComponentType<LoginPageProps>,
  bundle: SmartBundle,
): Promise<unknown> {
  return context.navigator?.push(new PageRoute(() => <Page bundle={bundle} />, {}, true));
}
