/** Whether the user has been through the flow for new users. The device remembers it for each user. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';

/** Of the current user, for this run of the app. */
export let finishNewUser = false;

export function setFinishNewUser(finished: boolean): void {
  finishNewUser = finished;
}

export async function hasFinishedLanding(): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(landingKey(), false);
}

/** From now on the app opens with the home page. */
export async function finishLanding(): Promise<void> {
  setFinishNewUser(true);
  await (await SpUtil.getInstance()).putBool(landingKey(), true);
}

function landingKey(): string {
  return `${SpKeys.finishUserLanding}${Account.instance.userID ?? 0}`;
}
