import { expect, it, vi } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { type BuildContext, GlobalKey, Navigator, type NavigatorState, PageRoute } from '@/toolkit';
import { findText, settle, show, tap } from '@/toolkit/testing';
import { fetchUpdateInfo } from './upgrade';
import { UpgradeDialog } from './upgrade_dialog';

const notice = { title: '新版本', content: '更快', version: '3.2.0' };
const navigatorKey = new GlobalKey<NavigatorState>();

function startHost(reply: unknown, platform: 'android' | 'ios' = 'android') {
  const text = typeof reply === 'string' ? reply : JSON.stringify(reply);
  return fakeHost(
    { vt_update: { fetchUpdateInfo: () => text, update: () => true }, mirel: { mirel_info: () => null } },
    { platform },
  );
}

it.each([
  ['a notice', notice, false],
  ['a forced notice', { ...notice, forceUpdate: 1 }, true],
  ['a notice without content', { ...notice, content: null }, undefined],
  ['no JSON', 'none', undefined],
])('fetchUpdateInfo parses %s', async (_, reply, forceUpdate) => {
  startHost(reply);
  const info = await fetchUpdateInfo();
  expect(info).toEqual(forceUpdate === undefined ? undefined : { ...notice, forceUpdate });
});

async function open(forceUpdate: boolean) {
  let page: BuildContext | undefined;
  const route = new PageRoute((context) => {
    page = context;
    return null;
  });
  const shown = await show(<Navigator globalKey={navigatorKey} initialRoutes={() => [route]} />);
  const closed = vi.fn();
  // A notification may have started the app.
  if (forceUpdate) void navigatorKey.currentState!.push(new PageRoute(() => null));
  void UpgradeDialog.show(page, { ...notice, forceUpdate }).then(closed);
  await settle(20);
  return { closed, element: shown.element };
}

const button = (element: Element) => findText('立即升级', element);

it('starts the update and closes when the button is tapped', async () => {
  const host = startHost(notice);
  const { closed, element } = await open(false);
  await navigatorKey.currentState!.maybePop();
  expect(closed).not.toHaveBeenCalled();
  expect(element.querySelectorAll('img')).toHaveLength(2);
  await tap(button(element)!);
  expect(host.argsOf('vt_update', 'update')).toHaveLength(1);
  expect(closed).toHaveBeenCalled();
});

it('stays open for a forced update and shows a temporary loading state', async () => {
  startHost(notice);
  const { closed, element } = await open(true);
  expect(element.querySelectorAll('img')).toHaveLength(1);
  const later = vi.spyOn(globalThis, 'setTimeout');
  await tap(button(element)!);
  expect(button(element)).toBeUndefined();
  const [ready] = later.mock.calls.find(([, delay]) => delay === 10_000)!;
  later.mockRestore();
  (ready as () => void)();
  await settle();
  expect(button(element)).toBeDefined();
  expect(closed).not.toHaveBeenCalled();
});
