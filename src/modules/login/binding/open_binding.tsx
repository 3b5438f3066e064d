/** Opens the binding pages, which have no route names. Both functions resolve when the page has closed. */
import { pushPage } from '@/infra/router/push_page';
import { type BuildContext, lazyPage } from '@/toolkit';
import type { BindingPhoneProps, BindingPhoneType } from './binding_phone_type';

const BindingPhonePage = lazyPage(async () => (await import('./binding_phone')).BindingPhonePage);
const RebindingPhonePage = lazyPage(async () => (await import('./rebinding_phone')).RebindingPhonePage);

/** The pages that have opened a binding page. A slow host may ask for a second one. */
const openers = new WeakSet<object>();

/** Adds a number to an account that has none. After a slow sign-in, waits for a page that the user has gone on to. */
export async function openBindingPhone(
  context: BuildContext,
  type: BindingPhoneType,
  options: Omit<BindingPhoneProps, 'type'> = {},
): Promise<void> {
  const opener = context.route ?? context;
  if (openers.has(opener)) return;
  openers.add(opener);
  try {
    if (await context.route?.whenUncovered()) await pushPage(context, <BindingPhonePage type={type} {...options} />);
  } finally {
    openers.delete(opener);
  }
}

/** Replaces the logged-in user's number. */
export function openRebindingPhone(context: BuildContext, { fromProfile = true } = {}): Promise<void> {
  return pushPage(context, <RebindingPhonePage fromProfile={fromProfile} />);
}
