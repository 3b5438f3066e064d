// Generated from proto/user_event.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { LessonID } from './common';
import { GetCampConfigScene, GroupMentorType, JoinCampStatus, SpecialEventType } from './home_enums';
import { ActivityType } from './learning_enums';

export class ReqOfReportUserSpecialEvent extends Message {
  declare static readonly empty: ReqOfReportUserSpecialEvent;
  /**
   * Assigning `false` still sends the field; leaving it alone omits it.
   */
  declare skipPrepareLesson: boolean;
  declare readCampReport: boolean;
  /** Names the one field below that tells more. */
  declare eventType: SpecialEventType;
  /**
   * `LoginEvent` has no fields, so its presence is all it says. It must be assigned to be sent,
   * and then takes two bytes: key 34 and length 0.
   */
  declare loginEvent: LoginEvent;
  declare terminateLessonEvent: TerminateLessonEvent;
  /**
   * Nothing here ties the assigned event to `eventType`: the encoder writes whichever event fields
   * were assigned.
   */
  declare setUserStatusEvent: SetUserStatusEvent;
}

export class RespOfReportUserSpecialEvent extends Message {
  declare static readonly empty: RespOfReportUserSpecialEvent;
  declare errNo: number;
  declare errTips: string;
}

export class LoginEvent extends Message {
  declare static readonly empty: LoginEvent;
}

export class TerminateLessonEvent extends Message {
  declare static readonly empty: TerminateLessonEvent;
  declare lessonId: LessonID;
  declare activityId: string;
  declare activityType: ActivityType;
}

/**
 * The encoder writes one record per entry, in insertion order. If a key is repeated on the wire,
 * the last value wins.
 */
export class SetUserStatusEvent extends Message {
  declare static readonly empty: SetUserStatusEvent;
  /** "1" for set. */
  status: Map<string, string> = new Map();
}

export class ReqOfGetUserSpecialStatus extends Message {
  declare static readonly empty: ReqOfGetUserSpecialStatus;
  /**
   * The answer is a map, so results are looked up by key rather than by position in this list.
   */
  keys: string[] = [];
}

/**
 * `status.get(key)` returns undefined for a key that the server left out, so compare with "1"
 * rather than expecting a value for each requested key.
 */
export class RespOfGetUserSpecialStatus extends Message {
  declare static readonly empty: RespOfGetUserSpecialStatus;
  declare errNo: number;
  declare errTips: string;
  /** "1" for set. */
  status: Map<string, string> = new Map();
}

export class ReqOfCompanionIntro extends Message {
  declare static readonly empty: ReqOfCompanionIntro;
}

export class RespOfCompanionIntro extends Message {
  declare static readonly empty: RespOfCompanionIntro;
  declare errNo: number;
  declare errTips: string;
  /**
   * The decoder appends blocks in the order in which they arrive. An empty list says nothing about
   * `isOpen`, which is a field of its own.
   */
  introBlocks: CompanionIntroBlock[] = [];
  declare isOpen: boolean;
}

export class CompanionIntroBlock extends Message {
  declare static readonly empty: CompanionIntroBlock;
  declare title: string;
  declare text: string;
}

export class ReqOfCanJoinCamp extends Message {
  declare static readonly empty: ReqOfCanJoinCamp;
  declare scene: GetCampConfigScene;
}

export class RespOfCanJoinCamp extends Message {
  declare static readonly empty: RespOfCanJoinCamp;
  declare errNo: number;
  declare errTips: string;
  /**
   * A status number that the enum lacks leaves the default here, which looks the same as a field
   * that wasn't sent; `unknownRecords` tells them apart.
   */
  declare campStatus: JoinCampStatus;
}

export class ReqOfGetUserGroupGuide extends Message {
  declare static readonly empty: ReqOfGetUserGroupGuide;
  /**
   * A plain int32, so the decoder takes any 32-bit number, while `mentorType` accepts only numbers
   * in its enum.
   */
  declare groupType: number;
  declare mentorType: GroupMentorType;
}

export class RespOfGetUserGroupGuide extends Message {
  declare static readonly empty: RespOfGetUserGroupGuide;
  declare errNo: number;
  declare errTips: string;
  declare weChatId: string;
  /**
   * Text keeps leading zeros: "0042" would become 42 as a number.
   */
  declare verificationCode: string;
  declare uid: bigint;
  declare productName: string;
  declare mentorType: GroupMentorType;
}

// The three events have different tags and so different keys, 34, 42 and 50, by which the decoder
// tells them apart.
defineMessage(ReqOfReportUserSpecialEvent, 'ReqOfReportUserSpecialEvent', [
  [1, 'skipPrepareLesson', 'bool'],
  [2, 'readCampReport', 'bool'],
  [3, 'eventType', SpecialEventType],
  [4, 'loginEvent', LoginEvent],
  [5, 'terminateLessonEvent', TerminateLessonEvent],
  [6, 'setUserStatusEvent', SetUserStatusEvent],
]);
defineMessage(RespOfReportUserSpecialEvent, 'RespOfReportUserSpecialEvent', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(LoginEvent, 'LoginEvent', []);
defineMessage(TerminateLessonEvent, 'TerminateLessonEvent', [
  [1, 'lessonId', LessonID],
  [2, 'activityId', 'string'],
  [3, 'activityType', ActivityType],
]);
// A pair of types makes a map, where one type in brackets makes a list. Each entry is a small
// message with the key as tag 1 and the value as tag 2: "a" to "1" becomes the bytes 10, 6, 10, 1,
// 97, 18, 1, 49.
defineMessage(SetUserStatusEvent, 'SetUserStatusEvent', [
  [1, 'status', ['string', 'string']],
]);
defineMessage(ReqOfGetUserSpecialStatus, 'ReqOfGetUserSpecialStatus', [
  [1, 'keys', ['string']],
]);
// The same kind of map as in `SetUserStatusEvent` but under tag 3, so its records start with 26,
// not 10.
defineMessage(RespOfGetUserSpecialStatus, 'RespOfGetUserSpecialStatus', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'status', ['string', 'string']],
]);
defineMessage(ReqOfCompanionIntro, 'ReqOfCompanionIntro', []);
defineMessage(RespOfCompanionIntro, 'RespOfCompanionIntro', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'introBlocks', [CompanionIntroBlock]],
  [4, 'isOpen', 'bool'],
]);
defineMessage(CompanionIntroBlock, 'CompanionIntroBlock', [
  [1, 'title', 'string'],
  [2, 'text', 'string'],
]);
defineMessage(ReqOfCanJoinCamp, 'ReqOfCanJoinCamp', [
  [1, 'scene', GetCampConfigScene],
]);
defineMessage(RespOfCanJoinCamp, 'RespOfCanJoinCamp', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'campStatus', JoinCampStatus],
]);
defineMessage(ReqOfGetUserGroupGuide, 'ReqOfGetUserGroupGuide', [
  [1, 'groupType', 'int32'],
  [2, 'mentorType', GroupMentorType],
]);
defineMessage(RespOfGetUserGroupGuide, 'RespOfGetUserGroupGuide', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'weChatId', 'string'],
  [4, 'verificationCode', 'string'],
  [5, 'uid', 'int64'],
  [6, 'productName', 'string'],
  [7, 'mentorType', GroupMentorType],
]);
