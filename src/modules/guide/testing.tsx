/** Shows an onboarding or plan page in browser tests. A route that it opens shows only its own name. */
import type { ReactNode } from 'react';
import { routerHooks } from '@/infra/router/router_hooks';
import { showInApp } from '@/infra/testing_app';
import { eventsOf } from '@/infra/util/log/testing';
import type { RouteParams } from '@/packages/vt_smart_router';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import { PageRouteBuilder, Text } from '@/toolkit';
import { tap, wait } from '@/toolkit/testing';

export async function showGuidePage(
  page: ReactNode,
  answers: Parameters<FakeServer['answer']>[0] = {},
  host: FakeHost = fakeHost(),
) {
  host.answer({ tallyo: { onEventV3: () => null }, mirel: { mirel_info: () => null } });
  const server = fakeServer(host, answers);
  const opened: [url: string, params: RouteParams][] = [];
  routerHooks.routes = {
    findTarget(url, bundle) {
      opened.push([url, bundle.params]);
      return <Text>{url}</Text>;
    },
  };
  const app = await showInApp(<Text>home</Text>);
  const route = new PageRouteBuilder(() => page, { duration: 0 });
  void app.navigator.push(route);
  await wait(50);
  return {
    ...app,
    host,
    server,
    route,
    opened,
    tapLabel: (label: string) => tap([...app.element.querySelectorAll(`[aria-label="${label}"]`)].at(-1)!),
    /** The values of one parameter of the analytics events with this name. */
    events: (name: string, parameter = 'content') => eventsOf(host, name).map((params) => params[parameter]),
    stored: () => host.argsOf('preferences', 'set').map(({ key }) => key),
  };
}
