/**
 * Sets a new password with an SMS code. Route parameters: "phoneNumber" (empty for the logged-in user), "hasSend" if
 * the code is already on its way, and "codeType" 1 to change the password rather than reset it.
 */
import { BasePageState } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { FROM_OUTSIDE } from '@/infra/router/router_util';
import { medium } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { Padding, SizedBox, Text, view } from '@/toolkit';
import { showAccountError } from '../account_steps';
import { LoginButton } from '../form/buttons';
import { FormPage } from '../form/form_page';
import { LoginServiceMixin } from '../form/login_service_mixin';
import { PassInput, PhoneInput } from '../form/login_widgets';
import { LoginCodeType } from '../login_service';
import { closeAfterLogin } from '../open_login_pages';

const SEND_DELAY_MS = 10;
const CLOSE_DELAY_MS = 2000;
const MIN_PASSWORD_LENGTH = 6;

class SetPassState extends LoginServiceMixin(BasePageState<{ bundle: SmartBundle }>) {
  override get phoneNumber(): string {
    return this.widget.bundle.getString('phoneNumber');
  }

  private get _codeType(): LoginCodeType {
    return this.widget.bundle.getInt('codeType') === 1 ? LoginCodeType.changePass : LoginCodeType.findPass;
  }

  override initState() {
    super.initState();
    if (this._codeType === LoginCodeType.findPass) closeAfterLogin(this);
    this.loginModel.isSetPass = true;
    // Only the learner's tap may send a message to the number in somebody's link.
    if (this.widget.bundle.get(FROM_OUTSIDE) !== null) return;
    if (this.widget.bundle.getBoolean('hasSend')) this.startCountdown();
    else this.after(SEND_DELAY_MS, () => this.sendSmsCode(LoginCodeType.changePass, { showLoading: true }));
  }

  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    return this.withUnfocus(
      <FormPage scrollable>
        <Padding padding={{ left: 8, top: 8, bottom: 36 }}>
          <Text style={medium(24)}>设置新密码</Text>
        </Padding>
        <PhoneInput model={this.loginModel} autofocus onSendCode={() => this._resend()} />
        <PassInput model={this.loginModel} hint="请输入密码（6-20位英文或数字）" />
        <SizedBox height={32} />
        <LoginButton text="提交" onTap={() => this._submit()} />
      </FormPage>,
    );
  }

  private _resend(): void {
    if (!this.loginModel.isSubmitting) this.sendSmsCode(this._codeType);
  }

  private _submit(): void {
    const { isSubmitting, phoneController, codeController } = this.loginModel;
    const [smsCode, password] = [phoneController.text, codeController.text];
    if (isSubmitting) return;
    if (!smsCode) ToastUtil.showShortToast('请填写验证码');
    else if (password.length < MIN_PASSWORD_LENGTH) ToastUtil.showShortToast('密码格式错误');
    else void this._changePassword(smsCode, password);
  }

  private async _changePassword(smsCode: string, password: string): Promise<void> {
    const change = {
      phoneNum: this.phoneNumber,
      smsCode,
      password,
      isReset: this._codeType === LoginCodeType.findPass,
    };
    const finish = () => {
      ToastUtil.showShortToast('设置成功');
      this.after(CLOSE_DELAY_MS, () => leavePage(this.context));
    };
    this.loginModel.isSubmitting = true;
    try {
      if (await ToastUtil.duringLoading(() => Account.instance.changePassword(change, finish))) finish();
      else showAccountError();
    } catch (error) {
      showAccountError(error);
    } finally {
      this.loginModel.isSubmitting = false;
    }
  }
}

export const SetPassPage = view(SetPassState);
