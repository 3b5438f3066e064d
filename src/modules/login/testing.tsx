/** Runs the login flows above an empty home page, against a fake host and server, for browser tests. */

import { onTestFinished, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { showInApp } from '@/infra/testing_app';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { AppStatus } from '@/modules/service/app_status';
import { Account } from '@/packages/account';
import { debugPrinter, PlatformError } from '@/platform';
import { type FakeHostOptions, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfGetABSettings } from '@/protocol/common';
import { Text } from '@/toolkit';
import { tap, wait } from '@/toolkit/testing';
import './binding/binding_phone';
import './binding/rebinding_phone';
import { preloadLoginPages } from './login_pages';
import { LoginService } from './login_service';
import './password/find_pass';
import './password/set_pass';
import { eventsOf } from '@/infra/util/log/testing';
import { routes } from './routes';
import { UseNewLoginPageABTest } from './use_new_login_page_ab_test';

const ACCOUNT = 'plugins.vantoria.io/account_method';
/** Longer than any route transition. */
const TRANSITION_MS = 450;

export const USER_ID = 7251234567890123457n;
export const CARRIER = { carrier: 'telecom', phoneNumber: '138****0001' };

type Methods = Record<string, (args: any) => unknown>;

export const refuse = (code: string, message?: string, details?: unknown) => () => {
  throw new PlatformError(code, message, details);
};

interface LoginAppOptions extends FakeHostOptions {
  sheet?: boolean;
  /** Remote settings by key. */
  settings?: Record<string, unknown>;
  /** Replaces methods of the account SDK. */
  account?: Methods;
}

export async function showLoginApp({ sheet = false, settings = {}, account, ...options }: LoginAppOptions = {}) {
  let record: Record<string, unknown> = { status: false };
  /** Logs a user in on the host's side, and returns the reply of a login method. */
  const logIn = (mobile = '13800000001') => {
    record = { status: true, success: true, userID: USER_ID, mobile };
    host.emit('plugins.vantoria.io/account_event', { ...record, type: 1 });
    return record;
  };
  const host = fakeHost(
    {
      tallyo: { onEventV3: () => null },
      common: { getAppSettingItemByKey: ({ key }) => JSON.stringify(settings[key]) },
      [ACCOUNT]: {
        getUserProfile: () => record,
        getCarrierInfo: refuse('no_carrier'),
        isWXAppInstalled: () => true,
        supportAppleLogin: () => true,
        sendSMSCode: () => ({ success: true }),
        loginWithPhoneAndSMSCode: () => logIn(),
        loginWithPhoneAndPassword: () => logIn(),
        oneKeyLogin: () => logIn(),
        logout: () => (record = { status: false, success: true }),
        ...account,
      },
    },
    options,
  );
  const abConfig = new Map([['use_new_login_page', String(sheet)]]);
  const server = fakeServer(host, { GetABSettings: () => RespOfGetABSettings.from({ abConfig }) });
  const printed = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  onTestFinished(() => {
    ToastUtil.dismissLoadingToast();
    vi.restoreAllMocks();
  });
  vi.spyOn(AppStatus.instance, 'getLocalAppStatus').mockReturnValue(false);
  Account.forget();
  LoginService.forget();
  LoginService.instance;
  UseNewLoginPageABTest.isFirstLogin = true;
  routerHooks.routes = {
    findTarget: (url, bundle) => (url === '//main' ? <Text>new home</Text> : routes[url]?.(bundle)),
  };
  routerHooks.requestLogin = LoginService.requestLogin;
  RouterUtil().setShowHomeTab(true);
  await preloadLoginPages();

  const { element, navigator, context } = await showInApp(<Text>home</Text>);
  const find = (label: string) =>
    [...element.querySelectorAll('.tk-text, [aria-label]')].findLast(
      (one) => (one.getAttribute('aria-label') ?? one.textContent) === label,
    );
  const field = (hint: string) =>
    [...element.querySelectorAll('input')].findLast((one) => one.placeholder.startsWith(hint))!;
  /** Lets dynamic imports, host replies and a transition finish. */
  const rest = async () => {
    await vi.dynamicImportSettled();
    await wait(20);
    await wait(TRANSITION_MS);
  };

  return {
    host,
    server,
    navigator,
    context,
    logIn,
    rest,
    field,
    find,
    text: () => element.textContent,
    /** The debug log and the analytics events. */
    logs: () => JSON.stringify([printed.mock.calls, host.argsOf('tallyo', 'onEventV3')]),
    answer: (methods: Methods) => host.answer({ [ACCOUNT]: methods }),
    argsOf: (method: string) => host.argsOf(ACCOUNT, method),
    events: (name: string) => eventsOf(host, name),
    /** Taps the last text or control with each label in turn. */
    async tap(...labels: string[]) {
      for (const label of labels) {
        const target = find(label);
        if (!target) throw new Error(`No "${label}" in "${element.textContent}"`);
        target.scrollIntoView({ block: 'nearest' });
        await tap(target);
        await rest();
      }
    },
    /** Replaces the text of the last field whose hint starts with `hint`. */
    type(hint: string, text: string) {
      const input = field(hint);
      input.value = text;
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    },
    async back() {
      await navigator.maybePop();
      await rest();
    },
    /** Opens the login. The returned spy is called when `requestLogin` resolves. */
    async requestLogin() {
      const resolved = vi.fn();
      void LoginService.requestLogin(context, 'test').then(resolved);
      await rest();
      return resolved;
    },
  };
}

export type LoginApp = Awaited<ReturnType<typeof showLoginApp>>;
