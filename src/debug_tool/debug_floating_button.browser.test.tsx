import { expect, it, vi } from 'vitest';
import { navigatorKey } from '@/global';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { projectModeHooks } from '@/modules/project_mode';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { Navigator, PageRoute, Text } from '@/toolkit';
import { Finger, holdTime, show, tap, wait } from '@/toolkit/testing';
import { DebugFloatingButton } from './debug_floating_button';

holdTime();

async function start(isProjectMode: () => unknown) {
  // The plugin caches a true reply for the life of the process.
  Reflect.set(ProjectModePlugin, '_isProjectMode', false);
  fakeHost({ project_mode: { isProjectMode } });
  const shown = await show(
    <DebugFloatingButton>
      <Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(() => <Text>app</Text>)]} />
    </DebugFloatingButton>,
  );
  await wait(200);
  const texts = [...shown.element.querySelectorAll('.tk-text')];
  return texts.find((text) => text.textContent === 'Debug')?.parentElement;
}

it('renders nothing in a release build', async () => {
  expect(await start(() => false)).toBeUndefined();
});

it('renders nothing, and only logs, if the host fails to say which build this is', async () => {
  const print = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  expect(await start(() => Promise.reject(new Error('no answer')))).toBeUndefined();
  expect(print).toHaveBeenCalledOnce();
});

it('can be dragged vertically, and opens the debug tools above the app', async () => {
  const button = (await start(() => true))!;
  const place = () => [button.getBoundingClientRect().left, button.getBoundingClientRect().top];
  expect(place()).toEqual([20, 200]);
  const finger = new Finger().down(button).swipe(60, 80);
  await wait(0);
  expect(place()).toEqual([20, 280]);
  finger.swipe(0, -295);
  await wait(0);
  expect(place()).toEqual([20, -15]);
  finger.up();
  await wait(0);
  expect(place()).toEqual([20, 20]);

  const open = vi.spyOn(projectModeHooks, 'open');
  await tap(button);
  expect(open.mock.calls[0][0]).toBe(navigatorKey.currentState);
});
