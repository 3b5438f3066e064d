import { Account } from '@/packages/account';
import type { BuildContext } from '@/toolkit';
import { LoginService } from '../login_service';

/** Which of WeChat and Apple this device offers. */
export interface ThirdLoginOptions {
  wxAppInstalled: boolean;
  appleLoginSupported: boolean;
  wechatLastLogin: boolean;
}

export interface ThirdLoginProps {
  options: ThirdLoginOptions;
  /** Receives the tapped button's flow. The page runs it if the agreement is accepted. */
  onTap(logIn: (context: BuildContext) => Promise<void>): void;
}

export const NO_THIRD_LOGIN: ThirdLoginOptions = {
  wxAppInstalled: false,
  appleLoginSupported: false,
  wechatLastLogin: false,
};

/** Never rejects. */
export async function loadThirdLoginOptions(): Promise<ThirdLoginOptions> {
  return {
    wxAppInstalled: await Account.instance.isWXAppInstalled(),
    appleLoginSupported: await Account.instance.supportAppleLogin(),
    wechatLastLogin: await LoginService.isWechatLastLogin().catch(() => false),
  };
}
