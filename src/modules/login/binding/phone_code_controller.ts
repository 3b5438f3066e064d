import { RETRY_LATER_TIP } from '@/constants/tips';
import { countDown } from '@/infra/util/timing/count_down';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountError, AccountSMSCodeType, Learner, type OnLate } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import type { HostMap } from '@/platform';
import { FocusNode, type State, TextEditingController } from '@/toolkit';
import { fullNumber, PHONE_EMPTY_TIP, reasonOf, refreshUser } from '../account_steps';
import { handleAccountConflict } from '../cancel/account_conflict';
import { chooseCountryCode } from '../form/country_code_page';
import { logEvent } from '../login_events';

const COUNTDOWN_SECONDS = 60;
const CONFLICT_REQUEST_DELAY_MS = 100;

/** The number belongs to another account, and a code of the conflict type may be requested for it. */
const PHONE_CONFLICT = 1057;
/** The other error codes for a number that belongs to another account. */
export const PHONE_REGISTERED = [1001, 1035, 1041];
export const WRONG_SMS_CODE = [1201, 1202, 1203];
const WRONG_PHONE = [1002, 1003];
const NEEDS_SMS_LOGIN = 1039;

export const WRONG_SMS_CODE_TIP = '请重新输入验证码';

const isPhoneTaken = (errorCode: number) => errorCode === PHONE_CONFLICT || PHONE_REGISTERED.includes(errorCode);

/** What the user has entered, as the account SDK takes it. */
export interface PhoneCode {
  phone: string;
  smsCode: string;
}

/**
 * What binding and changing a phone number share: the two inputs, the code request with its countdown, the account
 * SDK's error codes and the hand-over to the conflict flow. Its resources live as long as `page`.
 */
export abstract class PhoneCodeController<P extends object = object> {
  readonly phoneController = new TextEditingController();
  readonly smsCodeController = new TextEditingController();
  readonly phoneFocusNode = new FocusNode();
  readonly smsCodeFocusNode = new FocusNode();
  /** Without the plus sign. */
  countryCode = '86';
  smsSendState: 'idle' | 'sending' | 'countingDown' = 'idle';
  secondsLeft = COUNTDOWN_SECONDS;
  /** False once the number is known to be taken: a commit then goes straight to the conflict flow. */
  private _bindFirst = true;

  constructor(protected readonly page: State<P>) {
    for (const part of [this.phoneController, this.smsCodeController, this.phoneFocusNode, this.smsCodeFocusNode]) {
      page.own(part);
    }
  }

  /** The code type of an ordinary request. */
  protected abstract get codeType(): AccountSMSCodeType;

  /** Sends the checked inputs to the account SDK. */
  protected abstract submit(input: PhoneCode): Promise<void>;

  /** A conflict needs two accounts, so there is none while the user is still registering. */
  protected get canConflict(): boolean {
    return true;
  }

  /** Hides the keyboard. */
  endEditing(): void {
    this.phoneFocusNode.unfocus();
    this.smsCodeFocusNode.unfocus();
  }

  async selectCountryCode(): Promise<void> {
    const code = await chooseCountryCode(this.page.context);
    if (code !== undefined) this.page.setState(() => (this.countryCode = code));
  }

  async sendSmsCode({ isBindConflict = false } = {}): Promise<void> {
    this.endEditing();
    if (this.smsSendState !== 'idle') return;
    if (!this.phoneController.text) return void ToastUtil.showShortToast(PHONE_EMPTY_TIP);
    this._setSendState('sending');
    if (!isBindConflict) this._bindFirst = true;
    const codeType = isBindConflict && this.canConflict ? AccountSMSCodeType.PhoneBindConflict : this.codeType;
    const succeed = () => {
      if (!isBindConflict) ToastUtil.showShortToast('已发送验证码');
      this._startCountdown();
    };
    const succeedLate = () => this.smsSendState === 'idle' && succeed();
    try {
      const request = { phone: this._fullNumber, codeType, bind: false };
      const { success } = await Account.instance.sendSMSCode(request, succeedLate);
      if (success) return succeed();
      if (!isBindConflict) ToastUtil.showShortToast(RETRY_LATER_TIP);
      this._endSending();
    } catch (error) {
      this._endSending();
      this._onSendError(error, isBindConflict);
    }
  }

  async commit(): Promise<void> {
    this.endEditing();
    if (!this.phoneController.text) return askFor(this.phoneFocusNode, PHONE_EMPTY_TIP);
    if (!this.smsCodeController.text) return askFor(this.smsCodeFocusNode, '请输入验证码');
    if (!this._bindFirst) return this._resolveConflict();
    await this.submit({ phone: this._fullNumber, smsCode: this.smsCodeController.text });
  }

  /**
   * Makes a binding call under the loading toast. On success, even a late one, it refreshes the user and runs
   * `onBound`. A failure is logged as `action`, and then `onError` gets its code.
   */
  protected async bind(
    action: string,
    call: (onLate: OnLate) => Promise<HostMap | undefined>,
    onBound: () => void,
    onError: (errorCode: number) => void,
  ): Promise<void> {
    const finishLate = async () => {
      const learner = new Learner();
      await refreshUser();
      // Nothing blocks the page meanwhile, so the user may have given up the login.
      if (learner.isCurrent) onBound();
    };
    const errorCode = await ToastUtil.duringLoading(async () => {
      const reply = new Value(await call(() => void finishLate()));
      if (!reply.at('success').boolValue) return reply.at('errorCode').intValue;
      await refreshUser();
      return undefined;
    });
    if (errorCode === undefined) return onBound();
    logEvent('account', { action, err_code: errorCode });
    onError(errorCode);
  }

  protected handleError(errorCode: number, { isCommit = false, msg = '' } = {}): void {
    if (isPhoneTaken(errorCode)) this.onPhoneTaken(isCommit);
    else ToastUtil.showShortToast(errorTip(errorCode) ?? (msg || RETRY_LATER_TIP));
  }

  protected onPhoneTaken(isCommit: boolean): void {
    if (isCommit) void this._resolveConflict();
    else ToastUtil.showShortToast('手机号已注册，请更换手机号');
  }

  private _resolveConflict(): Promise<void> {
    return handleAccountConflict({
      context: this.page.context,
      countryCode: this.countryCode,
      phone: this.phoneController.text,
      smsCode: this.smsCodeController.text,
      didPush: () =>
        this.page.setState(() => {
          this.phoneController.clear();
          this.smsCodeController.clear();
        }),
    });
  }

  private get _fullNumber(): string {
    return fullNumber(this.countryCode, this.phoneController.text);
  }

  private _onSendError(error: unknown, isBindConflict: boolean): void {
    const errorCode = error instanceof AccountError ? new Value(error.code).intValue : 0;
    logEvent('account', { action: 'sendSmsCode', err_code: errorCode });
    if (!isBindConflict && this.canConflict && isPhoneTaken(errorCode)) this._bindFirst = false;
    if (errorCode === PHONE_CONFLICT && !isBindConflict) {
      this.page.after(CONFLICT_REQUEST_DELAY_MS, () => void this.sendSmsCode({ isBindConflict: true }));
    } else {
      this.handleError(errorCode, { msg: reasonOf(error) });
    }
  }

  private _startCountdown(): void {
    if (!this.page.mounted) return;
    this.smsCodeFocusNode.requestFocus();
    this.secondsLeft = COUNTDOWN_SECONDS;
    this._setSendState('countingDown');
    countDown(this.page, COUNTDOWN_SECONDS, (left) => {
      this.secondsLeft = left;
      this._setSendState(left > 0 ? 'countingDown' : 'idle');
    });
  }

  private _endSending(): void {
    this.phoneFocusNode.unfocus();
    this._setSendState('idle');
  }

  private _setSendState(state: typeof this.smsSendState): void {
    this.page.setState(() => (this.smsSendState = state));
  }
}

function askFor(input: FocusNode, tip: string): void {
  input.requestFocus();
  ToastUtil.showShortToast(tip);
}

function errorTip(errorCode: number): string | undefined {
  if (WRONG_SMS_CODE.includes(errorCode)) return WRONG_SMS_CODE_TIP;
  if (WRONG_PHONE.includes(errorCode)) return '手机号错误，请重新输入';
  if (errorCode === NEEDS_SMS_LOGIN) return '为保证帐号安全，手机验证码登录后才能换绑手机号，请退出后使用手机号登录';
  return undefined;
}

export function logPhoneBound(position: 'standard_login' | 'person_info'): void {
  logEvent('phone_bind_success', { position, content: 'phone_bind_success' });
}
