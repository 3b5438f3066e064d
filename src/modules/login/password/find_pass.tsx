/** The first step of resetting a forgotten password: sends a code to the number, then opens the set-password page. */
import { BasePageState } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { medium } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Padding, SizedBox, Text, view } from '@/toolkit';
import { PHONE_EMPTY_TIP } from '../account_steps';
import { LoginButton } from '../form/buttons';
import { FormPage } from '../form/form_page';
import { LoginServiceMixin } from '../form/login_service_mixin';
import { PhoneInput } from '../form/login_widgets';
import { LoginCodeType } from '../login_service';
import { closeAfterLogin } from '../open_login_pages';

class FindPassState extends LoginServiceMixin(BasePageState) {
  override resizeToAvoidBottomInset = false;

  override initState() {
    super.initState();
    closeAfterLogin(this);
  }

  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    const isInSheet = this.context.navigator !== this.context.rootNavigator;
    return this.withUnfocus(
      <FormPage iconAt={isInSheet ? { left: 20, top: 20 } : undefined}>
        <Padding padding={{ left: 8, top: 8 }}>
          <Text style={medium(24)}>密码找回</Text>
        </Padding>
        <PhoneInput model={this.loginModel} topMargin={40} autofocus onCountryCode={this.setCountryCode} />
        <SizedBox height={48} />
        <LoginButton text="下一步" onTap={() => this._next()} />
      </FormPage>,
    );
  }

  override onCodeSent(phoneNumber: string): void {
    if (!this.context.route?.isCurrent) return;
    const params = { phoneNumber, hasSend: true, codeType: 2 };
    void RouterUtil().navigator(this.context, '//reset_password', { params });
  }

  private _next(): void {
    if (this.loginModel.isSendingCode) return;
    if (!this.loginModel.phoneController.text) return void ToastUtil.showShortToast(PHONE_EMPTY_TIP);
    this.sendSmsCode(LoginCodeType.findPass, { showLoading: true });
  }
}

export const FindPassPage = view(FindPassState);
