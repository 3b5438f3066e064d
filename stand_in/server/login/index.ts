/** The login experiment, and the server's half of resolving a conflict between two accounts. */
import { parseExactJsonObject } from '@/packages/vt_value';
import {
  ConflictAccountInfo,
  RespOfGetABSettings,
  RespOfGetAccountMergeInfo,
  RespOfStartAccountCancelTran,
} from '@/protocol/common';
import { SAMPLE_ACCOUNTS } from '../../sample_accounts';
import { profile } from '../account';
import { pageRoute, pictureUrl } from '../addresses';
import type { OrderHandlers } from '../control';
import { studiedInAll } from '../course/study_time';
import { campGroupSettings } from '../onboarding';
import type { Answers } from '../operations';
import { inDays } from '../time';
import type { User } from '../world';

/** These hold for every user of the device. */
export interface LoginOrder {
  /** Puts the login into the bottom sheet. The app asks once per launch. */
  sheet?: boolean;
  /**
   * Gives every account summarised under this setting the unfinished refund as its reason, in
   * place of a sample account's own.
   */
  forbidsCancelling?: boolean;
}

declare module '../control' {
  interface AreaOrders {
    login: LoginOrder;
  }
}

/**
 * Must return a fresh object, because orders are merged into it in place.
 */
const newSettings = (): LoginOrder => ({});
/**
 * Kept on the guest, not on the user, so that an order outlasts a change of account.
 */
const settings = (user: User) => user.guest.part(newSettings);

/** The conflict that the user was last shown. Only that one can be resolved. */
const newConflict = (): { other?: User } => ({});

/**
 * Describes either side of the conflict. `daysSinceLogin` counts backwards from now, so 12 becomes
 * `inDays(-12)`.
 */
function summary(user: User, daysSinceLogin: number): ConflictAccountInfo {
  const { nickName, avatarUrl, phone, userLevel, userMilestone, vipInfo } = profile(user);
  // Matched by phone number. An account that is not a sample gets no coupons, the trial membership
  // as its only order, and no reason of its own against cancelling.
  const sample = SAMPLE_ACCOUNTS.find(({ mobile }) => mobile === phone);
  const reason = settings(user).forbidsCancelling
    ? '该账号有未完成的退款，暂时无法注销'
    : sample?.forbiddenCancelReason;
  // `canCancel` and the reason come from the same value, so they cannot disagree. Study time that
  // rounds to 0 falls back to 5400 seconds (90 minutes) for a sample account.
  return ConflictAccountInfo.from({
    avatarUri: avatarUrl || pictureUrl(`avatar-${nickName}`),
    nickName,
    bindingMobile: phone,
    isVip: vipInfo.isVip,
    level: userLevel,
    milestone: userMilestone,
    lastLoginTimeSecUtc: inDays(-daysSinceLogin),
    totalStudyTimeSec: Math.round(studiedInAll(user)) || (sample ? 5400 : 0),
    remainingCouponCount: sample ? 2 : 0,
    historyOrders: sample ? ['7天训练营', sample.hasSubscription ? '连续包月会员' : '季度会员'] : ['新人体验会员'],
    canCancel: !reason,
    forbiddenCancelReason: reason ?? '',
    hasSubscribeOrder: sample?.hasSubscription ?? false,
  });
}

export const answers: Answers = {
  GetABSettings({ abItem }, user) {
    if (abItem === 'camp_wechat_group') return campGroupSettings(user);
    // Values are strings, so the switch travels as 'true' or 'false'. An item that is not handled
    // here gets an empty map and no error.
    const abConfig = new Map(abItem === 'use_new_login_page' ? [[abItem, String(settings(user).sheet ?? false)]] : []);
    if (abItem === 'level_test') abConfig.set('enable', 'true');
    return RespOfGetABSettings.from({ errNo: 0, abConfig });
  },

  GetAccountMergeInfo({ conflictMobile, passportWorthInfo }, user) {
    const { conflict_user: owner, current_user: own } = parseExactJsonObject(passportWorthInfo) ?? {};
    // The conflicting number may carry a country code that the JSON lacks: '+8613800000003' ends
    // with '13800000003'. JSON that does not parse to an object with an owner's number ends here
    // too.
    if (!owner?.mobile || !conflictMobile.endsWith(owner.mobile)) {
      return RespOfGetAccountMergeInfo.from({ errNo: 1, errTips: '该手机号没有冲突' });
    }
    const other = user.other({
      id: String(owner.app_user_id),
      name: owner.name,
      avatarUrl: owner.avatar_url,
      gender: owner.gender,
      phone: owner.mobile,
      isNew: owner.new_user,
    });
    // Remembered for `StartAccountCancelTran`. A later conflict replaces this one.
    user.part(newConflict).other = other;
    const names = { wechatName: own?.wechat_name ?? '', appleId: own?.apple_id ?? '' };
    return RespOfGetAccountMergeInfo.from({
      errNo: 0,
      currentAccountInfo: Object.assign(summary(user, 0), names),
      conflictAccountInfo: summary(other, 12),
      schemaForCancelSubscriptionGuide: pageRoute('cancel-subscription'),
    });
  },

  StartAccountCancelTran({ mergeDirection, conflictUid }, user) {
    const { other } = user.part(newConflict);
    // Direction 1 cancels the current user, any other value the other account. Without a
    // remembered conflict the ids cannot match, so the request counts as expired.
    const errTips =
      other?.account.id === conflictUid
        ? summary(mergeDirection === 1 ? user : other, 0).forbiddenCancelReason
        : '冲突信息已失效，请重新绑定';
    return RespOfStartAccountCancelTran.from(
      errTips ? { errNo: 1, errTips } : { errNo: 0, tranId: BigInt(Date.now()) },
    );
  },
};

/**
 * Merges, so a field that an order leaves out keeps its earlier value.
 */
export const orders: OrderHandlers = {
  login: (user, order) => void Object.assign(settings(user), order),
};
