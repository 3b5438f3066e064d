/** Tracks whether the user has finished onboarding. The flag is persisted per user. */

import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Account, Learner } from '@/packages/account';
import { logHostFailure } from '@/platform';

/** The last user who is known to have finished it. */
let finisher: Learner | undefined;

/** Whether the current user has, as far as is known without reading the flag. */
export function isFinishedUser(): boolean {
  return finisher?.isCurrent ?? false;
}

export async function hasFinishedLanding(): Promise<boolean> {
  const user = new Learner();
  const isFinished = (await SpUtil.getInstance()).getBool(landingKey(), false);
  if (isFinished) finisher = user;
  return isFinished;
}

/** Persists the flag, so that later launches open the home page. */
export async function finishLanding(): Promise<void> {
  finisher = new Learner();
  await (await SpUtil.getInstance()).putBool(landingKey(), true).catch(logHostFailure);
}

function landingKey(): string {
  return `${SpKeys.finishUserLanding}${Account.instance.userID ?? 0}`;
}
