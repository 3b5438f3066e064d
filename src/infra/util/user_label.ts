import { ReqOfGetNewUserLabel, type RespOfGetNewUserLabel } from '@/protocol/common';
import { askServer } from './ask_server';
import { isOnline } from './net_util';

/** What the learner answered in onboarding, and how far they got. `undefined` when offline and after any failure. */
export async function fetchUserLabel(): Promise<RespOfGetNewUserLabel | undefined> {
  if (!(await isOnline())) return undefined;
  const label = await askServer((api) => api.GetNewUserLabel(new ReqOfGetNewUserLabel()));
  return label?.errNo === 0 ? label : undefined;
}
