/** Opens the binding pages, which have no route names. Both functions resolve when the page has closed. */
import { pushPage } from '@/infra/router/push_page';
import { type BuildContext, lazyPage } from '@/toolkit';
import type { BindingPhoneProps, BindingPhoneType } from './binding_phone_type';

const BindingPhonePage = lazyPage(async () => (await import('./binding_phone')).BindingPhonePage);
const RebindingPhonePage = lazyPage(async () => (await import('./rebinding_phone')).RebindingPhonePage);

/** Adds a number to an account that has none. */
export function openBindingPhone(
  context: BuildContext,
  type: BindingPhoneType,
  options: Omit<BindingPhoneProps, 'type'> = {},
): Promise<void> {
  return pushPage(context, <BindingPhonePage type={type} {...options} />);
}

/** Replaces the logged-in user's number. */
export function openRebindingPhone(context: BuildContext, { fromProfile = true } = {}): Promise<void> {
  return pushPage(context, <RebindingPhonePage fromProfile={fromProfile} />);
}
