import { expect, it, vi } from 'vitest';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { finishLanding, hasFinishedLanding, isFinishedUser } from './new_user';

it('finishes onboarding for this run even if the host fails to store the flag', async () => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  fakeHost({ preferences: { set: () => Promise.reject(new Error('The disk is full')) } });
  await finishLanding();
  expect(await hasFinishedLanding()).toBe(true);
});

it('counts only the user who has finished it, and a guest as the user who logs in next', async () => {
  const host = fakeHost({}, { preferences: { finishUserLanding9: true } });
  Account.forget();
  await finishLanding();
  const finished: boolean[] = [];
  for (const userID of [7, undefined, 8, undefined, 9, 7]) {
    await switchUser(host, userID);
    if (userID === 9) await hasFinishedLanding();
    finished.push(isFinishedUser());
  }
  expect(finished).toEqual([true, false, false, false, true, false]);
});
