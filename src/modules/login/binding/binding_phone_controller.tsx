import { RETRY_LATER_TIP } from '@/constants/tips';
import { VTDialog, type VTDialogProps } from '@/infra/widget/dialog/vt_dialog';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountSMSCodeType, type OnLate } from '@/packages/account';
import { debugPrint } from '@/platform';
import { showStandardDialog } from '@/toolkit';
import { logOut, refreshUser } from '../account_steps';
import { logEvent, logLoginResult } from '../login_events';
import { LoginService, LoginType } from '../login_service';
import { closeLoginPages } from '../open_login_pages';
import { type BindingPhoneProps, BindingPhoneType, isRegistration, isWechat } from './binding_phone_type';
import {
  logPhoneBound,
  PHONE_REGISTERED,
  type PhoneCode,
  PhoneCodeController,
  WRONG_SMS_CODE,
  WRONG_SMS_CODE_TIP,
} from './phone_code_controller';

const REGISTER_DELAY_MS = 100;

/**
 * The logic of the binding page. After a WeChat or Apple sign-in it also finishes that login. WeChat users may skip
 * the binding; Apple users can only bind a number or give up the login.
 */
export class BindingPhoneController extends PhoneCodeController<BindingPhoneProps> {
  /** The host has refused to register the user without a number. */
  private _cannotSkip = false;

  private get _type(): BindingPhoneType {
    return this.page.widget.type;
  }

  protected get codeType(): AccountSMSCodeType {
    return isRegistration(this._type) ? AccountSMSCodeType.QuickLogin : AccountSMSCodeType.BindPhone;
  }

  protected override get canConflict(): boolean {
    return !isRegistration(this._type);
  }

  /** Handles the back and close icons, and "跳过". */
  leave(): void {
    if (this._type === BindingPhoneType.bindingPhone || this._cannotSkip) {
      this._close();
    } else if (isWechat(this._type)) {
      this._showDialog({
        title: '绑定手机号更加安全，还能使用手机号快捷登录，是否绑定手机号',
        positive: '继续绑定',
        negative: '以后再说',
        negativeCallBack: () => this._skipBinding(),
      });
    } else {
      this._showDialog({
        title: '根据法律要求，apple登录必须绑定实名注册手机号，是否更换登录方式',
        negative: '继续绑定',
        positive: '更换方式',
        positiveCallBack: () => void this._giveUpLogin(),
      });
    }
  }

  protected submit(input: PhoneCode): Promise<void> {
    return this._type === BindingPhoneType.bindingPhone ? this._bindFromProfile(input) : this._bindAndLogIn(input);
  }

  protected override onPhoneTaken(isCommit: boolean): void {
    if (!isWechat(this._type)) {
      super.onPhoneTaken(isCommit);
      return;
    }
    this._showDialog({
      title: '手机号已注册，请更换手机号进行绑定',
      positive: '更换手机号',
      negative: '跳过绑定',
      negativeCallBack: () => this._skipBinding(),
    });
  }

  private _bindFromProfile(input: PhoneCode): Promise<void> {
    const finish = () => {
      if (this.page.widget.isMineProfile) logPhoneBound('person_info');
      this._close();
      ToastUtil.showShortToast('绑定成功');
    };
    return this.bind(
      'bindPhone',
      (onLate) => Account.instance.phoneBinding(input, onLate),
      finish,
      (errorCode) => this.handleError(errorCode, { isCommit: true }),
    );
  }

  private _bindAndLogIn(input: PhoneCode): Promise<void> {
    const type = this._type;
    const [digits, countryCode] = [this.phoneController.text, this.countryCode];
    if (isWechat(type)) logClick('bind_phone');
    const finish = () => {
      logPhoneBound('standard_login');
      this._finishLogin('绑定成功', digits, countryCode);
    };
    return this.bind(
      isRegistration(type) ? type : 'bindPhone',
      (onLate) => this._sendNumber(input, onLate),
      finish,
      (errorCode) => {
        this._logResult(`err_code_${errorCode}`);
        if (!isRegistration(type)) this.handleError(errorCode);
        else if (PHONE_REGISTERED.includes(errorCode)) this.onPhoneTaken(false);
        else ToastUtil.showShortToast(WRONG_SMS_CODE.includes(errorCode) ? WRONG_SMS_CODE_TIP : RETRY_LATER_TIP);
      },
    );
  }

  private _sendNumber(input: PhoneCode, onLate: OnLate) {
    const account = Account.instance;
    const { type, profileKey = '' } = this.page.widget;
    if (type === BindingPhoneType.wechatRegister) return account.wechatLoginWithPhone(input, profileKey, onLate);
    if (type === BindingPhoneType.appleRegister) return account.appleLoginWithPhone(input, profileKey, onLate);
    return account.phoneBinding(input, onLate);
  }

  private _skipBinding(): void {
    logClick('bind_phone_later');
    if (isRegistration(this._type)) this.page.after(REGISTER_DELAY_MS, () => void this._exitAndRegister());
    else void this._exitAndLogin();
  }

  private async _exitAndRegister(): Promise<void> {
    const finish = async () => {
      await ToastUtil.duringLoading(refreshUser);
      this._finishLogin('登录成功');
    };
    const register = () => Account.instance.wechatLoginAndRegister(() => void finish());
    if (await ToastUtil.duringLoading(register)) return finish();
    this._cannotSkip = true;
    ToastUtil.showShortToast(RETRY_LATER_TIP);
  }

  private async _exitAndLogin(): Promise<void> {
    await ToastUtil.duringLoading(refreshUser);
    this._finishLogin('登录成功');
  }

  private async _giveUpLogin(): Promise<void> {
    const isLoggedOut = await ToastUtil.duringLoading(logOut);
    // During a registration nobody has been logged in yet who would have to leave.
    if (isLoggedOut || isRegistration(this._type)) this._close();
    else ToastUtil.showShortToast(RETRY_LATER_TIP);
  }

  private _close(): void {
    this.page.context.route?.close();
  }

  private _finishLogin(message: string, digits?: string, countryCode?: string): void {
    // After a registration, the host may send the login a moment later.
    if (!Account.instance.isLogin && !isRegistration(this._type)) {
      // The session has expired while the page was open.
      this._close();
      ToastUtil.showShortToast(RETRY_LATER_TIP);
      return;
    }
    this._logResult();
    const loginType = isWechat(this._type) ? LoginType.wechat : LoginType.apple;
    LoginService.saveLastLoginStatus(loginType, digits, countryCode).catch(debugPrint);
    closeLoginPages();
    ToastUtil.showShortToast(message);
  }

  private _logResult(failureReason?: string): void {
    logLoginResult({ page_name: 'login_page' }, isWechat(this._type) ? 'login_wechat' : 'login_apple', failureReason);
  }

  private _showDialog(props: VTDialogProps): void {
    this.endEditing();
    void showStandardDialog(this.page.context, () => <VTDialog {...props} />, { barrierDismissible: false });
  }
}

function logClick(content: string): void {
  logEvent('click', { target_type: 'button', position: 'standard_login', content });
}
