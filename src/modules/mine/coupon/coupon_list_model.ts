import { UIUtil } from '@/infra/util/ui_util';
import { regular } from '@/infra/widget/text/text_styles';
import { type CouponInfo, CouponStatus, CouponType } from '@/protocol/common';
import { fitsOneLine, TextStyle } from '@/toolkit';

export const amountStyle = new TextStyle({
  fontFamily: 'DIN Alternate',
  fontSize: 36,
  fontWeight: 700,
  height: 1.11111,
});
export const descriptionStyle = regular(12, 0xff999999);

export const MIN_AMOUNT_WIDTH = 76;
/** Six characters, and the date in readable size. On a narrow screen a long amount shrinks to leave that. */
const MIN_TITLE_WIDTH = 96;
/** The width that the rest of a coupon's row takes. */
const OTHER_WIDTH = 145;

/** One coupon of the list, measured for the screen. */
export class MineCouponListModel {
  /** Skips coupons of a type that the app can't show. */
  static listOf(coupons: readonly CouponInfo[]): MineCouponListModel[] {
    return coupons
      .filter(({ type }) => type === CouponType.COUPON_TYPE_REDUCE || type === CouponType.COUPON_TYPE_DISCOUNT)
      .map((coupon) => new MineCouponListModel(coupon));
  }

  readonly amountMaxWidth: number;
  readonly titleMaxWidth: number;
  readonly isOverOneLine: boolean;
  /** Whether a long description is shown in full. */
  expand = false;

  private constructor(readonly coupon: CouponInfo) {
    const screenWidth = UIUtil.getScreenSizeWidth();
    const text = this.isReduce ? coupon.reduceAmountStr : coupon.discountStr;
    const amountWidth = UIUtil.getTextWidth({ text, textStyle: amountStyle }).width + (this.isReduce ? 41 : 32);
    this.amountMaxWidth = screenWidth - OTHER_WIDTH - MIN_TITLE_WIDTH;
    const titleWidth = screenWidth - (Math.max(amountWidth, MIN_AMOUNT_WIDTH) + 126);
    this.titleMaxWidth = Math.max(titleWidth, MIN_TITLE_WIDTH);
    this.isOverOneLine = !fitsOneLine(coupon.description, descriptionStyle, screenWidth - 72);
  }

  /** True for an amount off, false for a percentage. */
  get isReduce(): boolean {
    return this.coupon.type === CouponType.COUPON_TYPE_REDUCE;
  }

  get isValid(): boolean {
    return this.coupon.status === CouponStatus.COUPON_STATUS_UNUSED;
  }
}
