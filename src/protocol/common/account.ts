// Generated from proto/account.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';

export class ReqOfGetAccountMergeInfo extends Message {
  /**
   * With declare, the class body emits no code for a field: this line only gives the type, and the
   * value has to be assigned from outside the class.
   */
  declare static readonly empty: ReqOfGetAccountMergeInfo;
  /** With "+" and the country code. */
  declare conflictMobile: string;
  /** What the account service says of the other account, as JSON. */
  declare passportWorthInfo: string;
}

export class RespOfGetAccountMergeInfo extends Message {
  declare static readonly empty: RespOfGetAccountMergeInfo;
  declare errNo: number;
  declare errTips: string;
  /**
   * Both accounts come in the same shape, so one piece of code can show either side.
   */
  declare currentAccountInfo: ConflictAccountInfo;
  declare conflictAccountInfo: ConflictAccountInfo;
  declare schemaForCancelSubscriptionGuide: string;
}

export class ConflictAccountInfo extends Message {
  declare static readonly empty: ConflictAccountInfo;
  declare avatarUri: string;
  declare nickName: string;
  declare isVip: boolean;
  /** As `UserInfo.userLevel`. */
  declare level: string;
  /** As `UserInfo.userMilestone`. */
  declare milestone: string;
  /**
   * An int64 field is a bigint, which throws a TypeError in arithmetic with a number; convert it
   * first.
   */
  declare lastLoginTimeSecUtc: bigint;
  declare totalStudyTimeSec: number;
  declare remainingCouponCount: number;
  /**
   * Lists have an initializer where the other fields only have a type, so each constructed message
   * gets its own array and a push to one leaves the others alone.
   */
  historyOrders: string[] = [];
  declare bindingMobile: string;
  declare isRynUser: boolean;
  declare canCancel: boolean;
  declare forbiddenCancelReason: string;
  declare hasSubscribeOrder: boolean;
  declare wechatName: string;
  declare appleId: string;
}

/**
 * A protobuf reader takes a missing int32 as 0, so a request without mergeDirection reads as a
 * choice to cancel the other account. Set it in both cases.
 */
export class ReqOfStartAccountCancelTran extends Message {
  declare static readonly empty: ReqOfStartAccountCancelTran;
  /** 1 cancels the current account, 0 the other one. */
  declare mergeDirection: number;
  /** The other account, whichever is cancelled. */
  declare conflictUid: string;
}

export class RespOfStartAccountCancelTran extends Message {
  declare static readonly empty: RespOfStartAccountCancelTran;
  declare errNo: number;
  declare errTips: string;
  /**
   * A bigint, which JSON.stringify refuses with a TypeError; turn it into a string before logging
   * or storing it as JSON.
   */
  declare tranId: bigint;
}

// The calls stand below all the classes because they use them as values: RespOfGetAccountMergeInfo
// refers to ConflictAccountInfo, which is declared after it and cannot be read earlier.
defineMessage(ReqOfGetAccountMergeInfo, 'ReqOfGetAccountMergeInfo', [
  [1, 'conflictMobile', 'string'],
  [2, 'passportWorthInfo', 'string'],
]);
defineMessage(RespOfGetAccountMergeInfo, 'RespOfGetAccountMergeInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'currentAccountInfo', ConflictAccountInfo],
  [4, 'conflictAccountInfo', ConflictAccountInfo],
  [5, 'schemaForCancelSubscriptionGuide', 'string'],
]);
// Protobuf identifies a field by its number, so the numbers must agree with the server's. A type
// in brackets, as for historyOrders, marks a list.
defineMessage(ConflictAccountInfo, 'ConflictAccountInfo', [
  [1, 'avatarUri', 'string'],
  [2, 'nickName', 'string'],
  [3, 'isVip', 'bool'],
  [4, 'level', 'string'],
  [5, 'milestone', 'string'],
  [6, 'lastLoginTimeSecUtc', 'int64'],
  [7, 'totalStudyTimeSec', 'int32'],
  [8, 'remainingCouponCount', 'int32'],
  [9, 'historyOrders', ['string']],
  [10, 'bindingMobile', 'string'],
  [11, 'isRynUser', 'bool'],
  [12, 'canCancel', 'bool'],
  [13, 'forbiddenCancelReason', 'string'],
  [14, 'hasSubscribeOrder', 'bool'],
  [15, 'wechatName', 'string'],
  [16, 'appleId', 'string'],
]);
defineMessage(ReqOfStartAccountCancelTran, 'ReqOfStartAccountCancelTran', [
  [1, 'mergeDirection', 'int32'],
  [2, 'conflictUid', 'string'],
]);
defineMessage(RespOfStartAccountCancelTran, 'RespOfStartAccountCancelTran', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'tranId', 'int64'],
]);
