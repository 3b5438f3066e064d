import { beforeEach, expect, test } from 'vitest';
import { VTAppBar } from '@/infra/base';
import { showInApp } from '@/infra/testing_app';
import { fakeHost } from '@/platform/testing';
import { DialogRoute, PageRouteBuilder, Text } from '@/toolkit';
import { settle, tap, wait } from '@/toolkit/testing';
import { canLeavePage, leavePage } from './leave_page';
import { routerHooks } from './router_hooks';

let app: Awaited<ReturnType<typeof showInApp>>;

const page = () => new PageRouteBuilder(() => <VTAppBar titleText="lesson" />, { duration: 0 });
const goBack = () => tap(app.element.querySelector('[aria-label="返回"]')!);

beforeEach(async () => {
  fakeHost();
  routerHooks.routes = { findTarget: (_, bundle) => <Text>{`home ${JSON.stringify(bundle.params)}`}</Text> };
  app = await showInApp(<Text>home</Text>);
});

test('a page with another below it closes, also while a dialog covers it', async () => {
  const lesson = page();
  const closed = app.navigator.push(lesson);
  const dialog = new DialogRoute(() => <Text>dialog</Text>);
  void app.navigator.push(dialog);
  await settle();
  leavePage(lesson.pageContext!, { result: 'done' });
  expect(await closed).toBe('done');
  expect(app.navigator.routes.at(-1)).toBe(dialog);
});

test('the only page gives way to the home page, which can not be left itself', async () => {
  expect(canLeavePage(app.context)).toBe(false);
  leavePage(app.context);
  expect(app.text()).toBe('home');

  void app.navigator.pushReplacement(page());
  await settle();
  await goBack();
  expect(app.text()).toBe('home {"skip_onboarding":true}');
  expect(canLeavePage(app.navigator.routes[0]!.pageContext!)).toBe(false);
});

test('what covers the only page stays until the learner closes it', async () => {
  const lesson = page();
  void app.navigator.pushReplacement(lesson);
  void app.navigator.push(new DialogRoute(() => <Text>dialog</Text>));
  await settle();
  leavePage(lesson.pageContext!);
  leavePage(lesson.pageContext!);
  await wait(300);
  expect(app.text()).toBe('lessondialog');
  app.navigator.pop();
  await wait(300);
  expect(app.text()).toBe('home {"skip_onboarding":true}');
  expect(app.navigator.routes).toHaveLength(1);
});
