/** Mixin for pages that request SMS codes. It owns the form's model and handles captchas, errors and the countdown. */
import type { ReactNode } from 'react';
import type { StateClass } from '@/infra/base/state_class';
import { keepLoadingToast, ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { AccountRequestResult } from '@/packages/account';
import { debugPrint } from '@/platform';
import { showStandardDialog, unfocus } from '@/toolkit';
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
      if (captchaImageData) {
        this.loginModel.captcha = await this.handleCaptchaImage(captchaImageData);
        return;
      }
      if (!result?.success) return showAccountError(error);

      debugPrint('send sms code success');
      ToastUtil.showShortToast('验证码已发送');
      if (this.mounted) this.onCodeSent(phoneNumber);
    }

    /** Called once a code is on its way to the number. */
    onCodeSent(_phoneNumber: string): void {
      const { isSetPass, phoneFocusNode, codeFocusNode } = this.loginModel;
      this.startCountdown();
      (isSetPass ? phoneFocusNode : codeFocusNode).requestFocus();
    }

    handleCaptchaImage(captchaImageData: Uint8Array): Promise<string | undefined> {
      const dialog = <CaptchaImageDialog captchaImageData={captchaImageData} />;
      return showStandardDialog<string>(this.context, () => dialog, { barrierDismissible: false });
    }

    /** Hides the keyboard on a tap that no control takes. */
    withUnfocus(page: ReactNode): ReactNode {
      return (
        <VTGestureDetector behavior="opaque" excludeFromSemantics onTap={unfocus}>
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
