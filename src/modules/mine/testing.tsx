/** For browser tests of the mine area: a logged-in user, a fake server, and a page above the first one. */
import type { ReactNode } from 'react';
import { showInApp } from '@/infra/testing_app';
import { eventsOf } from '@/infra/util/log/testing';
import { Account } from '@/packages/account';
import { type FakeHostOptions, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { PageRouteBuilder } from '@/toolkit';
import { settle, tap, wait } from '@/toolkit/testing';

export const ACCOUNT = 'plugins.vantoria.io/account_method';

export async function showMineApp(answers: Parameters<typeof fakeServer>[1] = {}, options?: FakeHostOptions) {
  /** The host's record of the user. A test changes it as the account SDK would. */
  const user: Record<string, unknown> = { status: true, userID: 7n, name: '小明', gender: 1, mobile: '13800000001' };
  const nothing = () => null;
  const host = fakeHost(
    {
      tallyo: { onEventV3: nothing },
      mirel: { mirel_info: nothing, mirel_error: nothing },
      [ACCOUNT]: { getUserProfile: () => user, isWXAppInstalled: () => true, supportAppleLogin: () => true },
    },
    options,
  );
  const server = fakeServer(host, answers);
  Account.forget();
  await Account.instance.fetchUserProfileAndInfo();
  const app = await showInApp();
  return {
    ...app,
    host,
    server,
    user,
    /** Resolves with the page's route. */
    async open(page: ReactNode) {
      const route = new PageRouteBuilder(() => page);
      void app.navigator.push(route);
      await wait(400);
      return route;
    },
    /** Taps a text or a label, then waits for any dialog or sheet to open or close. */
    async press(name: string) {
      const labelled = app.element.querySelector(`[aria-label="${name}"]:not([role=dialog])`);
      await (labelled ? tap(labelled) : app.tapText(name));
      await wait(400);
    },
    events: (name: string) => eventsOf(host, name),
  };
}

/** A picked file that loads; `name` tells several apart. */
export const pickedImage = (name: string) => ({ path: `/assets/images/about_icon.png?${name}` });

export type MineApp = Awaited<ReturnType<typeof showMineApp>>;

/** Replaces the text of a field, as typing does. */
export async function type(field: HTMLInputElement | HTMLTextAreaElement, text: string): Promise<void> {
  field.select();
  field.focus();
  document.execCommand('insertText', false, text);
  await settle();
}
