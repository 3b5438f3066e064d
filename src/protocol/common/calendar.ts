// Generated from proto/calendar.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { FormatString, ImageStruct } from './common';
import { ClockInStatus, StudyScene } from './home_enums';
import { ActivityType } from './learning_enums';
import { CampGoalProgress, StudyPlanMission } from './pop_up';

/**
 * Reports several stretches of study in one request. They share a single studyScene, so stretches
 * from different scenes need separate requests.
 */
export class ReqOfReportLessonStudyDuration extends Message {
  declare static readonly empty: ReqOfReportLessonStudyDuration;
  studyDurations: LessonStudyDuration[] = [];
  declare studyScene: StudyScene;
}

/**
 * One stretch of study, given by its ends instead of its length: from 1700000000n to 1700000090n
 * is 90n seconds. Date.now() counts milliseconds, so divide by 1000 and round before calling
 * BigInt, which throws a RangeError on a fraction.
 */
export class LessonStudyDuration extends Message {
  declare static readonly empty: LessonStudyDuration;
  /** Unix time in seconds. */
  declare startTime: bigint;
  /** Unix time in seconds. */
  declare endTime: bigint;
  declare lessonId: string;
  declare studyProgressId: bigint;
  declare testId: bigint;
  declare activityId: string;
  declare activityType: ActivityType;
}

export class RespOfReportLessonStudyDuration extends Message {
  declare static readonly empty: RespOfReportLessonStudyDuration;
  declare errNo: number;
  declare errTips: string;
}

/**
 * The month counts from 1, but Date.getMonth() counts from 0: for March it gives 2, and this
 * request needs 3.
 */
export class ReqOfGetClockInRecord extends Message {
  declare static readonly empty: ReqOfGetClockInRecord;
  declare year: number;
  /** 1 to 12. */
  declare month: number;
  /** 1 for the days alone. */
  declare onlyCalendar: number;
}

export class RespOfGetClockInRecord extends Message {
  declare static readonly empty: RespOfGetClockInRecord;
  declare errNo: number;
  declare errTips: string;
  declare engIncentive: string;
  declare chiIncentive: string;
  declare image: ImageStruct;
  /** Seconds. */
  declare todayLearnTime: number;
  declare hasClockCnt: number;
  declare scholarshipProgress: string;
  declare aimPlanDesc: string;
  /**
   * One entry per day, each naming its own date, so look a day up by date and not by its position
   * in the list.
   */
  infos: DayClockInfo[] = [];
  declare campGoal: CampGoalProgress;
  /**
   * A template, unlike the plain string aimPlanDesc: the format "Day $ of $" with the args "3" and
   * "7" reads "Day 3 of 7".
   */
  declare newAimPlanDesc: FormatString;
  declare studyPlanMission: StudyPlanMission;
}

/**
 * Dates in this form sort correctly as strings. new Date('2024-03-05') means midnight in UTC,
 * which is still the 4th in time zones west of it, so split the string to get a local day.
 */
export class DayClockInfo extends Message {
  declare static readonly empty: DayClockInfo;
  /** "yyyy-MM-dd". */
  declare date: string;
  /**
   * Kept apart from progress: one is an enum member, the other a whole number such as 50 for half
   * of the needed time.
   */
  declare status: ClockInStatus;
  /** The share of the time that a check-in needs, in percent. */
  declare progress: number;
}

export class ReqOfGenerateSharePic extends Message {
  declare static readonly empty: ReqOfGenerateSharePic;
  /** Carries nothing; always "place_holder". */
  declare placeHolder: string;
}

export class RespOfGenerateSharePic extends Message {
  declare static readonly empty: RespOfGenerateSharePic;
  declare errNo: number;
  declare errTips: string;
  declare sharePic: ImageStruct;
  declare engIncentive: string;
  declare chiIncentive: string;
  declare totalClockCnt: number;
  declare todayStudyDuration: number;
  /**
   * A bigint, while todayStudyDuration is a number. Adding the two directly throws a TypeError, so
   * convert one of them first.
   */
  declare totalStudyDuration: bigint;
  declare sloganUrl: string;
  declare sloganUrl2: string;
  /** "yyyy-MM-dd". */
  declare shareTime: string;
}

// The brackets make studyDurations a list of messages; studyScene is a single enum value.
defineMessage(ReqOfReportLessonStudyDuration, 'ReqOfReportLessonStudyDuration', [
  [1, 'studyDurations', [LessonStudyDuration]],
  [2, 'studyScene', StudyScene],
]);
defineMessage(LessonStudyDuration, 'LessonStudyDuration', [
  [1, 'startTime', 'int64'],
  [2, 'endTime', 'int64'],
  [3, 'lessonId', 'string'],
  [4, 'studyProgressId', 'int64'],
  [5, 'testId', 'int64'],
  [6, 'activityId', 'string'],
  [7, 'activityType', ActivityType],
]);
defineMessage(RespOfReportLessonStudyDuration, 'RespOfReportLessonStudyDuration', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
// For an operation that uses GET, queryOf takes the query's keys from these names, and month 3
// becomes the text "3". Renaming a field would then change the request, even with the same number.
defineMessage(ReqOfGetClockInRecord, 'ReqOfGetClockInRecord', [
  [1, 'year', 'int32'],
  [2, 'month', 'int32'],
  [3, 'onlyCalendar', 'int32'],
]);
// Field numbers must stay as they are in the proto file: bytes written under 12 are read as
// newAimPlanDesc, whatever the order of these lines.
defineMessage(RespOfGetClockInRecord, 'RespOfGetClockInRecord', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'engIncentive', 'string'],
  [4, 'chiIncentive', 'string'],
  [5, 'image', ImageStruct],
  [6, 'todayLearnTime', 'int32'],
  [7, 'hasClockCnt', 'int32'],
  [8, 'scholarshipProgress', 'string'],
  [9, 'aimPlanDesc', 'string'],
  [10, 'infos', [DayClockInfo]],
  [11, 'campGoal', CampGoalProgress],
  [12, 'newAimPlanDesc', FormatString],
  [13, 'studyPlanMission', StudyPlanMission],
]);
defineMessage(DayClockInfo, 'DayClockInfo', [
  [1, 'date', 'string'],
  [2, 'status', ClockInStatus],
  [3, 'progress', 'int32'],
]);
defineMessage(ReqOfGenerateSharePic, 'ReqOfGenerateSharePic', [
  [1, 'placeHolder', 'string'],
]);
// int64 goes with a bigint property and int32 with a number, so a change of type here has to be
// matched in the class above.
defineMessage(RespOfGenerateSharePic, 'RespOfGenerateSharePic', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'sharePic', ImageStruct],
  [4, 'engIncentive', 'string'],
  [5, 'chiIncentive', 'string'],
  [6, 'totalClockCnt', 'int32'],
  [7, 'todayStudyDuration', 'int32'],
  [8, 'totalStudyDuration', 'int64'],
  [9, 'sloganUrl', 'string'],
  [10, 'sloganUrl2', 'string'],
  [11, 'shareTime', 'string'],
]);
