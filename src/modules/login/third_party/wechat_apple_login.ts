/**
 * Sign-in with WeChat or Apple, from the login page of `context`. A known user with a phone number is done at once;
 * anybody else continues on the binding page. Neither flow rejects.
 */
import { keepLoadingToast, ToastUtil } from '@/infra/widget/toast/toast_util';
import { AppStatus } from '@/modules/service/app_status';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { debugPrint, device, type HostMap, lifecycle } from '@/platform';
import type { BuildContext } from '@/toolkit';
import { refreshUser } from '../account_steps';
import { BindingPhoneType } from '../binding/binding_phone_type';
import { openBindingPhone } from '../binding/open_binding';
import { logEvent, logLoginResult, SHEET_PARAMS } from '../login_events';
import { LoginService, LoginType } from '../login_service';
import { closeLoginPages } from '../open_login_pages';

const POSITION = 'standard_login_page';

export async function wechatLogin(context: BuildContext): Promise<void> {
  logEvent('click', { target_type: 'login', content: 'login_wechat', position: POSITION });
  logEvent('click', { target_type: 'button', position: 'standard_login', content: 'login_wechat' });
  const ask = () => Account.instance.wechatLoginOnly((late) => void continueWithWechat(context, late));
  // It must not block the page: whoever turns back in WeChat may leave the host without an answer.
  const endLoading = device.isIOS ? keepLoadingToast({ isPatient: true }) : undefined;
  await continueWithWechat(context, await askOnce(ask).finally(endLoading));
}

async function continueWithWechat(context: BuildContext, answer: HostMap | undefined): Promise<void> {
  const reply = new Value(answer);
  if (!reply.at('success').boolValue) return;
  logEvent('authorize_success', { position: 'standard_login', content: 'wechat_authorize_success' });

  const profileKey = reply.at('profileKey').string;
  if (profileKey) return registerWithPhone(context, BindingPhoneType.wechatRegister, profileKey);
  await ToastUtil.duringLoading(refreshUser);
  if (!Account.instance.hasMobile && context.mounted) return openBindingPhone(context, BindingPhoneType.wechatLogin);
  logLoginResult(SHEET_PARAMS, 'login_wechat');
  finishLogin(LoginType.wechat);
}

export async function appleLogin(context: BuildContext): Promise<void> {
  const account = Account.instance;
  logEvent('click', { target_type: 'login', content: 'login_apple', position: POSITION });
  const ask = () => account.appleLoginOnly((late) => void continueWithApple(context, late));
  const answer = await askOnce(async () =>
    (await account.supportAppleLogin()) ? ToastUtil.duringLoading(ask) : undefined,
  );
  if (!answer) return;
  if (new Value(answer).at('success').boolValue) await continueWithApple(context, answer);
  else logAppleError();
}

async function continueWithApple(context: BuildContext, answer: HostMap): Promise<void> {
  const account = Account.instance;
  logEvent('authorize_success', { position: 'standard_login', content: 'apple_authorize_success' });

  // Apple's reviewers must get in without a phone number.
  const isInReview = AppStatus.instance.getLocalAppStatus();
  const profileKey = new Value(answer).at('profileKey').string;
  const finish = async () => {
    await ToastUtil.duringLoading(refreshUser);
    if (!account.hasMobile && !isInReview && context.mounted) {
      return openBindingPhone(context, BindingPhoneType.appleLogin);
    }
    if (!profileKey) logLoginResult(SHEET_PARAMS, 'login_apple');
    finishLogin(LoginType.apple);
  };
  if (!profileKey) return finish();
  if (!isInReview) return registerWithPhone(context, BindingPhoneType.appleRegister, profileKey);
  const register = () => account.appleLoginAndRegister(() => void finish());
  if (await ToastUtil.duringLoading(register)) await finish();
  else logAppleError();
}

/** Opens nothing if the host was slow and the user has gone on to another page. */
async function registerWithPhone(context: BuildContext, type: BindingPhoneType, profileKey: string): Promise<void> {
  if (context.route?.isCurrent) await openBindingPhone(context, type, { profileKey });
}

let isAsking = false;

/** Ignores a second tap until the host has answered, or the user comes back from WeChat without an answer. */
async function askOnce(ask: () => Promise<HostMap | undefined>): Promise<HostMap | undefined> {
  if (isAsking) return undefined;
  isAsking = true;
  const release = () => void (isAsking = false);
  const subscription = lifecycle.listen((state) => state === 'resumed' && release());
  try {
    return await ask();
  } finally {
    release();
    subscription.cancel();
  }
}

function logAppleError(): void {
  logEvent('show', { content: 'apple_account_error', position: POSITION });
}

function finishLogin(type: LoginType): void {
  closeLoginPages();
  LoginService.saveLastLoginStatus(type).catch(debugPrint);
  ToastUtil.showShortToast('登录成功');
}
