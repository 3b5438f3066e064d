/**
 * Opens the login for features that need a user, notifies listeners of logins and logouts, normalises account results
 * for the login pages, and persists the last login method.
 */
import { SpKeys } from '@/constants/sp_keys';
import { askServer } from '@/infra/util/ask_server';
import { Setting } from '@/infra/util/setting';
import { SpUtil } from '@/infra/util/sp_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountError, type AccountRequestResult, AccountSMSCodeType, type OnLate } from '@/packages/account';
import { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint, type HostMap, withTimeLimit } from '@/platform';
import { ReqOfReportUserSpecialEvent, SpecialEventType } from '@/protocol/common';
import { type BuildContext, callAll } from '@/toolkit';
import { preloadLoginPages, presentLoginPage, QuickLoginPage, SMSPassLoginPage } from './login_pages';
import { closeLoginPages } from './open_login_pages';
import { showLoginBTestPage } from './sheet/login_sheet';
import { UseNewLoginPageABTest } from './use_new_login_page_ab_test';

/** The values are persisted in the preferences. */
export enum LoginType {
  password = 'LoginType.password',
  smsCode = 'LoginType.smsCode',
  wechat = 'LoginType.wechat',
  apple = 'LoginType.apple',
}

/** The type where none is stored. A one-tap login records nothing. */
const NO_LAST_LOGIN = 'LoginType.oneKey';

const SETTING_LIMIT_MS = 5000;

export enum LoginCodeType {
  quickLogin,
  changePass,
  findPass,
}

const smsCodeTypes = {
  [LoginCodeType.quickLogin]: AccountSMSCodeType.QuickLogin,
  [LoginCodeType.changePass]: AccountSMSCodeType.ModifyPassword,
  [LoginCodeType.findPass]: AccountSMSCodeType.ForgetPassword,
};

/**
 * Receives the result or the error, and the captcha image that may come with either. An operation that succeeds after
 * its time limit is reported twice: first the error, then the result.
 */
export type AccountCallback = (result?: AccountRequestResult, captchaImageData?: Uint8Array, error?: unknown) => void;

type LoginListener = (isLogin: boolean) => void;

export class LoginService {
  private static _instance?: LoginService;

  static get instance(): LoginService {
    if (!LoginService._instance) {
      LoginService._instance = new LoginService();
      LoginService._instance._initObserver();
    }
    return LoginService._instance;
  }

  /** Resets the singleton, for tests that also reset the account. */
  static forget(): void {
    LoginService._instance = undefined;
  }

  /** Subscribes to logins and logouts. Registering an existing key replaces its callback. */
  static onLoginStatus(key: unknown, callback: LoginListener): void {
    if (key && callback) LoginService.instance._loginEventMap.set(key, callback);
  }

  static offLoginStatus(key: unknown): void {
    LoginService.instance._loginEventMap.delete(key);
  }

  /**
   * The app's login gate: opens the one-tap or the SMS login unless a user is logged in, and resolves when that has
   * closed. Opens nothing if the learner has gone on to another page by the time the login is ready. The value does not
   * tell the outcome; read `Account.instance.isLogin` afterwards.
   */
  static async requestLogin(context: BuildContext | null, logEnterFrom: string): Promise<unknown> {
    if (Account.instance.isLogin) return true;
    const service = LoginService.instance;
    if (service._isInLoginProcess || !context) return false;
    service._isInLoginProcess = true;
    let open: () => Promise<unknown>;
    try {
      open = await prepareLogin(context, logEnterFrom);
    } finally {
      service._isInLoginProcess = false;
    }
    // A login or the launch's late login status may have come during the preparation.
    if (Account.instance.isLogin) return true;
    return context.route?.isUnderPage ? false : open();
  }

  static gotoQuickLoginABTest(context: BuildContext, loginFrom: string, carrierInfo: HostMap): Promise<unknown> {
    const bundle = new SmartBundle({ ...carrierInfo, loginFrom });
    if (UseNewLoginPageABTest.useNewLoginPage) return showLoginBTestPage(context, bundle, true);
    return presentLoginPage(context, QuickLoginPage, bundle);
  }

  static gotoSMSPassLoginABTest(
    context: BuildContext,
    loginType: string,
    loginPhone: string | undefined,
    loginFrom: string,
  ): Promise<unknown> {
    if (!UseNewLoginPageABTest.useNewLoginPage) return presentPhoneLogin(context, loginType, loginPhone, loginFrom);
    return showLoginBTestPage(context, new SmartBundle({ present: 1, loginPhone, loginFrom }), false);
  }

  static loginWithPassword(phone: string, password: string, captcha: string | undefined, callback: AccountCallback) {
    report((onLate) => Account.instance.loginWithPhoneAndPassword({ phone, password, captcha }, onLate), callback);
  }

  static loginWithSMSCode(phone: string, smsCode: string, captcha: string | undefined, callback: AccountCallback) {
    report((onLate) => Account.instance.loginWithPhoneAndSMSCode({ phone, smsCode, captcha }, onLate), callback);
  }

  static loginWithEmail(email: string, password: string, captcha: string | undefined, callback: AccountCallback) {
    report((onLate) => Account.instance.loginWithEmailAndPassword({ email, password, captcha }, onLate), callback);
  }

  static sendSMSCode(
    phone: string,
    captcha: string | undefined,
    callback: AccountCallback,
    codeType = LoginCodeType.quickLogin,
  ) {
    const request = { phone, codeType: smsCodeTypes[codeType], bind: false, captcha };
    report((onLate) => Account.instance.sendSMSCode(request, onLate), callback);
  }

  /** Keeps the previous phone and country code if none are given. */
  static async saveLastLoginStatus(type: LoginType, phone?: string, countryCode?: string): Promise<void> {
    const sp = await SpUtil.getInstance();
    await sp.putString(SpKeys.lastLoginType, type);
    if (phone === undefined || countryCode === undefined) return;
    await sp.putString(SpKeys.lastLoginPhone, phone);
    await sp.putString(SpKeys.lastLoginCountry, countryCode);
  }

  static async isWechatLastLogin(): Promise<boolean> {
    const sp = await SpUtil.getInstance();
    return sp.getString(SpKeys.lastLoginType) === LoginType.wechat;
  }

  private readonly _loginEventMap = new Map<unknown, LoginListener>();
  /** The last state sent to listeners; undefined until they are notified of a user who was logged in at launch. */
  private _lastLoginState?: boolean = false;
  /** True from a `requestLogin` until its page opens. */
  private _isInLoginProcess = false;
  /** Detects a change of user without a logout. */
  private _lastSession = Account.instance.session;

  private constructor() {}

  private _initObserver(): void {
    Account.instance.addObserver({ observer: this, callback: () => this._accountEventCallback() });
    void Account.instance.ready.then(() => {
      if (!Account.instance.isLogin || this._lastLoginState) return;
      this._lastLoginState = undefined;
      // Views that didn't wait for a slow host have taken the user for a guest.
      closeLoginPages();
      callAll(this._loginEventMap.values(), true);
    });
  }

  private _accountEventCallback(): void {
    const { isLogin = false, session } = Account.instance;
    const isOtherUser = isLogin && session !== this._lastSession;
    if (isLogin === this._lastLoginState && !isOtherUser) return;
    this._lastLoginState = isLogin;
    this._lastSession = session;
    if (isLogin) void reportLogin();
    callAll(this._loginEventMap.values(), isLogin);
  }
}

/** Chooses the first login page and loads its code. Resolves with the function that opens it. */
async function prepareLogin(context: BuildContext, loginFrom: string): Promise<() => Promise<unknown>> {
  const loading = preloadLoginPages();
  const sp = await SpUtil.getInstance().catch(debugPrint);
  const phone = sp?.getString(SpKeys.lastLoginPhone) ?? undefined;
  const type = sp?.getString(SpKeys.lastLoginType) ?? NO_LAST_LOGIN;
  // Without a limit, a host that never answers would keep `_isInLoginProcess` set, and nobody could log in any more.
  const offersOneTap = await withTimeLimit(Setting.quickLoginEnable(), SETTING_LIMIT_MS).catch(() => true);
  if (!offersOneTap) {
    await loading;
    return () => presentPhoneLogin(context, type, phone, loginFrom);
  }
  const [carrierInfo] = await ToastUtil.duringLoading(() =>
    Promise.all([Account.instance.getCarrierInfo().catch(debugPrint), UseNewLoginPageABTest.getABSettings(), loading]),
  );
  return async () => {
    if (carrierInfo?.carrier != null && carrierInfo.phoneNumber != null) {
      await LoginService.gotoQuickLoginABTest(context, loginFrom, carrierInfo);
    } else {
      await LoginService.gotoSMSPassLoginABTest(context, type, phone, loginFrom);
    }
  };
}

function presentPhoneLogin(
  context: BuildContext,
  loginType: string,
  loginPhone: string | undefined,
  loginFrom: string,
) {
  return presentLoginPage(context, SMSPassLoginPage, new SmartBundle({ present: 1, loginType, loginPhone, loginFrom }));
}

type Result = AccountRequestResult;

function report(operate: (onLate: OnLate<Result>) => Promise<Result>, callback: AccountCallback): void {
  const succeed = (result: Result) => callback(result, result.captchaImageData);
  operate(succeed).then(succeed, (error) =>
    callback(undefined, error instanceof AccountError ? error.captchaImageData : undefined, error),
  );
}

/** Reports the login to the server, without retrying. */
async function reportLogin(): Promise<void> {
  const request = ReqOfReportUserSpecialEvent.from({ eventType: SpecialEventType.EVENT_TYPE_LOGIN });
  await askServer((api) => api.ReportUserSpecialEvent(request));
}
