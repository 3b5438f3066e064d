/*
 * Checks that cancelling an account needs a conflict shown beforehand and respects the account's
 * own ban.
 */
import { expect, test } from 'vitest';
import { testLearner } from '../testing';

test('only the conflict that was just shown can be resolved, and only by an account that may be cancelled', () => {
  const { ask } = testLearner();
  const conflictUid = '7251234567890123459';
  const start = (mergeDirection: number) => ask('StartAccountCancelTran', { mergeDirection, conflictUid }).errNo;
  // No conflict has been shown yet.
  expect(start(1)).toBe(1);
  const { conflictAccountInfo } = ask('GetAccountMergeInfo', {
    conflictMobile: '+8613800000003',
    passportWorthInfo: `{"conflict_user":{"app_user_id":${conflictUid},"mobile":"13800000003","name":"小刚","avatar_url":"","gender":0}}`,
  });
  expect(conflictAccountInfo).toMatchObject({ nickName: '小刚', canCancel: false });
  // Direction 0 would cancel 小刚, who is forbidden to; direction 1 cancels the learner.
  expect([start(0), start(1)]).toEqual([1, 0]);
});
