import { expect, test, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { showInApp } from '@/infra/testing_app';
import { fakeHost } from '@/platform/testing';
import { PageRoute, Text } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { SkipTest } from './skip_test';

holdTime();

test('opens the camp only once a page above the chat has closed', async ({ onTestFinished }) => {
  fakeHost();
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(undefined);
  onTestFinished(() => open.mockRestore());
  const { navigator } = await showInApp(<SkipTest campUrl="https://camp.test" noLevel />);
  void navigator.push(new PageRoute(() => <Text>above</Text>));
  await wait(10_000);
  expect(open).not.toHaveBeenCalled();

  navigator.pop();
  await wait(10_000);
  expect(open.mock.calls.map(([, url]) => url)).toEqual(['//join_camp']);
});
