// Generated from proto/user.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { LessonID } from './common';
import { CRMMemberGroupStatus, GroupMentorType, NewUserProgress, UserInitLevel, UserRoleType, VIPPurchaseStatus } from './home_enums';

export class ReqOfGetUserInfo extends Message {
  /**
   * `declare` adds only the type here. A real static field would hide the base class's getter,
   * which builds the schema and the frozen empty instance on first use.
   */
  declare static readonly empty: ReqOfGetUserInfo;
}

export class RespOfGetUserInfo extends Message {
  declare static readonly empty: RespOfGetUserInfo;
  /**
   * Reads fall through to the default that `prepare` puts on the prototype. A plain field could
   * leave an own `undefined` on each instance, hiding that default and making the encoder throw.
   */
  declare errNo: number;
  declare errTips: string;
  /**
   * A bigint keeps ids above 2^53 exact. It doesn't mix with numbers in arithmetic, and
   * `JSON.stringify` throws on it.
   */
  declare userId: bigint;
  /**
   * Until the field is decoded or assigned this is the shared `UserInfo.empty`, so
   * `userInfo.vipInfo.isVip` can be read without null checks. That instance is frozen: assign a
   * new `UserInfo` instead of writing into it.
   */
  declare userInfo: UserInfo;
}

export class UserInfo extends Message {
  declare static readonly empty: UserInfo;
  declare nickName: string;
  declare phone: string;
  declare email: string;
  declare avatarUrl: string;
  declare vipInfo: UserVIPInfo;
  declare aimLevel: string;
  declare aimMilestone: string;
  /** "A1" to "C2"; empty for none. */
  declare userLevel: string;
  /** "初", "中" or "高"; empty for none. */
  declare userMilestone: string;
  /**
   * Encoded as int32, so a fraction such as 12.5 makes the encoder throw a RangeError.
   */
  declare planStudyMinutes: number;
  declare predictCostDays: number;
  /** 1 male, 2 female. */
  declare gender: number;
  /**
   * A message with number and title, unlike the field of the same name in `ReqOfSetUserInfo`,
   * which takes the bare enum number.
   */
  declare userRole: UserRole;
  declare selfSelectedLevel: UserInitLevelInfo;
}

export class UserRole extends Message {
  declare static readonly empty: UserRole;
  /**
   * A number that the enum lacks isn't stored here: the field keeps what it had, and the raw
   * record goes to `unknownRecords`, from which it is encoded again.
   */
  declare role: UserRoleType;
  declare title: string;
}

export class UserInitLevelInfo extends Message {
  declare static readonly empty: UserInitLevelInfo;
  declare initLevel: UserInitLevel;
  declare title: string;
  declare desc: string;
}

/** One choice at a time: one of the two fields. */
export class ReqOfSetUserInfo extends Message {
  declare static readonly empty: ReqOfSetUserInfo;
  /**
   * Assigning a field is what sends it, even if the value equals the default. Leave the other one
   * untouched; setting it to `undefined` makes the encoder throw.
   */
  declare userRole: UserRoleType;
  declare userSelectLevel: UserInitLevel;
}

export class RespOfSetUserInfo extends Message {
  declare static readonly empty: RespOfSetUserInfo;
  declare errNo: number;
  declare errTips: string;
}

export class ReqOfGetNewUserLabel extends Message {
  declare static readonly empty: ReqOfGetNewUserLabel;
}

export class RespOfGetNewUserLabel extends Message {
  declare static readonly empty: RespOfGetNewUserLabel;
  /** 10014: the server doesn't know the device yet. */
  declare errNo: number;
  declare errTips: string;
  /**
   * Created per instance, since the decoder pushes into it. It is an empty array when the answer
   * has no items, and the array held by `empty` is frozen.
   */
  roles: UserRole[] = [];
  levels: UserInitLevelInfo[] = [];
  declare userRole: UserRole;
  declare initLevel: UserInitLevelInfo;
  /** The step that the user has reached. */
  declare progress: NewUserProgress;
  declare campUrl: string;
  declare needJoinWeixin: boolean;
  declare wxGroupSchema: string;
}

export class RespOfUploadImage extends Message {
  declare static readonly empty: RespOfUploadImage;
  declare errNo: number;
  declare errTips: string;
  declare uri: string;
  declare url: string;
}

export class ReqOfGetMyTabInfo extends Message {
  declare static readonly empty: ReqOfGetMyTabInfo;
}

export class RespOfGetMyTabInfo extends Message {
  declare static readonly empty: RespOfGetMyTabInfo;
  declare errNo: number;
  declare errTips: string;
  declare userInfo: UserInfo;
  declare hasWxGroup: boolean;
  declare productIntro: TabPageProductInro;
  declare scholarshipSchema: string;
  declare userLessonPreview: UserLessonPreview;
  declare showCampEntry: boolean;
  declare studyGroupEntrance: StudyGroupEntrance;
  declare studyPlanSchema: string;
  declare internalMessageSchema: string;
  declare studyTeamEntrance: Entrance;
}

/** An entry of the mine tab. */
export class Entrance extends Message {
  declare static readonly empty: Entrance;
  declare descText: string;
  declare schemaUrl: string;
}

export class StudyGroupEntrance extends Message {
  declare static readonly empty: StudyGroupEntrance;
  declare wxGroupSchema: string;
  declare mentorType: GroupMentorType;
  declare groupStatus: CRMMemberGroupStatus;
}

export class UserLessonPreview extends Message {
  declare static readonly empty: UserLessonPreview;
  declare isPreviewUser: boolean;
  previewLessons: PreviewLesson[] = [];
}

export class PreviewLesson extends Message {
  declare static readonly empty: PreviewLesson;
  declare lessonId: LessonID;
  declare title: string;
}

export class UserVIPInfo extends Message {
  declare static readonly empty: UserVIPInfo;
  /**
   * The flags come as separate fields, and nothing here keeps them consistent with one another or
   * with the expiry time.
   */
  declare isVip: boolean;
  declare isPaid: boolean;
  declare isTrail: boolean;
  /** Unix time in seconds. */
  declare expiredTimeUtc: bigint;
  declare isFromAd: boolean;
}

/**
 * No field is defined, so whatever the server puts inside ends up in `unknownRecords`. A
 * comparison with `empty` shows whether the part was sent at all.
 */
export class TabPageProductInro extends Message {
  declare static readonly empty: TabPageProductInro;
}

export class VIPPurchaseRecord extends Message {
  declare static readonly empty: VIPPurchaseRecord;
  declare title: string;
  /**
   * A string, unlike the day count in `UserInfo`, so convert it before calculating.
   */
  declare days: string;
  /**
   * Seconds as a bigint: for a `Date`, use `Number(value) * 1000`, which turns 1700000000n into
   * 1700000000000.
   */
  declare purchaseUnixSec: bigint;
  declare isFree: boolean;
  declare purchaseStatus: VIPPurchaseStatus;
}

export class ReqOfGetVIPPurchaseRecords extends Message {
  declare static readonly empty: ReqOfGetVIPPurchaseRecords;
}

export class RespOfGetVIPPurchaseRecords extends Message {
  declare static readonly empty: RespOfGetVIPPurchaseRecords;
  declare errNo: number;
  declare errTips: string;
  records: VIPPurchaseRecord[] = [];
}

// The definitions follow the classes because their arrays use the classes as values, and a class
// can't be used before its declaration has run. The calls only store the lists; schemas are built
// on first use.
defineMessage(ReqOfGetUserInfo, 'ReqOfGetUserInfo', []);
// The tag, not the name, identifies a field on the wire. Its key is tag * 8 + wire type: `errNo`
// gets 1 * 8 + 0 = 8 and `userInfo` gets 4 * 8 + 2 = 34. With another tag, the decoder would no
// longer match the server's records to the field.
defineMessage(RespOfGetUserInfo, 'RespOfGetUserInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'userId', 'int64'],
  [4, 'userInfo', UserInfo],
]);
defineMessage(UserInfo, 'UserInfo', [
  [1, 'nickName', 'string'],
  [2, 'phone', 'string'],
  [3, 'email', 'string'],
  [4, 'avatarUrl', 'string'],
  [5, 'vipInfo', UserVIPInfo],
  [6, 'aimLevel', 'string'],
  [7, 'aimMilestone', 'string'],
  [8, 'userLevel', 'string'],
  [9, 'userMilestone', 'string'],
  [10, 'planStudyMinutes', 'int32'],
  [11, 'predictCostDays', 'int32'],
  [12, 'gender', 'int32'],
  [13, 'userRole', UserRole],
  [14, 'selfSelectedLevel', UserInitLevelInfo],
]);
defineMessage(UserRole, 'UserRole', [
  [1, 'role', UserRoleType],
  [2, 'title', 'string'],
]);
defineMessage(UserInitLevelInfo, 'UserInitLevelInfo', [
  [1, 'initLevel', UserInitLevel],
  [2, 'title', 'string'],
  [3, 'desc', 'string'],
]);
defineMessage(ReqOfSetUserInfo, 'ReqOfSetUserInfo', [
  [1, 'userRole', UserRoleType],
  [2, 'userSelectLevel', UserInitLevel],
]);
defineMessage(RespOfSetUserInfo, 'RespOfSetUserInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(ReqOfGetNewUserLabel, 'ReqOfGetNewUserLabel', []);
// A type in brackets is a list. Each item travels as its own record with the same key, so two
// roles give two records with key 3 * 8 + 2 = 26, in order.
defineMessage(RespOfGetNewUserLabel, 'RespOfGetNewUserLabel', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'roles', [UserRole]],
  [4, 'levels', [UserInitLevelInfo]],
  [5, 'userRole', UserRole],
  [6, 'initLevel', UserInitLevelInfo],
  [7, 'progress', NewUserProgress],
  [8, 'campUrl', 'string'],
  [9, 'needJoinWeixin', 'bool'],
  [10, 'wxGroupSchema', 'string'],
]);
defineMessage(RespOfUploadImage, 'RespOfUploadImage', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'uri', 'string'],
  [4, 'url', 'string'],
]);
defineMessage(ReqOfGetMyTabInfo, 'ReqOfGetMyTabInfo', []);
defineMessage(RespOfGetMyTabInfo, 'RespOfGetMyTabInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'userInfo', UserInfo],
  [4, 'hasWxGroup', 'bool'],
  [5, 'productIntro', TabPageProductInro],
  [6, 'scholarshipSchema', 'string'],
  [7, 'userLessonPreview', UserLessonPreview],
  [8, 'showCampEntry', 'bool'],
  [9, 'studyGroupEntrance', StudyGroupEntrance],
  [10, 'studyPlanSchema', 'string'],
  [11, 'internalMessageSchema', 'string'],
  [12, 'studyTeamEntrance', Entrance],
]);
defineMessage(Entrance, 'Entrance', [
  [1, 'descText', 'string'],
  [2, 'schemaUrl', 'string'],
]);
defineMessage(StudyGroupEntrance, 'StudyGroupEntrance', [
  [1, 'wxGroupSchema', 'string'],
  [2, 'mentorType', GroupMentorType],
  [3, 'groupStatus', CRMMemberGroupStatus],
]);
defineMessage(UserLessonPreview, 'UserLessonPreview', [
  [1, 'isPreviewUser', 'bool'],
  [2, 'previewLessons', [PreviewLesson]],
]);
defineMessage(PreviewLesson, 'PreviewLesson', [
  [1, 'lessonId', LessonID],
  [2, 'title', 'string'],
]);
// Tag 4 isn't assigned, so the numbers after it must not be closed up. A record with tag 4 would
// be kept as an unknown field.
defineMessage(UserVIPInfo, 'UserVIPInfo', [
  [1, 'isVip', 'bool'],
  [2, 'isPaid', 'bool'],
  [3, 'isTrail', 'bool'],
  [5, 'expiredTimeUtc', 'int64'],
  [6, 'isFromAd', 'bool'],
]);
defineMessage(TabPageProductInro, 'TabPageProductInro', []);
defineMessage(VIPPurchaseRecord, 'VIPPurchaseRecord', [
  [1, 'title', 'string'],
  [2, 'days', 'string'],
  [3, 'purchaseUnixSec', 'int64'],
  [4, 'isFree', 'bool'],
  [5, 'purchaseStatus', VIPPurchaseStatus],
]);
defineMessage(ReqOfGetVIPPurchaseRecords, 'ReqOfGetVIPPurchaseRecords', []);
defineMessage(RespOfGetVIPPurchaseRecords, 'RespOfGetVIPPurchaseRecords', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'records', [VIPPurchaseRecord]],
]);
