import type { FakeHost } from '@/platform/testing';

/** Returns the parameters of each analytics event with this name that the app has sent to the host. */
export function eventsOf(host: FakeHost, name: string): Record<string, unknown>[] {
  return host
    .argsOf('tallyo', 'onEventV3')
    .filter(({ event }) => event === name)
    .map(({ extJsonStr }) => JSON.parse(extJsonStr));
}
