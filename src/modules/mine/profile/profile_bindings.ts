/** The profile's ways to log in: phone number, WeChat and Apple. Each function resolves when its flow has ended. */

import { RETRY_LATER_TIP } from '@/constants/tips';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { confirm } from '@/infra/widget/dialog/confirm';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { refreshUser } from '@/modules/login/account_steps';
import { BindingPhoneType, openBindingPhone, openRebindingPhone } from '@/modules/login/phone_binding';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import type { BuildContext } from '@/toolkit';
import { Binding, IDENTITY_TAKEN } from '../binding';

export function changeMobile(context: BuildContext): Promise<void> {
  return Account.instance.hasMobile ? openRebindingPhone(context) : bindMobile(context);
}

export async function changeWechatID(context: BuildContext): Promise<void> {
  const account = Account.instance;
  if (!account.hasWechat) return Binding.bindWechat({ isMineProfile: true });
  if (account.hasMobile) {
    const question = {
      title: '解绑确认',
      content: '解绑后当前账号无法再用微信登录',
      negative: '取消',
      positive: '解除绑定',
    };
    if (await confirm(context, question)) await unbind(account.wechatUnbinding, '解绑失败');
  } else {
    const offer = {
      title: '解绑失败',
      content: '绑定手机号后，才可解绑微信',
      negative: '取消',
      positive: '绑定手机号',
    };
    if (await confirm(context, offer)) await bindMobile(context);
  }
}

export async function changeAppleID(context: BuildContext): Promise<void> {
  const account = Account.instance;
  if (!account.hasAppleID) {
    ToastUtil.showShortToast(await ToastUtil.duringLoading(bindApple));
  } else if (!account.hasMobile && !account.hasWechat) {
    ToastUtil.showShortToast('请先绑定其他登录方式，再继续该解绑操作');
  } else if (await confirm(context, { title: '是否确认解绑？', negative: '取消', positive: '确认' })) {
    await unbind(account.appleUnbinding, RETRY_LATER_TIP);
  }
}

function bindMobile(context: BuildContext): Promise<void> {
  return openBindingPhone(context, BindingPhoneType.bindingPhone, { isMineProfile: true });
}

/** Resolves with the message for the learner. */
async function bindApple(): Promise<string> {
  const finish = async () => {
    void TallyoUtil.onEventV3('authorize_success', { position: 'person_info', content: 'apple_authorize_success' });
    await refreshUser();
    return '绑定成功';
  };
  const finishLate = () => void finish().then((message) => ToastUtil.showShortToast(message));
  const reply = new Value(await Account.instance.appleBinding(finishLate));
  if (reply.at('success').boolValue) return finish();
  return reply.at('errorCode').intValue === IDENTITY_TAKEN ? 'apple id已被注册，请更换id' : RETRY_LATER_TIP;
}

async function unbind(request: (onLate: () => void) => Promise<boolean>, failureText: string): Promise<void> {
  const finish = () => ToastUtil.showShortToast('解绑成功');
  const finishLate = () => void refreshUser().then(finish);
  if (await ToastUtil.duringLoading(() => request(finishLate).finally(refreshUser))) finish();
  else ToastUtil.showShortToast(failureText);
}
