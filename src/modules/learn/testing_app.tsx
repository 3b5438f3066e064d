/** For browser tests of the learn page's cards and pop-ups: a page under a stand-in for the learn tab. */
import type { ReactNode } from 'react';
import { vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { showInApp } from '@/infra/testing_app';
import { eventsOf } from '@/infra/util/log/testing';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { AnimatedBuilder, type BuildContext, GlobalKey, useBuildContext, ValueNotifier } from '@/toolkit';
import { settle, tap, wait } from '@/toolkit/testing';
import { LearnInherited } from './learn_inherited';

/** Routes are recorded in `opened` instead of being opened. Needs `holdTime()`. */
export async function showLearnPage({ isLogin = true } = {}) {
  const host = fakeHost({
    tallyo: { onEventV3: () => null },
    mirel: { info: () => null },
    'plugins.vantoria.io/account_method': {
      getLoginStatus: () => isLogin,
      getUserProfile: () => ({ status: true, userID: 7n }),
    },
  });
  const server = fakeServer(host);
  Account.forget();
  await Account.instance.init();
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(null);
  open.mockClear();

  let context!: BuildContext;
  const content = new ValueNotifier<ReactNode>(null);
  const tab = {
    cardKey: new GlobalKey(),
    tabContext: () => context,
    setNeedResumeRefresh: vi.fn(),
    setFetchHomeData: vi.fn(),
  };
  function Page() {
    context = useBuildContext();
    return <AnimatedBuilder by={content}>{() => content.value}</AnimatedBuilder>;
  }
  const app = await showInApp(
    <LearnInherited.Provider value={tab}>
      <Page />
    </LearnInherited.Provider>,
  );
  return {
    ...app,
    context,
    host,
    server,
    tab,
    async render(views: ReactNode) {
      content.value = views;
      await settle();
    },
    /** Taps a text or a label, and lets dialogs finish their transition. */
    async press(label: string) {
      const labelled = app.element.querySelector(`[aria-label="${label}"]`);
      await (labelled ? tap(labelled) : app.tapText(label));
      await wait(200);
    },
    opened: () => open.mock.calls.map(([, url, options]) => [url, options?.params]),
    events: (name: string) => eventsOf(host, name),
  };
}

export type LearnPage = Awaited<ReturnType<typeof showLearnPage>>;
