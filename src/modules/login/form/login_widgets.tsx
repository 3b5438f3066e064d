/** The two input rows of the login and password forms. They read a `LoginUIModel` and report taps to the page. */
import { Palette } from '@/constants/palette';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { useBuildContext } from '@/toolkit';
import { PHONE_EMPTY_TIP } from '../account_steps';
import { chooseCountryCode } from './country_code_page';
import { AreaCode, InputRow, RowAction, RowField } from './input_row';
import type { LoginUIModel } from './login_ui_model';

const SET_PASS_LIMITS = { maxLength: 20, allow: /^\w$/ };

interface PhoneInputProps {
  model: LoginUIModel;
  topMargin?: number;
  autofocus?: boolean;
  /** Without it, the row has no button for a code. */
  onSendCode?(): void;
  /** Receives the chosen code without its plus sign. */
  onCountryCode?(code: string): void;
}

export function PhoneInput({ model, topMargin = 0, autofocus, onSendCode, onCountryCode }: PhoneInputProps) {
  const context = useBuildContext();
  const { isPassLogin, isSetPass } = model;
  const chooseCode = async () => {
    const code = await chooseCountryCode(context);
    if (code !== undefined) onCountryCode?.(code);
  };
  const sendCode = () => {
    if (model.isSendingCode || model.isCountingDown) return;
    if (!isSetPass && !model.phoneController.text) ToastUtil.showShortToast(PHONE_EMPTY_TIP);
    else onSendCode?.();
  };
  return (
    <InputRow margin={{ top: topMargin }}>
      {!isPassLogin && !isSetPass && <AreaCode code={model.countryCode} onTap={chooseCode} />}
      <RowField
        controller={model.phoneController}
        focusNode={model.phoneFocusNode}
        autofocus={autofocus}
        hint={isSetPass ? '请输入验证码' : '请输入手机号'}
        {...(isSetPass && SET_PASS_LIMITS)}
      />
      {!isPassLogin && onSendCode && (
        <RowAction text={sendCodeText(model)} color={model.countdown ? 0xffbdc2c7 : Palette.green} onTap={sendCode} />
      )}
    </InputRow>
  );
}

function sendCodeText({ isSendingCode, countdown }: LoginUIModel): string {
  if (isSendingCode) return '正在获取中';
  return countdown ? `${countdown}秒后重新获取` : '获取验证码';
}

export function PassInput(props: { model: LoginUIModel; hint?: string; onForgetPassword?(): void }) {
  const { model, hint, onForgetPassword } = props;
  const { isPassLogin, isSetPass } = model;
  const isPassword = isPassLogin || isSetPass;
  return (
    <InputRow margin={{ top: 20, bottom: 8 }}>
      <RowField
        controller={model.codeController}
        focusNode={model.codeFocusNode}
        hint={hint ?? (isPassLogin ? '请输入密码' : '请输入验证码')}
        keyboardType={isPassword ? 'visiblePassword' : 'phone'}
        obscureText={isPassword}
        {...(isSetPass && SET_PASS_LIMITS)}
      />
      {isPassLogin && <RowAction text="找回密码" onTap={() => onForgetPassword?.()} />}
    </InputRow>
  );
}
