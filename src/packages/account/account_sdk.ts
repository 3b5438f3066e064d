/**
 * Wraps the host's account SDK, one method per SDK method: login, binding, passwords and account deletion. Some
 * operations reject with an `AccountError`, others resolve with a fallback value; each group says which.
 *
 * A call that the host doesn't answer in time fails like any other, but that ends only the waiting: the operation goes
 * on. Methods that change something take an `onLate` callback, which gets the reply if it succeeds after all.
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
import { LoginAttempts } from './login_attempts';

interface Captcha {
  /** The learner's solution to the captcha. */
  captcha?: string;
}

interface PhoneCode {
  phone: string;
  smsCode: string;
}

/**
 * Receives a success that came after its call had failed with a time limit. Unless the call was a login or logout, the
 * user must still be the same.
 */
export type OnLate<T = HostMap> = (reply: T) => void;

type OnLateResult = OnLate<AccountRequestResult>;
type Identity = 'wechat' | 'apple';

const channel = new MethodChannel('plugins.vantoria.io/account_method');

const LOGGED_IN = { success: true };

/** Screens wait for these calls under a loading toast, which a call that never settles would leave up for good. */
export const REPLY_LIMIT_MS = 20_000;

export abstract class AccountSdk {
  abstract get userID(): bigint | undefined;
  abstract get session(): number;
  /** True until the host has answered the last `quickCancel`, however late. Until then no other one may start. */
  isCancelling = false;
  private readonly _loginAttempts = new LoginAttempts();
  /** The registrations that the host has not answered yet. */
  private readonly _registrations = new Map<Identity, Promise<HostMap | undefined>>();

  /** Stores the user record from a reply. */
  protected abstract _parseUserInfo(map: HostMap): void;

  /** Call when a user has logged in. */
  protected _onLogin(): void {
    this._registrations.clear();
    this._loginAttempts.onLogin();
  }

  // Logins. They succeed once the user is logged in, even without the host's reply. Reject with an `AccountError`.

  async loginWithPhoneAndPassword(login: { phone: string; password: string } & Captcha, onLate?: OnLateResult) {
    const { phone, password, captcha } = login;
    requireTexts(phone, password);
    return this._logIn('loginWithPhoneAndPassword', { phone, password, ...captchaOf(captcha) }, onLate);
  }

  async loginWithPhoneAndSMSCode({ phone, smsCode, captcha }: PhoneCode & Captcha, onLate?: OnLateResult) {
    requireTexts(phone, smsCode);
    const args = { phone, SMSCode: smsCode, ...captchaOf(captcha) };
    return this._logIn('loginWithPhoneAndSMSCode', args, onLate);
  }

  async loginWithEmailAndPassword(login: { email: string; password: string } & Captcha, onLate?: OnLateResult) {
    const { email, password, captcha } = login;
    requireTexts(email, password);
    return this._logIn('loginWithEmailAndPassword', { email, password, ...captchaOf(captcha) }, onLate);
  }

  /** With the number of the phone's own SIM card. */
  async oneKeyLogin(onLate?: OnLateResult): Promise<AccountRequestResult> {
    return this._logIn('oneKeyLogin', null, onLate);
  }

  // Codes, passwords and queries. Reject with an `AccountError`.

  async sendSMSCode(
    request: { phone: string; codeType: AccountSMSCodeType; bind: boolean } & Captcha,
    onLate?: OnLateResult,
  ) {
    const { phone, codeType, bind, captcha } = request;
    const args = { phone, codeType, bind, ...captchaOf(captcha) };
    return this.request('sendSMSCode', args, AccountRequestResult.fromJson, ifSuccessful(onLate));
  }

  async refreshCaptcha(codeType: number): Promise<AccountRequestResult> {
    return this.request('refreshCaptcha', { codeType }, AccountRequestResult.fromJson);
  }

  /** Pass `isReset` for a forgotten password. Either the code or the password is enough. */
  async changePassword(
    change: { phoneNum: string; smsCode?: string; password?: string; isReset?: boolean; captcha?: string },
    onLate?: () => void,
  ): Promise<boolean> {
    const { phoneNum, smsCode, password, isReset, captcha } = change;
    if (!smsCode) requireTexts(password);
    const args = { phone: phoneNum, SMSCode: smsCode ?? null, password: password ?? null, ...captchaOf(captcha) };
    const method = isReset ? 'resetPassword' : 'changePassword';
    return this.request(method, args, (reply) => reply.success === true, onLate && ((done) => done && onLate()));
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
  wechatLoginOnly = (onLate?: OnLate) => this._signIn(askMap('wechatLoginOnly'), onLate);
  appleLoginOnly = (onLate?: OnLate) => this._signIn(askMap('appleLoginOnly'), onLate);
  wechatBinding = (onLate?: OnLate) => this._answerMap('wechatBinding', null, onLate);
  appleBinding = (onLate?: OnLate) => this._answerMap('appleBinding', null, onLate);

  wechatLoginWithPhone({ phone, smsCode }: PhoneCode, profileKey: string, onLate?: OnLate) {
    return this._register('wechat', 'wechatLoginWithPhone', { phone, SMSCode: smsCode, profileKey }, onLate);
  }

  appleLoginWithPhone({ phone, smsCode }: PhoneCode, profileKey: string, onLate?: OnLate) {
    return this._register('apple', 'appleLoginWithPhone', { phone, SMSCode: smsCode, profileKey }, onLate);
  }

  phoneBinding({ phone, smsCode }: PhoneCode, onLate?: OnLate) {
    return this._answerMap('phoneBinding', { phone, SMSCode: smsCode }, onLate);
  }

  phoneChange({ phone, smsCode }: PhoneCode, onLate?: OnLate) {
    return this._answerMap('phoneChange', { phone, SMSCode: smsCode }, onLate);
  }

  // These never reject; they resolve with whether they succeeded.

  async wechatLoginAndRegister(onLate?: OnLate): Promise<boolean> {
    return isSuccessful(await this._register('wechat', 'wechatLoginAndRegister', null, onLate));
  }

  async appleLoginAndRegister(onLate?: OnLate): Promise<boolean> {
    return isSuccessful(await this._register('apple', 'appleLoginAndRegister', null, onLate));
  }

  wechatUnbinding = (onLate?: OnLate) => this._answerSuccess('wechatUnbinding', onLate);
  appleUnbinding = (onLate?: OnLate) => this._answerSuccess('appleUnbinding', onLate);

  async isWXAppInstalled(): Promise<boolean> {
    return this._answerBool('isWXAppInstalled');
  }

  async supportAppleLogin(): Promise<boolean> {
    return device.isIOS && this._answerBool('supportAppleLogin');
  }

  // Conflicts between two accounts with one phone number. These never reject.

  /** Resolves with what the number's account owns, or an empty map on failure. */
  async getUserWorth({ phone, smsCode }: PhoneCode): Promise<HostMap> {
    const answer = this._askForJson('getUserWorth', { phone, SMSCode: smsCode });
    return (await this._limited(answer).catch(debugPrint)) ?? {};
  }

  /** Deletes one of the two accounts for good. Resolves with `undefined` on failure; `onLate` gets that too. */
  async quickCancel(account: { mobile: string; ticket: string; uid: string }, onLate?: OnLate<HostMap | undefined>) {
    const { mobile, ticket, uid } = account;
    const { userID } = this;
    // The host may already have logged the cancelled user out.
    const isOtherUser = () => this.userID !== undefined && this.userID !== userID;
    this.isCancelling = true;
    const answer = this._askForJson('quickCancel', { mobile, ticket, uid });
    const outcome = answer.finally(() => (this.isCancelling = false));
    return limited(outcome, onLate && ((late) => isOtherUser() || onLate(late))).catch(
      (error) => void debugPrint(error),
    );
  }

  /** Makes a call whose reply must be a map. `read` runs whenever the reply comes. */
  protected request<T>(method: string, args: unknown, read: (reply: HostMap) => T, onLate?: OnLate<T>): Promise<T> {
    return this._limited(readReply(method, args, read), onLate).catch((error) => this._proccessException(error));
  }

  protected requestLogout(args: unknown, onLate?: OnLateResult): Promise<AccountRequestResult> {
    const reply = this._readRecord('logout', args);
    return limited(reply, ifSuccessful(onLate)).catch((error) => this._proccessException(error));
  }

  protected async requestText(method: string, args: unknown, onLate?: OnLate<string | undefined>) {
    try {
      return await this._limited(replyOf('text', channel.invoke(method, args)), onLate);
    } catch (error) {
      return this._proccessException(error);
    }
  }

  /** Has no time limit: it blocks no screen, and without the reply the user would be a guest for the whole run. */
  protected async requestLoginStatus(): Promise<boolean | undefined> {
    try {
      return await replyOf('bool', channel.invoke('getLoginStatus'));
    } catch (error) {
      return this._proccessException(error);
    }
  }

  private _limited<T>(outcome: Promise<T>, onLate?: OnLate<T>): Promise<T> {
    const { userID } = this;
    return limited(outcome, onLate && ((result) => userID === this.userID && onLate(result)));
  }

  private _logIn(method: string, args: unknown, onLate?: OnLateResult): Promise<AccountRequestResult> {
    const success = AccountRequestResult.fromJson(LOGGED_IN);
    const attempt = this._loginAttempts.track(this._readRecord(method, args), success, meansLogin);
    return limited(attempt, ifSuccessful(onLate)).catch((error) => this._proccessException(error));
  }

  private _signIn(reply: Promise<HostMap | undefined>, onLate?: OnLate): Promise<HostMap | undefined> {
    return orFailure(limited(this._loginAttempts.track(reply, LOGGED_IN, meansLogin), ifSuccessful(onLate)));
  }

  /** While the host works on an earlier registration, this one waits: both could make an account. */
  private async _register(
    identity: Identity,
    method: string,
    args: unknown,
    onLate?: OnLate,
  ): Promise<HostMap | undefined> {
    const earlier = this._registrations.get(identity);
    if (earlier) {
      const outcome = await this._signIn(earlier, onLate);
      if (isSuccessful(outcome) || this._registrations.has(identity)) return outcome;
    }
    const reply = askMap(method, args);
    this._registrations.set(identity, reply);
    const end = () => this._registrations.get(identity) === reply && this._registrations.delete(identity);
    reply.then(end, end);
    return this._signIn(reply, onLate);
  }

  /** Makes a call whose reply is both a result and the updated user record. */
  private _readRecord(method: string, args: unknown): Promise<AccountRequestResult> {
    const { session } = this;
    return readReply(method, args, (reply) => {
      // The operation's own event changes the session once at most. After another change the record is outdated.
      if (this.session > session + 1) throw new AccountError('UserChangedError');
      const result = AccountRequestResult.fromJson(reply);
      this._parseUserInfo(reply);
      return result;
    });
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

  private _answerMap(method: string, args: unknown, onLate?: OnLate): Promise<HostMap | undefined> {
    return orFailure(this._limited(askMap(method, args), ifSuccessful(onLate)));
  }

  private async _answerSuccess(method: string, onLate?: OnLate): Promise<boolean> {
    return isSuccessful(await this._answerMap(method, null, onLate));
  }

  private async _answerBool(method: string): Promise<boolean> {
    try {
      return (await this._limited(replyOf('bool', channel.invoke(method)))) ?? false;
    } catch {
      return false;
    }
  }

  /** Android replies with a JSON string. Never rejects, and has no time limit. */
  private async _askForJson(method: string, args: unknown): Promise<HostMap | undefined> {
    try {
      const reply = channel.invoke(method, args);
      if (!device.isAndroid) return await replyOf('map', reply);
      const answer = parseExactJsonObject(await replyOf('text', reply));
      if (!answer) debugPrint(`The host answered ${method} with no JSON object`);
      return answer;
    } catch (error) {
      debugPrint(error);
      return undefined;
    }
  }
}

async function askMap(method: string, args: unknown = null): Promise<HostMap | undefined> {
  return replyOf('map', channel.invoke(method, args));
}

async function readReply<T>(method: string, args: unknown, read: (reply: HostMap) => T): Promise<T> {
  const reply = await askMap(method, args);
  if (!reply) throw new TypeError(`The host sent an empty reply to ${method}`);
  return read(reply);
}

/** Settles like `outcome`, or rejects after the time limit. `onLate` gets a result that comes after that. */
function limited<T>(outcome: Promise<T>, onLate?: OnLate<T>): Promise<T> {
  return withTimeLimit(outcome, REPLY_LIMIT_MS).catch((error) => {
    if (error instanceof TimeLimitError) outcome.then(onLate).catch(debugPrint);
    throw error;
  });
}

function orFailure(reply: Promise<HostMap | undefined>): Promise<HostMap | undefined> {
  return reply.catch((error) => {
    debugPrint(error);
    return { success: false };
  });
}

function isSuccessful(reply: HostMap | AccountRequestResult | undefined): boolean {
  return new Value({ ...reply }).at('success').boolValue;
}

/** After the sign-in of a new user, the login is still to come. */
function meansLogin(reply: HostMap | AccountRequestResult | undefined): boolean {
  return isSuccessful(reply) && !new Value({ ...reply }).at('profileKey').string;
}

function ifSuccessful<T extends HostMap | AccountRequestResult>(onLate: OnLate<T> | undefined) {
  return onLate && ((reply: T | undefined) => void (reply && isSuccessful(reply) && onLate(reply)));
}

function requireTexts(...texts: (string | undefined)[]): void {
  if (!texts.every((text) => typeof text === 'string' && text !== '')) throw AccountError.invalidParams;
}

function captchaOf(captcha: string | undefined): Captcha {
  return captcha ? { captcha } : {};
}
