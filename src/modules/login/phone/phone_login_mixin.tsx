/** The SMS-code and password login. The full page and the sheet page add their layout and their analytics. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import type { StateClass } from '@/infra/base/state_class';
import { RouterUtil } from '@/infra/router/router_util';
import { regular } from '@/infra/widget/text/text_styles';
import { keepLoadingToast, ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint } from '@/platform';
import { Center, Padding, Text, unfocus } from '@/toolkit';
import { PHONE_EMPTY_TIP, reasonOf, refreshUser, showAccountError } from '../account_steps';
import { LoginButton } from '../form/buttons';
import { LoginServiceMixin } from '../form/login_service_mixin';
import { PassInput, PhoneInput } from '../form/login_widgets';
import { type EventParams, logLoginResult } from '../login_events';
import { type AccountCallback, LoginCodeType, LoginService, LoginType } from '../login_service';
import { closeAfterLogin, closeLoginPages } from '../open_login_pages';
import { loadThirdLoginOptions, NO_THIRD_LOGIN } from '../third_party/third_login_options';

export function PhoneLoginMixin<B extends StateClass>(Base: B) {
  abstract class PhoneLoginState extends LoginServiceMixin(Base) {
    showAgreementHint = false;
    thirdLoginOptions = NO_THIRD_LOGIN;

    /** Leads the parameters of "login_result". */
    abstract readonly resultParams: EventParams;
    abstract onAgreementChanged(accepted: boolean): void;
    /** Called when the login button is tapped without the agreement. */
    abstract onAgreementMissing(): void;
    abstract onLoginStarted(): void;

    get bundle(): SmartBundle {
      return (this.widget as { bundle: SmartBundle }).bundle;
    }

    get enterFrom(): string {
      return this.bundle.getString('loginFrom');
    }

    override initState() {
      super.initState();
      closeAfterLogin(this);
      this.loginModel.isPassLogin = this.bundle.getString('loginType') === LoginType.password;
      this.loginModel.phoneController.text = this.bundle.getString('loginPhone');
      void loadThirdLoginOptions().then((options) => this.setState(() => (this.thirdLoginOptions = options)));
    }

    buildInputs(): ReactNode {
      return (
        <>
          <PhoneInput
            model={this.loginModel}
            onSendCode={this._whenIdle(() => this.sendSmsCode(LoginCodeType.quickLogin))}
            onCountryCode={this.setCountryCode}
          />
          <PassInput
            model={this.loginModel}
            onForgetPassword={this._whenIdle(() => void RouterUtil().navigator(this.context, '//find_password'))}
          />
        </>
      );
    }

    buildButtons(): ReactNode {
      const switchMode = () => this.setState(() => this.loginModel.switchMode());
      return (
        <>
          <LoginButton text="登录" onTap={this._whenIdle(() => this._submit())} />
          <Center>
            <VTGestureDetector behavior="opaque" onTap={this._whenIdle(switchMode)}>
              <Padding padding={{ left: 30, top: 16, right: 30, bottom: 30 }}>
                <Text style={regular(14, Palette.textSecondary)}>
                  {this.loginModel.isPassLogin ? '验证码登录' : '账号密码登录'}
                </Text>
              </Padding>
            </VTGestureDetector>
          </Center>
        </>
      );
    }

    readonly toggleAgreement = this._whenIdle(() => {
      this.setState(() => {
        this.loginModel.acceptContact = !this.loginModel.acceptContact;
        this.showAgreementHint = false;
      });
      this.onAgreementChanged(this.loginModel.acceptContact);
    });

    private _whenIdle(action: () => void): () => void {
      return () => {
        if (!this.loginModel.isSubmitting) action();
      };
    }

    private _submit(): void {
      const { phoneController, codeController, isPassLogin, acceptContact } = this.loginModel;
      if (!phoneController.text) ToastUtil.showShortToast(PHONE_EMPTY_TIP);
      else if (!codeController.text) ToastUtil.showShortToast(isPassLogin ? '请输入密码' : '请填写验证码');
      else if (!acceptContact) this.onAgreementMissing();
      else this._logIn();
    }

    private _logIn(): void {
      const model = this.loginModel;
      const { isPassLogin, countryCode, captcha } = model;
      const [phone, secret] = [model.phoneController.text, model.codeController.text];
      unfocus();
      const endLoading = keepLoadingToast();
      this.setState(() => (model.isSubmitting = true));

      const handleLoginResult: AccountCallback = (result, _captchaImageData, error) => {
        endLoading();
        this.setState(() => (model.isSubmitting = false));
        if (!result?.success) {
          showAccountError(error);
          logLoginResult(this.resultParams, 'standard_login', reasonOf(error));
          return;
        }
        void refreshUser();
        ToastUtil.showShortToast('登录成功');
        logLoginResult(this.resultParams, 'standard_login');
        closeLoginPages(true);
        const type = isPassLogin ? LoginType.password : LoginType.smsCode;
        LoginService.saveLastLoginStatus(type, phone, isPassLogin ? '' : countryCode).catch(debugPrint);
      };
      // The password form has no calling code, so its number goes as typed.
      if (isPassLogin) LoginService.loginWithPassword(phone, secret, captcha, handleLoginResult);
      else LoginService.loginWithSMSCode(this.phoneNumber, secret, captcha, handleLoginResult);
      this.onLoginStarted();
    }
  }
  return PhoneLoginState;
}
