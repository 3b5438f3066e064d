/** Opens the binding pages, which have no route names. Both functions resolve when the page has closed. */
import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import { type BuildContext, lazyPage, PageRoute, preloadPage } from '@/toolkit';
import type { BindingPhoneProps, BindingPhoneType } from './binding_phone_type';

const BindingPhonePage = lazyPage(async () => (await import('./binding_phone')).BindingPhonePage);
const RebindingPhonePage = lazyPage(async () => (await import('./rebinding_phone')).RebindingPhonePage);

/** Adds a number to an account that has none. */
export function openBindingPhone(
  context: BuildContext,
  type: BindingPhoneType,
  options: Omit<BindingPhoneProps, 'type'> = {},
): Promise<void> {
  return open(context, <BindingPhonePage type={type} {...options} />);
}

/** Replaces the logged-in user's number. */
export function openRebindingPhone(context: BuildContext, { fromProfile = true } = {}): Promise<void> {
  return open(context, <RebindingPhonePage fromProfile={fromProfile} />);
}

/** The routes whose page is waiting for a binding page's code; a second tap must not open it twice. */
const loadingFrom = new WeakSet<object>();

async function open(context: BuildContext, page: ReactNode): Promise<void> {
  const opener = context.route ?? context;
  if (loadingFrom.has(opener)) return;
  loadingFrom.add(opener);
  await preloadPage(page)?.catch(debugPrint);
  loadingFrom.delete(opener);
  await context.navigator?.push(new PageRoute(() => page));
}
