/** Binds the learner's WeChat account to the account that is logged in. */

import { RETRY_LATER_TIP } from '@/constants/tips';
import { navigatorKey } from '@/global';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { VTDialog } from '@/infra/widget/dialog/vt_dialog';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { logOut, refreshUser } from '@/modules/login/account_steps';
import { Account, Learner } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { debugPrint } from '@/platform';
import { showStandardDialog } from '@/toolkit';

/** Error code: the WeChat or Apple identity already belongs to another account. */
export const IDENTITY_TAKEN = 1030;

enum Outcome {
  bound,
  boundBefore,
  taken,
  refused,
}

export const Binding = {
  /** @param options.isMineProfile true when called from the profile page */
  bindWechat: waitingTap(({ isMineProfile = false } = {}) => bindWechat(isMineProfile)),
};

async function bindWechat(isMineProfile: boolean): Promise<void> {
  const account = Account.instance;
  if (account.hasWechat) return;
  const learner = new Learner();
  const isLate = navigatorKey.currentState?.watchPages();
  if (!(await account.isWXAppInstalled().catch(() => false))) {
    ToastUtil.showShortToast('未安装微信，无法绑定');
    return;
  }
  const outcome = await bind(learner, isMineProfile).catch((error) => {
    debugPrint(error);
    return Outcome.refused;
  });
  if (outcome === Outcome.bound) ToastUtil.showShortToast('绑定成功');
  if (outcome === Outcome.refused) ToastUtil.showShortToast(RETRY_LATER_TIP);
  if (outcome === Outcome.taken && !isLate?.()) await showConflict();
}

async function bind(learner: Learner, isMineProfile: boolean): Promise<Outcome> {
  const account = Account.instance;
  await refreshUser();
  if (!learner.isCurrent) return Outcome.refused;
  if (account.hasWechat) return Outcome.boundBefore;
  const logSuccess = () => {
    if (!isMineProfile) return;
    void TallyoUtil.onEventV3('authorize_success', { position: 'person_info', content: 'wechat_authorize_success' });
  };
  const finish = async () => {
    logSuccess();
    await refreshUser();
    return Outcome.bound;
  };
  const finishLate = () => void finish().then(() => ToastUtil.showShortToast('绑定成功'));
  const answer = new Value(await account.wechatBinding(finishLate));
  if (answer.at('success').boolValue) return finish();
  if (answer.at('errorCode').intValue !== IDENTITY_TAKEN) return Outcome.refused;
  logSuccess();
  return Outcome.taken;
}

async function showConflict(): Promise<void> {
  const context = navigatorKey.currentState?.overlayContext;
  if (!context) return;
  const opener = context.navigator?.routes.at(-1);
  const logInWithWechat = async () => {
    const isLoggedOut = await ToastUtil.duringLoading(() => logOut().finally(refreshUser));
    if (!isLoggedOut) return void ToastUtil.showShortToast(RETRY_LATER_TIP);
    if (!opener?.isFirst) opener?.close();
    await RouterUtil().navigator(context, '//sms_pass_login');
  };
  const dialog = (
    <VTDialog
      title="该微信已被注册，请换个微信绑定或使用该微信登录。如需冲突处理，在微信登录后绑定当前手机号"
      positive="换个微信号绑定"
      negative="登录微信账号"
      negativeCallBack={() => void logInWithWechat()}
    />
  );
  await showStandardDialog(context, () => dialog, { barrierDismissible: false });
}
