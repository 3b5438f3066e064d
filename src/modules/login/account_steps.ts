/** Account steps and messages that the login, binding and cancellation flows share. */

import { RETRY_LATER_TIP } from '@/constants/tips';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountError, LogoutScene, REPLY_LIMIT_MS } from '@/packages/account';
import { debugPrint, withTimeLimit } from '@/platform';

export const PHONE_EMPTY_TIP = '请填写手机号';

/** Returns the account SDK's message for the user, or "" if the error has none. */
export function reasonOf(error: unknown): string {
  return error instanceof AccountError ? error.message : '';
}

export function showAccountError(error?: unknown): void {
  ToastUtil.showShortToast(reasonOf(error) || RETRY_LATER_TIP);
}

/** Never rejects: a slow or failed refresh does not undo the login, binding or cancellation that preceded it. */
export function refreshUser(): Promise<void> {
  return withTimeLimit(Account.instance.fetchUserProfileAndInfo(), REPLY_LIMIT_MS).catch(debugPrint);
}

/** Never rejects. Resolves with false if the host has refused, and the user is still logged in. */
export async function logOut(): Promise<boolean> {
  const result = await Account.instance.logout(LogoutScene.normal).catch(debugPrint);
  return result?.success === true || !Account.instance.isLogin;
}

/** The form in which the account SDK takes a number. `countryCode` has no plus sign. */
export function fullNumber(countryCode: string, phone: string): string {
  return `+${countryCode}${phone}`;
}
