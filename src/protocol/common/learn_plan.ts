// Generated from proto/learn_plan.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { StudyPlanMission } from './pop_up';

export class ReqOfGetLevelInfo extends Message {
  declare static readonly empty: ReqOfGetLevelInfo;
  declare scene: string;
}

export class RespOfGetLevelInfo extends Message {
  declare static readonly empty: RespOfGetLevelInfo;
  declare errNo: number;
  declare errTips: string;
  /** Where the learner stands: a `levelId`; 0 for none. */
  declare userLevel: number;
  /** Where the learner stands within that level: a `stoneId`. */
  declare mileStone: number;
  /**
   * The ids around this list point into it by value, not by position: find the entry whose
   * `levelId` equals `userLevel` or `aimLevel`, then search that entry's `mileStone` list for the
   * `stoneId`. An id of 0 matches no level and stands for none, so handle it before the search.
   */
  levelIntro: PlanSettingLevelIntro[] = [];
  /** The target so far: a `levelId`; 0 for no plan. */
  declare aimLevel: number;
  /** The target so far: a `stoneId`. */
  declare aimMileStone: number;
  /** Days a week. */
  declare aimDays: number;
  /**
   * The weekly rhythms on offer. Their `days` has the same unit as `aimDays`, so the two can be
   * compared directly.
   */
  studyMode: PlanStudyMode[] = [];
  /**
   * Text, as is `perWeekDays`, unlike the numeric `aimDays`; parse it before doing any arithmetic.
   */
  declare perDayMinutes: string;
  declare perWeekDays: string;
}

export class PlanSettingLevelIntro extends Message {
  declare static readonly empty: PlanSettingLevelIntro;
  /**
   * An int32 and so a plain number, which compares directly with `userLevel` and `aimLevel`.
   */
  declare levelId: number;
  declare levelName: string;
  /**
   * A text here, although RespOfGetLevelInfo uses the same name for the list of these entries.
   */
  declare levelIntro: string;
  /** Set for the recommended point. */
  declare tagUrl: string;
  /** With none, the level itself is a point to choose. */
  mileStone: MileStoneSettingIntro[] = [];
  declare levelAbility: string;
  declare levelAbilityDesc: string;
  /**
   * Counted for the level as a whole entry; the milestones in `mileStone` bring their own
   * `unFinishLessonCnt`.
   */
  declare unFinishLessonCnt: number;
}

export class MileStoneSettingIntro extends Message {
  declare static readonly empty: MileStoneSettingIntro;
  /**
   * The value that `RespOfGetLevelInfo.mileStone` and `aimMileStone` refer to. Watch the name
   * `mileStone`: on the response it is one such id, on PlanSettingLevelIntro it is the list of
   * these objects.
   */
  declare stoneId: number;
  declare stoneName: string;
  declare intro: string;
  /** Set for the recommended point. */
  declare tagUrl: string;
  declare unFinishLessonCnt: number;
  declare levelAbility: string;
  declare levelAbilityDesc: string;
}

export class PlanStudyMode extends Message {
  declare static readonly empty: PlanStudyMode;
  declare modeId: number;
  declare modeName: string;
  declare desc: string;
  /**
   * A flag on the entry, so the type does not ensure that exactly one mode in the list is
   * selected; code that looks for the selected one should cope with finding none.
   */
  declare selected: boolean;
  /** Set for the recommended rhythm. */
  declare modeTagUrl: string;
  /** Days a week. */
  declare days: number;
}

/**
 * Sends the chosen point back in the terms of RespOfGetLevelInfo: a `levelId`, a `stoneId` and
 * days a week. For a level whose `mileStone` list is empty there is no `stoneId` to send, and
 * `aimMileStone` stays at its default, 0.
 */
export class ReqOfSetLearnPlan extends Message {
  declare static readonly empty: ReqOfSetLearnPlan;
  declare aimLevel: number;
  declare aimMileStone: number;
  declare aimStudyDays: number;
}

export class RespOfSetLearnPlan extends Message {
  declare static readonly empty: RespOfSetLearnPlan;
  declare errNo: number;
  declare errTips: string;
}

export class ReqOfStudyPlanMission extends Message {
  declare static readonly empty: ReqOfStudyPlanMission;
}

export class RespOfStudyPlanMission extends Message {
  declare static readonly empty: RespOfStudyPlanMission;
  declare errNo: number;
  declare errTips: string;
  declare tinyTitle: string;
  declare mainTitle: string;
  /** The milestone just finished; 0 for none. */
  declare finishedMilestone: number;
  /**
   * `milestoneId` in these entries is an int32, as is `finishedMilestone`, so the two compare as
   * plain numbers. Milestone ids in home_map.ts are bigint, and `5 === 5n` is false, so convert
   * before matching across the two.
   */
  medalList: StudyPlanMedal[] = [];
  levelInfo: string[] = [];
  declare card: StudyPlanMission;
  declare remainTime: string;
  declare btnTxt: string;
  declare schema: string;
}

export class StudyPlanMedal extends Message {
  declare static readonly empty: StudyPlanMedal;
  declare milestoneId: number;
  declare medalName: string;
  declare intro: string;
  declare isFinished: boolean;
}

export class ReqOfGetPlanStudyHint extends Message {
  declare static readonly empty: ReqOfGetPlanStudyHint;
}

export class RespOfGetPlanStudyHint extends Message {
  declare static readonly empty: RespOfGetPlanStudyHint;
  declare errNo: number;
  declare errTips: string;
  /**
   * This switch and `wxHint` are independent, but they share one time of day, `hintHour` and
   * `hintMinute`.
   */
  declare appHint: boolean;
  declare wxHint: boolean;
  /**
   * Hour 0 with minute 0 is midnight and also what unset fields read as. Judge whether a reminder
   * is on by the two switches, not by the time.
   */
  declare hintHour: number;
  declare hintMinute: number;
  declare wxAccountName: string;
  /** What the learner sends to the service account to bind it. */
  declare wxValidateCode: string;
  declare wxAccountQrcode: string;
  declare isBindWx: boolean;
}

/**
 * Carries the whole setting rather than a change to it. A switch that is false looks the same as
 * one that was left out, so to alter one value, copy the others from RespOfGetPlanStudyHint first.
 */
export class ReqOfSetPlanStudyHint extends Message {
  declare static readonly empty: ReqOfSetPlanStudyHint;
  declare appHint: boolean;
  declare wxHint: boolean;
  declare hintHour: number;
  declare hintMinute: number;
}

export class RespOfSetPlanStudyHint extends Message {
  declare static readonly empty: RespOfSetPlanStudyHint;
  declare errNo: number;
  declare errTips: string;
}

defineMessage(ReqOfGetLevelInfo, 'ReqOfGetLevelInfo', [
  [1, 'scene', 'string'],
]);
// Number 10 is not used: the rows go from 9 to 11. A new field needs a number of its own and
// should not shift the later ones.
defineMessage(RespOfGetLevelInfo, 'RespOfGetLevelInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'userLevel', 'int32'],
  [4, 'mileStone', 'int32'],
  [5, 'levelIntro', [PlanSettingLevelIntro]],
  [6, 'aimLevel', 'int32'],
  [7, 'aimMileStone', 'int32'],
  [8, 'aimDays', 'int32'],
  [9, 'studyMode', [PlanStudyMode]],
  [11, 'perDayMinutes', 'string'],
  [12, 'perWeekDays', 'string'],
]);
// 'mileStone' is a list of messages whose own table comes further down. The class already exists
// at this point, but its fields are not yet described, so this call cannot depend on them.
defineMessage(PlanSettingLevelIntro, 'PlanSettingLevelIntro', [
  [1, 'levelId', 'int32'],
  [2, 'levelName', 'string'],
  [3, 'levelIntro', 'string'],
  [4, 'tagUrl', 'string'],
  [5, 'mileStone', [MileStoneSettingIntro]],
  [6, 'levelAbility', 'string'],
  [7, 'levelAbilityDesc', 'string'],
  [8, 'unFinishLessonCnt', 'int32'],
]);
defineMessage(MileStoneSettingIntro, 'MileStoneSettingIntro', [
  [1, 'stoneId', 'int32'],
  [2, 'stoneName', 'string'],
  [3, 'intro', 'string'],
  [4, 'tagUrl', 'string'],
  [5, 'unFinishLessonCnt', 'int32'],
  [6, 'levelAbility', 'string'],
  [7, 'levelAbilityDesc', 'string'],
]);
defineMessage(PlanStudyMode, 'PlanStudyMode', [
  [1, 'modeId', 'int32'],
  [2, 'modeName', 'string'],
  [3, 'desc', 'string'],
  [4, 'selected', 'bool'],
  [5, 'modeTagUrl', 'string'],
  [6, 'days', 'int32'],
]);
defineMessage(ReqOfSetLearnPlan, 'ReqOfSetLearnPlan', [
  [1, 'aimLevel', 'int32'],
  [2, 'aimMileStone', 'int32'],
  [3, 'aimStudyDays', 'int32'],
]);
defineMessage(RespOfSetLearnPlan, 'RespOfSetLearnPlan', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(ReqOfStudyPlanMission, 'ReqOfStudyPlanMission', []);
// Brackets work for scalars as well as for messages: `['string']` is a list of texts,
// `[StudyPlanMedal]` a list of messages.
defineMessage(RespOfStudyPlanMission, 'RespOfStudyPlanMission', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'tinyTitle', 'string'],
  [4, 'mainTitle', 'string'],
  [5, 'finishedMilestone', 'int32'],
  [6, 'medalList', [StudyPlanMedal]],
  [7, 'levelInfo', ['string']],
  [8, 'card', StudyPlanMission],
  [9, 'remainTime', 'string'],
  [10, 'btnTxt', 'string'],
  [11, 'schema', 'string'],
]);
defineMessage(StudyPlanMedal, 'StudyPlanMedal', [
  [1, 'milestoneId', 'int32'],
  [2, 'medalName', 'string'],
  [3, 'intro', 'string'],
  [4, 'isFinished', 'bool'],
]);
defineMessage(ReqOfGetPlanStudyHint, 'ReqOfGetPlanStudyHint', []);
defineMessage(RespOfGetPlanStudyHint, 'RespOfGetPlanStudyHint', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'appHint', 'bool'],
  [4, 'wxHint', 'bool'],
  [5, 'hintHour', 'int32'],
  [6, 'hintMinute', 'int32'],
  [7, 'wxAccountName', 'string'],
  [8, 'wxValidateCode', 'string'],
  [9, 'wxAccountQrcode', 'string'],
  [10, 'isBindWx', 'bool'],
]);
// Field numbers belong to one message. `hintHour` is 3 here and 5 in RespOfGetPlanStudyHint, so
// copy the values by property and never reuse the encoded bytes of one for the other.
defineMessage(ReqOfSetPlanStudyHint, 'ReqOfSetPlanStudyHint', [
  [1, 'appHint', 'bool'],
  [2, 'wxHint', 'bool'],
  [3, 'hintHour', 'int32'],
  [4, 'hintMinute', 'int32'],
]);
defineMessage(RespOfSetPlanStudyHint, 'RespOfSetPlanStudyHint', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
