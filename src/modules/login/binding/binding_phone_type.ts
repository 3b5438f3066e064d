/** Who opened the binding page, and why. */
export enum BindingPhoneType {
  /** A WeChat or Apple user without an account, who registers with the number. */
  wechatRegister = 'wechatRegister',
  appleRegister = 'appleRegister',
  /** A WeChat or Apple user who has just logged in to an account without a number. */
  wechatLogin = 'wechatLogin',
  appleLogin = 'appleLogin',
  /** A logged-in user, from the profile page. */
  bindingPhone = 'bindingPhone',
}

export interface BindingPhoneProps {
  type: BindingPhoneType;
  /** Identifies the WeChat or Apple user of a registration. */
  profileKey?: string;
  isMineProfile?: boolean;
}

export function isWechat(type: BindingPhoneType): boolean {
  return type === BindingPhoneType.wechatRegister || type === BindingPhoneType.wechatLogin;
}

export function isRegistration(type: BindingPhoneType): boolean {
  return type === BindingPhoneType.wechatRegister || type === BindingPhoneType.appleRegister;
}
