/**
 * Wraps the host's account SDK, one method per SDK method: login, binding, passwords and account deletion. Some
 * operations reject with an `AccountError`, others resolve with a fallback value; each group says which. A
 * call that the host doesn't answer in time fails like any other.
 */
import { parseExactJsonObject, Value } from '@/packages/vt_value';
import {
  debugPrint,
  device,
  type HostMap,
  MethodChannel,
  PlatformError,
  replyOf,
  TimeLimitError,
  withTimeLimit,
} from '@/platform';
import type { AccountSMSCodeType } from './account_enums';
import { AccountError } from './account_error';
import { AccountRequestResult } from './account_request_result';

interface Captcha {
  /** The learner's solution to the captcha. */
  captcha?: string;
}

interface PhoneCode {
  phone: string;
  smsCode: string;
}

const channel = new MethodChannel('plugins.vantoria.io/account_method');

/** Screens wait for these calls under a loading toast, which a call that never settles would leave up for good. */
export const REPLY_LIMIT_MS = 20_000;

function invoke(method: string, args?: unknown): Promise<unknown> {
  const reply = channel.invoke(method, args);
  // No screen is blocked by this one, and dropping a late reply would leave the user logged out for the whole run.
  return method === 'getLoginStatus' ? reply : withTimeLimit(reply, REPLY_LIMIT_MS);
}

export abstract class AccountSdk {
  /** Stores the user record from a reply. */
  protected abstract _parseUserInfo(map: HostMap): void;

  // Logins. The user is logged in once they resolve. Reject with an `AccountError`.

  async loginWithPhoneAndPassword({ phone, password, captcha }: { phone: string; password: string } & Captcha) {
    requireTexts(phone, password);
    return this.requestRecord('loginWithPhoneAndPassword', { phone, password, ...captchaOf(captcha) });
  }

  async loginWithPhoneAndSMSCode({ phone, smsCode, captcha }: PhoneCode & Captcha) {
    requireTexts(phone, smsCode);
    return this.requestRecord('loginWithPhoneAndSMSCode', { phone, SMSCode: smsCode, ...captchaOf(captcha) });
  }

  async loginWithEmailAndPassword({ email, password, captcha }: { email: string; password: string } & Captcha) {
    requireTexts(email, password);
    return this.requestRecord('loginWithEmailAndPassword', { email, password, ...captchaOf(captcha) });
  }

  /** With the number of the phone's own SIM card. */
  async oneKeyLogin(): Promise<AccountRequestResult> {
    return this.requestRecord('oneKeyLogin');
  }

  // Codes, passwords and queries. Reject with an `AccountError`.

  async sendSMSCode(request: { phone: string; codeType: AccountSMSCodeType; bind: boolean } & Captcha) {
    const { phone, codeType, bind, captcha } = request;
    return this.request('sendSMSCode', { phone, codeType, bind, ...captchaOf(captcha) }, AccountRequestResult.fromJson);
  }

  async refreshCaptcha(codeType: number): Promise<AccountRequestResult> {
    return this.request('refreshCaptcha', { codeType }, AccountRequestResult.fromJson);
  }

  /** Pass `isReset` for a forgotten password. Either the code or the password is enough. */
  async changePassword(change: {
    phoneNum: string;
    smsCode?: string;
    password?: string;
    isReset?: boolean;
    captcha?: string;
  }): Promise<boolean> {
    const { phoneNum, smsCode, password, isReset, captcha } = change;
    if (!smsCode) requireTexts(password);
    const args = { phone: phoneNum, SMSCode: smsCode ?? null, password: password ?? null, ...captchaOf(captcha) };
    return this.request(isReset ? 'resetPassword' : 'changePassword', args, (reply) => reply.success === true);
  }

  /** Resolves with the carrier and the masked phone number. */
  async getCarrierInfo(): Promise<HostMap> {
    return this.request('getCarrierInfo', null, (reply) => reply);
  }

  async renewAccountSession(): Promise<HostMap> {
    return this.request('renewAccountSession', null, (reply) => reply);
  }

  // WeChat, Apple and phone bindings. Resolve with the host's map, or `{ success: false }` on failure.

  /** For a new user the reply contains a `profileKey`, which is needed to continue the login. */
  wechatLoginOnly = () => this._answerMap('wechatLoginOnly');
  appleLoginOnly = () => this._answerMap('appleLoginOnly');
  wechatBinding = () => this._answerMap('wechatBinding');
  appleBinding = () => this._answerMap('appleBinding');

  wechatLoginWithPhone(phone: string, smsCode: string, profileKey: string) {
    return this._answerMap('wechatLoginWithPhone', { phone, SMSCode: smsCode, profileKey });
  }

  appleLoginWithPhone(phone: string, smsCode: string, profileKey: string) {
    return this._answerMap('appleLoginWithPhone', { phone, SMSCode: smsCode, profileKey });
  }

  phoneBinding({ phone, smsCode }: PhoneCode) {
    return this._answerMap('phoneBinding', { phone, SMSCode: smsCode });
  }

  phoneChange({ phone, smsCode }: PhoneCode) {
    return this._answerMap('phoneChange', { phone, SMSCode: smsCode });
  }

  // These never reject; they resolve with whether they succeeded.

  wechatLoginAndRegister = () => this._answerSuccess('wechatLoginAndRegister');
  appleLoginAndRegister = () => this._answerSuccess('appleLoginAndRegister');
  wechatUnbinding = () => this._answerSuccess('wechatUnbinding');
  appleUnbinding = () => this._answerSuccess('appleUnbinding');

  async isWXAppInstalled(): Promise<boolean> {
    return this._answerBool('isWXAppInstalled');
  }

  async supportAppleLogin(): Promise<boolean> {
    return device.isIOS && this._answerBool('supportAppleLogin');
  }

  // Conflicts between two accounts with one phone number. These never reject.

  /** Resolves with what the number's account owns, or an empty map on failure. */
  async getUserWorth({ phone, smsCode }: PhoneCode): Promise<HostMap> {
    return (await this._answerJson('getUserWorth', { phone, SMSCode: smsCode })) ?? {};
  }

  /** Deletes the conflicting account. Resolves with `undefined` on failure. */
  async quickCancel(account: { mobile: string; ticket: string; uid: string }): Promise<HostMap | undefined> {
    const { mobile, ticket, uid } = account;
    return this._answerJson('quickCancel', { mobile, ticket, uid });
  }

  /** Makes a call whose reply must be a map. */
  protected async request<T>(method: string, args: unknown, read: (reply: HostMap) => T): Promise<T> {
    try {
      const reply = await replyOf('map', invoke(method, args));
      if (!reply) throw new TypeError(`The host answered ${method} with nothing`);
      return read(reply);
    } catch (error) {
      return this._proccessException(error);
    }
  }

  /** Makes a call whose reply is both a result and the updated user record. */
  protected requestRecord(method: string, args: unknown = null): Promise<AccountRequestResult> {
    return this.request(method, args, (reply) => {
      const result = AccountRequestResult.fromJson(reply);
      this._parseUserInfo(reply);
      return result;
    });
  }

  protected async requestValue<K extends 'bool' | 'text'>(type: K, method: string, args: unknown = null) {
    try {
      return await replyOf(type, invoke(method, args));
    } catch (error) {
      return this._proccessException(error);
    }
  }

  /** Rethrows any error as an `AccountError`. */
  protected _proccessException(error: unknown): never {
    if (error instanceof AccountError) throw error;
    if (error instanceof PlatformError) throw AccountError.fromPlatformException(error);
    // Screens show an `AccountError`'s message, and this one's is meant for developers.
    if (error instanceof TimeLimitError) throw new AccountError(error.name);
    const { name, message } = error instanceof Error ? error : new Error(String(error));
    throw new AccountError(name, { message });
  }

  private async _answerMap(method: string, args: unknown = null): Promise<HostMap | undefined> {
    try {
      return await replyOf('map', invoke(method, args));
    } catch (error) {
      debugPrint(error);
      return { success: false };
    }
  }

  private async _answerSuccess(method: string): Promise<boolean> {
    return new Value(await this._answerMap(method)).at('success').boolValue;
  }

  private async _answerBool(method: string): Promise<boolean> {
    try {
      return (await replyOf('bool', invoke(method))) ?? false;
    } catch {
      return false;
    }
  }

  /** Android replies to these with a JSON string. */
  private async _answerJson(method: string, args: unknown): Promise<HostMap | undefined> {
    try {
      if (!device.isAndroid) return await replyOf('map', invoke(method, args));
      const answer = parseExactJsonObject(await replyOf('text', invoke(method, args)));
      if (!answer) debugPrint(`The host answered ${method} with no JSON object`);
      return answer;
    } catch (error) {
      debugPrint(error);
      return undefined;
    }
  }
}

function requireTexts(...texts: (string | undefined)[]): void {
  if (!texts.every((text) => typeof text === 'string' && text !== '')) throw AccountError.invalidParams;
}

function captchaOf(captcha: string | undefined): Captcha {
  return captcha ? { captcha } : {};
}
