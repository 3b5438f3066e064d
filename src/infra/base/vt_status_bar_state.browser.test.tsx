/*
 * Checks that the icon colour follows the navigator's stack. Each test pushes and removes routes
 * in an app that is set up afresh, lets the transitions end and reads the resulting mode back from
 * `ScreenUtil`. `dark` gives the tests access to the state of the latest dark page, to change its
 * mode from outside.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { showInApp } from '@/infra/testing_app';
import { fakeHost } from '@/platform/testing';
import { DialogRoute, PageRouteBuilder, view } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { VTStatusBarModeState } from '.';

holdTime();

let dark: DarkState;
class DarkState extends VTStatusBarModeState {
  override initState() {
    super.initState();
    dark = this;
  }
  build = () => <p>dark</p>;
}
const Dark = view(DarkState);

let app: Awaited<ReturnType<typeof showInApp>>;
const darkPage = () => new PageRouteBuilder(() => <Dark />, { duration: 10 });
const whitePage = () => new PageRouteBuilder(() => <p>white</p>, { duration: 10 });
/**
 * Waits 30 ms, which outlasts the 10 ms transitions. Dark mode means a dark page, hence light
 * icons.
 */
const icons = async () => {
  await wait(30);
  return ScreenUtil.currentStatusBarDarkMode ? 'light' : 'dark';
};

beforeEach(async () => {
  fakeHost();
  app = await showInApp(<p>home</p>);
});
afterEach(() => app.remove());

it('the page on top has its own icons, however it got there', async () => {
  const { navigator } = app;
  void navigator.push(darkPage());
  expect(await icons()).toBe('light');
  void navigator.push(whitePage());
  expect(await icons()).toBe('dark');
  void navigator.pushReplacement(darkPage());
  expect(await icons()).toBe('light');
  void navigator.push(whitePage());
  // The stack is home, dark, dark, white; index 1 is the lower dark page, so the top stays white.
  navigator.removeRoute(navigator.routes[1]!);
  expect(await icons()).toBe('dark');
  navigator.pop();
  expect(await icons()).toBe('light');
  navigator.pop();
  expect(await icons()).toBe('dark');
});

it('a dialog keeps the icons of the page below, and the page may change them meanwhile', async () => {
  void app.navigator.push(darkPage());
  void app.navigator.push(new DialogRoute(() => <p>dialog</p>));
  expect(await icons()).toBe('light');
  // The dialog isn't opaque, so the dark page still decides.
  dark.setStatusBarDarkMode(false);
  expect(await icons()).toBe('dark');
  void app.navigator.push(whitePage());
  dark.setStatusBarDarkMode(true);
  expect(await icons()).toBe('dark');
});

it('a see-through page can have icons of its own', async () => {
  // A route that isn't opaque counts only because it contains a state with light icons.
  void app.navigator.push(new PageRouteBuilder(() => <Dark />, { opaque: false }));
  expect(await icons()).toBe('light');
});
