import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  type BuildContext,
  DialogRoute,
  lazyPage,
  PageRouteBuilder,
  showActionSheet,
  showStandardDialog,
} from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { showInApp } from '../testing_app';
import { pushPage } from './push_page';
import { routerHooks } from './router_hooks';
import { RouterUtil } from './router_util';

holdTime();

let app: Awaited<ReturnType<typeof showInApp>>;
const CODE_MS = 200;
const Late = lazyPage<object>(() => new Promise((resolve) => setTimeout(resolve, CODE_MS, () => 'late')));
const pages = () => app.navigator.routes.length;

beforeEach(async () => {
  fakeHost();
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  routerHooks.routes = { findTarget: (url) => (url === '//late' ? <Late /> : url) };
  app = await showInApp();
});
afterEach(() => app.remove());

it.each<[string, (context: BuildContext) => Promise<unknown>, boolean]>([
  ['dialog', (context) => showStandardDialog(context, () => 'dialog'), true],
  ['sheet', (context) => showKXModalBottomSheet(context, () => 'sheet'), true],
  ['action sheet', (context) => showActionSheet(context, { actions: [] }), true],
  ['page', (context) => pushPage(context, 'page'), false],
  ['route', (context) => RouterUtil().navigator(context, '//word'), false],
])('a page opens no %s over a later page, but over a dialog', async (_, open, waits) => {
  void app.navigator.push(new DialogRoute(() => 'question'));
  void open(app.context);
  await wait(50);
  expect(pages()).toBe(3);
  void app.navigator.push(new PageRouteBuilder(() => 'notification'));
  void open(app.context);
  await wait(500);
  expect(pages()).toBe(4);
  app.navigator.pop();
  await wait(500);
  expect(pages()).toBe(waits ? 4 : 3);
});

it('a page whose code comes late does not cover one that was opened meanwhile', async () => {
  const opened = RouterUtil().navigator(app.context, '//late');
  void app.navigator.push(new PageRouteBuilder(() => 'notification'));
  await wait(CODE_MS);
  expect([await opened, pages()]).toEqual([null, 2]);
});

it('the page of a tapped notification does, since the launch may have gone on by itself', async () => {
  void RouterUtil().navigator(app.navigator.overlayContext, '//late');
  void app.navigator.push(new PageRouteBuilder(() => 'welcome video'));
  await wait(CODE_MS);
  expect(pages()).toBe(3);
});
