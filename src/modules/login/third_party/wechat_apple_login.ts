/**
 * Sign-in with WeChat or Apple, from the login page of `context`. A known user with a phone number is done at once;
 * anybody else continues on the binding page. Neither flow rejects.
 */
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { AppStatus } from '@/modules/service/app_status';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { debugPrint, device } from '@/platform';
import type { BuildContext } from '@/toolkit';
import { refreshUser } from '../account_steps';
import { BindingPhoneType } from '../binding/binding_phone_type';
import { openBindingPhone } from '../binding/open_binding';
import { logEvent, logLoginResult, SHEET_PARAMS } from '../login_events';
import { LoginService, LoginType } from '../login_service';

const POSITION = 'standard_login_page';

export async function wechatLogin(context: BuildContext): Promise<void> {
  logEvent('click', { target_type: 'login', content: 'login_wechat', position: POSITION });
  logEvent('click', { target_type: 'button', position: 'standard_login', content: 'login_wechat' });
  const authorize = Account.instance.wechatLoginOnly;
  const reply = new Value(await (device.isIOS ? ToastUtil.duringLoading(authorize) : authorize()));
  if (!reply.at('success').boolValue) return;
  logEvent('authorize_success', { position: 'standard_login', content: 'wechat_authorize_success' });

  const profileKey = reply.at('profileKey').string;
  if (profileKey) return openBindingPhone(context, BindingPhoneType.wechatRegister, { profileKey });
  await ToastUtil.duringLoading(refreshUser);
  if (!Account.instance.hasMobile) return openBindingPhone(context, BindingPhoneType.wechatLogin);
  logLoginResult(SHEET_PARAMS, 'login_wechat');
  finishLogin(context, LoginType.wechat);
}

export async function appleLogin(context: BuildContext): Promise<void> {
  const account = Account.instance;
  logEvent('click', { target_type: 'login', content: 'login_apple', position: POSITION });
  if (!(await account.supportAppleLogin())) return;
  const reply = new Value(await ToastUtil.duringLoading(account.appleLoginOnly));
  if (!reply.at('success').boolValue) return logAppleError();
  logEvent('authorize_success', { position: 'standard_login', content: 'apple_authorize_success' });

  // Apple's reviewers must get in without a phone number.
  const isInReview = AppStatus.instance.getLocalAppStatus();
  const profileKey = reply.at('profileKey').string;
  if (profileKey) {
    if (!isInReview) return openBindingPhone(context, BindingPhoneType.appleRegister, { profileKey });
    if (!(await ToastUtil.duringLoading(account.appleLoginAndRegister))) return logAppleError();
  }
  await ToastUtil.duringLoading(refreshUser);
  if (!account.hasMobile && !isInReview) return openBindingPhone(context, BindingPhoneType.appleLogin);
  if (!profileKey) logLoginResult(SHEET_PARAMS, 'login_apple');
  finishLogin(context, LoginType.apple);
}

function logAppleError(): void {
  logEvent('show', { content: 'apple_account_error', position: POSITION });
}

function finishLogin(context: BuildContext, type: LoginType): void {
  context.route?.close();
  LoginService.saveLastLoginStatus(type).catch(debugPrint);
  ToastUtil.showShortToast('登录成功');
}
