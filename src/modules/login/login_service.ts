/**
 * Notifies listeners of logins and logouts, normalises account results for the login pages, and persists the last login
 * method.
 */
import { SpKeys } from '@/constants/sp_keys';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { SpUtil } from '@/infra/util/sp_util';
import { Account, AccountError, type AccountRequestResult, AccountSMSCodeType } from '@/packages/account';
import { ReqOfReportUserSpecialEvent, SpecialEventType } from '@/protocol/common';
import { type BuildContext, callAll, PageRoute } from '@/toolkit';

/** The values are persisted in the preferences. */
export enum LoginType {
  password = 'LoginType.password',
  smsCode = 'LoginType.smsCode',
  wechat = 'LoginType.wechat',
  apple = 'LoginType.apple',
}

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

/** Receives the result or the error, and the captcha image that may come with either. */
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
   * Shows the login page unless a user is logged in. Resolves when the page closes, whether or not the login succeeded.
   */
  static async requestLogin(context: BuildContext | null, logEnterFrom: string): Promise<unknown> {
    if (Account.instance.isLogin) return true;
    if (!context) return false;
    return RouterUtil().navigator(context, '//sms_pass_login', {
      params: { present: 1, loginFrom: logEnterFrom },
      routeBuilder: (_, { target }) => new PageRoute(() => target, {}, true),
    });
  }

  static loginWithPassword(phone: string, password: string, captcha: string | undefined, callback: AccountCallback) {
    report(Account.instance.loginWithPhoneAndPassword({ phone, password, captcha }), callback);
  }

  static loginWithSMSCode(phone: string, smsCode: string, captcha: string | undefined, callback: AccountCallback) {
    report(Account.instance.loginWithPhoneAndSMSCode({ phone, smsCode, captcha }), callback);
  }

  static loginWithEmail(email: string, password: string, captcha: string | undefined, callback: AccountCallback) {
    report(Account.instance.loginWithEmailAndPassword({ email, password, captcha }), callback);
  }

  static sendSMSCode(
    phone: string,
    captcha: string | undefined,
    callback: AccountCallback,
    codeType = LoginCodeType.quickLogin,
  ) {
    report(Account.instance.sendSMSCode({ phone, codeType: smsCodeTypes[codeType], bind: false, captcha }), callback);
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
  /** Detects a change of user without a logout. */
  private _lastSession = Account.instance.session;

  private constructor() {}

  private _initObserver(): void {
    Account.instance.addObserver({ observer: this, callback: () => this._accountEventCallback() });
    void Account.instance.ready.then(() => {
      if (Account.instance.isLogin && !this._lastLoginState) this._lastLoginState = undefined;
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

function report(operation: Promise<AccountRequestResult>, callback: AccountCallback): void {
  operation.then(
    (result) => callback(result, result.captchaImageData),
    (error) => callback(undefined, error instanceof AccountError ? error.captchaImageData : undefined, error),
  );
}

/** Reports the login to the server, without retrying. */
async function reportLogin(): Promise<void> {
  const request = ReqOfReportUserSpecialEvent.from({ eventType: SpecialEventType.EVENT_TYPE_LOGIN });
  await askServer((api) => api.ReportUserSpecialEvent(request));
}
