import { expect, test } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { reportDartErrorDetails } from './monitor';

test('no field of a crash report holds a session token or a phone number', async () => {
  const host = fakeHost({ monitor: { reportDartError: () => true } });
  const secret = 'at https://a.test/?access_token=abc&a=1 for 13800000001';
  const customData = { previousExceptionInfo: secret, logsBeforeError: `{line, ${secret}}` };
  await reportDartErrorDetails(secret, { customData, customLongData: [{ deep: secret, count: 3 }] });
  const masked = 'at https://a.test/?access_token=***&a=1 for ***';
  expect(host.argsOf('monitor', 'reportDartError')).toEqual([
    {
      errorString: masked,
      customData: { previousExceptionInfo: masked, logsBeforeError: `{line, ${masked}}` },
      customLongData: [{ deep: masked, count: 3 }],
    },
  ]);
});
