/** Tracks whether the user has finished onboarding. The flag is persisted per user. */

import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { logHostFailure } from '@/platform';

/** In-memory flag for the current user. */
export let finishNewUser = false;

export function setFinishNewUser(finished: boolean): void {
  finishNewUser = finished;
}

export async function hasFinishedLanding(): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(landingKey(), false);
}

/** Persists the flag, so that later launches open the home page. */
export async function finishLanding(): Promise<void> {
  setFinishNewUser(true);
  await (await SpUtil.getInstance()).putBool(landingKey(), true).catch(logHostFailure);
}

function landingKey(): string {
  return `${SpKeys.finishUserLanding}${Account.instance.userID ?? 0}`;
}
