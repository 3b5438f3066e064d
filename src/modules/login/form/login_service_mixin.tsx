/** Mixin for pages that request SMS codes. It owns the form's model and handles captchas, errors and the countdown. */
import type { ReactNode } from 'react';
import type { StateClass } from '@/infra/base/state_class';
import { RouterUtil } from '@/infra/router/router_util';
import { keepLoadingToast, ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { AccountRequestResult } from '@/packages/account';
import { debugPrint } from '@/platform';
import { showStandardDialog } from '@/toolkit';
import { fullNumber, showAccountError } from '../account_steps';
import { type LoginCodeType, LoginService } from '../login_service';
import { CaptchaImageDialog } from './captcha_dialog';
import { LoginUIModel } from './login_ui_model';

export function LoginServiceMixin<B extends StateClass>(Base: B) {
  abstract class SmsCodeState extends Base {
    readonly loginModel = this.own(new LoginUIModel());

    /** The number that codes are sent to. */
    get phoneNumber(): string {
      return fullNumber(this.loginModel.countryCode, this.loginModel.phoneController.text);
    }

    sendSmsCode(codeType: LoginCodeType, { showLoading = false } = {}): void {
      const model = this.loginModel;
      const phone = this.phoneNumber;
      const endLoading = showLoading ? keepLoadingToast() : undefined;
      this.setState(() => (model.isSendingCode = true));
      LoginService.sendSMSCode(
        phone,
        model.captcha,
        (result, captchaImageData, error) => {
          endLoading?.();
          this.setState(() => (model.isSendingCode = false));
          void this.handleSendSmsCodeResult(phone, result, captchaImageData, error);
        },
        codeType,
      );
    }

    /** After a captcha nothing is resent: the user taps again, and that request carries the answer. */
    async handleSendSmsCodeResult(
      phoneNumber: string,
      result?: AccountRequestResult,
      captchaImageData?: Uint8Array,
      error?: unknown,
    ): Promise<void> {
      const model = this.loginModel;
      if (captchaImageData) {
        model.captcha = await this.handleCaptchaImage(captchaImageData);
        return;
      }
      if (!result?.success) return showAccountError(error);

      debugPrint('send sms code success');
      ToastUtil.showShortToast('验证码已发送');
      if (!this.mounted) return;
      if (model.showSendCode) {
        this.startCountdown();
        (model.isSetPass ? model.phoneFocusNode : model.codeFocusNode).requestFocus();
      } else if (this.context.route?.isCurrent) {
        const params = { phoneNumber, hasSend: true, codeType: 2 };
        void RouterUtil().navigator(this.context, '//reset_password', { params });
      }
    }

    handleCaptchaImage(captchaImageData: Uint8Array): Promise<string | undefined> {
      const dialog = <CaptchaImageDialog captchaImageData={captchaImageData} />;
      return showStandardDialog<string>(this.context, () => dialog, { barrierDismissible: false });
    }

    /** Hides the keyboard on a tap that no control takes. */
    withUnfocus(page: ReactNode): ReactNode {
      return (
        <VTGestureDetector behavior="opaque" excludeFromSemantics onTap={() => this.loginModel.unfocus()}>
          {page}
        </VTGestureDetector>
      );
    }

    startCountdown(): void {
      this.setState(() => this.loginModel.startCountdown(() => this.setState()));
    }

    readonly setCountryCode = (code: string) => this.setState(() => (this.loginModel.countryCode = code));
  }
  return SmsCodeState;
}
