/** Each learner's coupons and membership purchases. A new account has only its welcome gifts. */
import {
  CouponInfo,
  CouponStatus,
  CouponType,
  RespOfGetUserCoupons,
  RespOfGetVIPPurchaseRecords,
  VIPPurchaseRecord,
  VIPPurchaseStatus,
} from '@/protocol/common';
import type { Answers } from '../operations';
import { inDays } from '../time';
import type { User } from '../world';

const { COUPON_STATUS_UNUSED: UNUSED, COUPON_STATUS_USED: USED, COUPON_STATUS_EXPIRED: EXPIRED } = CouponStatus;

/**
 * The amount is sent as text next to its currency sign, so 30 becomes '¥' and '30'.
 */
const yuanOff = (yuan: number) => ({
  type: CouponType.COUPON_TYPE_REDUCE,
  reduceCurrency: '¥',
  reduceAmountStr: String(yuan),
});
const discount = (discountStr: string) => ({ type: CouponType.COUPON_TYPE_DISCOUNT, discountStr });

/**
 * `worth` holds the fields that differ between a fixed reduction and a discount. `status` is not
 * derived from `daysLeft`, so the two have to be chosen to agree: the expired coupon below has -5,
 * which puts its end five days back.
 */
function coupon(
  title: string,
  worth: Partial<CouponInfo>,
  status: CouponStatus,
  daysLeft: number,
  description: string,
) {
  return Object.assign(CouponInfo.from({ title, status, description, expiredTimeUnixSec: inDays(daysLeft) }), worth);
}

/**
 * `daysAgo` is positive and negated here, while `days` is the length of the membership.
 */
function purchase(title: string, days: number, daysAgo: number, { isFree = false, isRefunded = false } = {}) {
  const purchaseStatus = isRefunded
    ? VIPPurchaseStatus.VIP_PURCHASE_STATUS_REFUND
    : VIPPurchaseStatus.VIP_PURCHASE_STATUS_NORMAL;
  return VIPPurchaseRecord.from({
    title,
    days: String(days),
    purchaseUnixSec: inDays(-daysAgo),
    isFree,
    purchaseStatus,
  });
}

/**
 * The starting contents depend on whether the account is new when its wallet is created.
 */
function newWallet(user: User) {
  if (user.account.isNew) {
    return {
      coupons: [coupon('新人专享券', yuanOff(30), UNUSED, 7, '首次购买会员时可用')],
      records: [purchase('新人体验会员', 7, 0, { isFree: true })],
    };
  }
  // Records run from the newest purchase to the oldest: 6, 27, 28 and 34 days ago. Coupons cover
  // all three statuses, so each filter in `GetUserCoupons` finds something.
  return {
    coupons: [
      coupon(
        '年卡立减券',
        yuanOff(100),
        UNUSED,
        14,
        '仅限购买年度会员时使用，不可与其他优惠叠加。每笔订单限用一张，退款后不予返还。',
      ),
      coupon('连续打卡奖励', discount('8.5'), UNUSED, 30, '购买任意会员时可用'),
      coupon('新人专享券', yuanOff(30), USED, -27, '首次购买会员时可用'),
      coupon('开学季折扣券', discount('9'), EXPIRED, -5, '购买季度会员时可用'),
    ],
    records: [
      purchase('打卡奖励会员', 3, 6, { isFree: true }),
      purchase('季度会员', 93, 27),
      purchase('月度会员', 31, 28, { isRefunded: true }),
      purchase('新人体验会员', 7, 34, { isFree: true }),
    ],
  };
}

export type WalletOrder = 'empty' | 'add_coupon';

export function steerWallet(user: User, order: WalletOrder): void {
  const wallet = user.part(newWallet);
  // Swaps the lists inside the stored wallet, so the wallet object stays the same and later reads
  // find it empty. The other order puts its coupon in front, also into an emptied wallet.
  if (order === 'empty') Object.assign(wallet, { coupons: [], records: [] });
  else wallet.coupons.unshift(coupon('训练营目标奖励', yuanOff(50), UNUSED, 7, '购买任意会员时可用'));
}

export const walletAnswers: Answers = {
  // Returns one status per request; a status without coupons gives an empty list, not an error.
  GetUserCoupons: ({ status }, user) =>
    RespOfGetUserCoupons.from({
      errNo: 0,
      coupons: user.part(newWallet).coupons.filter((one) => one.status === status),
    }),

  GetVipPurchaseRecords: (_, user) =>
    RespOfGetVIPPurchaseRecords.from({ errNo: 0, records: user.part(newWallet).records }),
};
