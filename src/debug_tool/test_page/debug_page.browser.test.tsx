/*
 * Checks the debug page through its rows: the stored listening switch, the URL prompt and the two
 * rows that raise errors. The first two work on the rendered page, while the last calls the
 * entries' actions directly, with time moved by hand.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { showInApp } from '@/infra/testing_app';
import { SpUtil } from '@/infra/util/sp_util';
import { fakeHost } from '@/platform/testing';
import { holdTime, wait } from '@/toolkit/testing';
import { press, typeInto } from '../testing';
import { DebugPage } from './debug_page';
import { launchEntries } from './launch_entries';

holdTime();

afterEach(() => vi.restoreAllMocks());

async function start(preferences = {}) {
  fakeHost({}, { preferences });
  const app = await showInApp(<DebugPage />);
  // Lets the stored preference load, so that the row has its final title before a press.
  await wait(0);
  return app;
}

test('flips the listening intro', async () => {
  await start({ listenTestIntro: false });
  await press('开启听力引导页(已关闭)');
  expect((await SpUtil.getInstance()).get('listenTestIntro')).toBe(true);
  await press('关闭听力引导页(已开启)');
  expect((await SpUtil.getInstance()).get('listenTestIntro')).toBe(false);
});

test('the URL prompt refuses blanks, and opens a long address trimmed', async () => {
  const { text } = await start();
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(null);
  await press('测试URL');
  await typeInto('', '   ');
  await press('提交');
  expect(text()).toContain('提交');

  const url = 'qvschema3024://webview?url=https%3A%2F%2Fa.test%2Fm%2Fpage';
  await typeInto('', ` ${url} `);
  await press('提交');
  // The first argument, the context, is cut off. The remaining ones show the scheme removed and
  // the nested address decoded.
  expect(open.mock.calls.map((call) => call.slice(1))).toMatchObject([
    ['//webview', { params: { url: 'https://a.test/m/page' } }],
  ]);
});

test('both error entries raise an error a millisecond later', async () => {
  const { context } = await start();
  const actions = new Map(launchEntries(context, { isOn: true, flip() {} }));
  // A map merges equal titles, so the count also proves that they are unique.
  expect(actions.size).toBe(31);

  // The expectation is attached before time moves, so the rejection already has a handler when it
  // occurs.
  const rejection = expect(actions.get('触发异步异常')!()).rejects.toThrow(TypeError);
  vi.advanceTimersByTime(1);
  await rejection;

  actions.get('触发同步异常')!();
  // The error leaves the timer callback itself and surfaces where the clock is advanced.
  expect(() => vi.advanceTimersByTime(1)).toThrow(TypeError);
});
