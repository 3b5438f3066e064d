/** What the project-mode page does to the account and the device. */

import { RETRY_LATER_TIP } from '@/constants/tips';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, LogoutScene } from '@/packages/account';
import { debugPrint } from '@/platform';
import { kill } from '../exit_countdown';

/** Logs out, switches the host to a new device id or back to its own, and ends the app. */
export function onNewUserModeEnabled(enable: boolean): Promise<void> {
  return kill(async () => {
    await Account.instance.logout(LogoutScene.normal).catch(debugPrint);
    await ProjectModePlugin.switchNewUserMode(enable);
  });
}

export function unbindingWechat(): Promise<void> {
  const account = Account.instance;
  return unbind('微信', () => account.hasAppleID, account.wechatUnbinding);
}

export function unbindingApple(): Promise<void> {
  const account = Account.instance;
  return unbind('appleID', () => account.hasWechat, account.appleUnbinding);
}

/** Refuses to remove the account's last way of logging in. Never rejects. */
async function unbind(name: string, hasOtherBinding: () => boolean, request: () => Promise<boolean>): Promise<void> {
  const account = Account.instance;
  const outcome = ToastUtil.duringLoading(async () => {
    await account.fetchUserProfileAndInfo();
    if (!account.hasMobile && !hasOtherBinding()) return '请先绑定其他登录方式，再继续该解绑操作';
    const success = await request();
    await account.fetchUserProfileAndInfo();
    return `解绑${name}${success ? '成功' : '失败'}`;
  });
  try {
    ToastUtil.showShortToast(await outcome);
  } catch (error) {
    debugPrint(error);
    ToastUtil.showShortToast(RETRY_LATER_TIP);
  }
}

/** Resolves with a short number that depends only on the device id; testers type it into the QA relay's console. */
export async function pseudoDeviceId(): Promise<string> {
  const deviceId = String((await ProjectModePlugin.getBuildInfo())?.device_id ?? '');
  // FNV-1a
  let hash = 0x811c9dc5;
  for (const character of deviceId) hash = Math.imul(hash ^ character.codePointAt(0)!, 0x01000193);
  return String((hash >>> 0) % 999_999);
}
