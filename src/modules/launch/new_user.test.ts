import { expect, it, vi } from 'vitest';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { finishLanding, hasFinishedLanding } from './new_user';

it('finishes onboarding for this run even if the host fails to store the flag', async () => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  fakeHost({ preferences: { set: () => Promise.reject(new Error('The disk is full')) } });
  await finishLanding();
  expect(await hasFinishedLanding()).toBe(true);
});
