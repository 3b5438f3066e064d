import { expect, it, vi } from 'vitest';
import { navigatorKey } from '@/global';
import { VoiceTestManagerService } from '@/packages/oral_engine';
import { debugPrint } from '@/platform';
import { MissingHandlerError } from '@/platform/link/channel';
import { PageHost } from '@/platform/link/page_host';
import { PageRoute, State, view } from '@/toolkit';

class BrokenState extends State {
  build(): never {
    throw new Error('no view');
  }
}
const Broken = view(BrokenState);

const insets = { top: 0, bottom: 0, left: 0, right: 0 };
const answers: Record<string, unknown> = {
  getDevice: { platform: 'android', processId: 1, lifecycle: 'resumed', insets },
  isProjectMode: false,
  load: {},
  onEventV3: null,
  isConnected: false,
};

/** Installs a host without an account channel. */
function startHost(): string[] {
  const calls: string[] = [];
  const host = new PageHost((channel, method, args: any) => {
    calls.push(method === 'onEventV3' ? args.event : method);
    if (!(method in answers)) throw new MissingHandlerError(channel, method);
    return answers[method];
  });
  globalThis.pageHostPort = host.port;
  return calls;
}

it('starts all services even without an account channel, and shows a plain error page when a view throws', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const print = vi.spyOn(console, 'log').mockImplementation(() => {});
  document.body.innerHTML = '<div id="app"></div>';
  const calls = startHost();
  await import('./main');
  await vi.waitFor(() => expect(calls).toContain('isConnected'));
  expect(calls.filter((call) => call === 'app_launch')).toHaveLength(1);
  expect(calls).not.toContain('reportDartError');

  VoiceTestManagerService.shared.trackError!('resultJson');
  await vi.waitFor(() => expect(calls).toContain('voice manager'));

  void navigatorKey.currentState!.push(new PageRoute(() => <Broken />));
  await expect.poll(() => document.elementFromPoint(100, 100)?.textContent).toBe('未知错误，请重启app');
  print.mockClear();
  debugPrint('for developers only');
  expect(print).not.toHaveBeenCalled();
});
