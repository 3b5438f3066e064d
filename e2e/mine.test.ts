import { expect } from 'vitest';
import { testIn } from './engines';
import { openMineTab } from './journeys/steps';

testIn(['Chromium'], 'the customer service gets the session token, the logs do not', async (phone) => {
  await phone.start();
  await openMineTab(phone);
  await phone.tap('客服反馈');
  await phone.see('客服');
  const calls = await phone.standIn((standIn) =>
    standIn.calls.map(({ channel, args }) => ({
      isLog: /mirel|tallyo|monitor|error_trace/.test(channel),
      text: JSON.stringify(args ?? null, (_, value) => (typeof value === 'bigint' ? 0 : value)),
    })),
  );
  const withToken = calls.filter(({ text }) => /access_token(=|%3D)[^*&]/.test(text));
  expect(new Set(withToken.map(({ isLog }) => isLog))).toEqual(new Set([false]));
});
