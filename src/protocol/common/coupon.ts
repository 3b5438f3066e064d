// Generated from proto/coupon.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { CouponInfo } from './common';
import { CouponStatus } from './learning_enums';

/**
 * Defines the request and reply messages for fetching a user's coupons and for looking up an
 * experiment's settings. The classes give the fields their TypeScript types, and the defineMessage
 * tables at the end tie each field to its number and wire type. Those calls must follow the
 * classes, because a class cannot be read before its declaration has run.
 */
export class ReqOfGetUserCoupons extends Message {
  declare static readonly empty: ReqOfGetUserCoupons;
  declare status: CouponStatus;
}

export class RespOfGetUserCoupons extends Message {
  declare static readonly empty: RespOfGetUserCoupons;
  declare errNo: number;
  declare errTips: string;
  coupons: CouponInfo[] = [];
}

export class ReqOfGetABSettings extends Message {
  declare static readonly empty: ReqOfGetABSettings;
  /** The experiment's name. */
  declare abItem: string;
}

export class RespOfGetABSettings extends Message {
  declare static readonly empty: RespOfGetABSettings;
  declare errNo: number;
  declare errTips: string;
  /**
   * A fresh map for each instance; looking up an absent key gives undefined.
   */
  abConfig: Map<string, string> = new Map();
}

defineMessage(ReqOfGetUserCoupons, 'ReqOfGetUserCoupons', [
  [1, 'status', CouponStatus],
]);
defineMessage(RespOfGetUserCoupons, 'RespOfGetUserCoupons', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'coupons', [CouponInfo]],
]);
defineMessage(ReqOfGetABSettings, 'ReqOfGetABSettings', [
  [1, 'abItem', 'string'],
]);
defineMessage(RespOfGetABSettings, 'RespOfGetABSettings', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'abConfig', ['string', 'string']],
]);
