// Generated from proto/study_progress.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { LessonID } from './common';
import { LessonModuleType } from './learning_enums';

/**
 * Describes three exchanges about a lesson: reporting an activity, completing the lesson, and
 * accepting or declining a move to another one. The report and the completion request both carry
 * `lessonId` and `studyProgressId`, which tie them to the same run of study. The completion reply
 * returns the results, with a nested summary that adds a list of knowledge points. Each reply has
 * `errNo` and `errTips` as its first two fields. The `defineMessage` calls come last because they
 * use the classes as values.
 */
export class ReqOfReportStudyProgress extends Message {
  declare static readonly empty: ReqOfReportStudyProgress;
  declare lessonId: LessonID;
  declare studyProgressId: bigint;
  declare activityId: string;
  declare moduleType: LessonModuleType;
  /** This was the module's last activity. */
  declare isModuleComplete: boolean;
  declare moduleId: bigint;
}

export class RespOfReportStudyProgress extends Message {
  declare static readonly empty: RespOfReportStudyProgress;
  declare errNo: number;
  declare errTips: string;
}

export class ReqOfCompleteLesson extends Message {
  declare static readonly empty: ReqOfCompleteLesson;
  declare lessonId: LessonID;
  declare studyProgressId: bigint;
  /** The longest run of right answers. */
  declare continuousAcc: number;
}

export class RespOfCompleteLesson extends Message {
  declare static readonly empty: RespOfCompleteLesson;
  declare errNo: number;
  declare errTips: string;
  declare accuracy: number;
  /** The longest run of right answers. */
  declare continuousAcc: number;
  /**
   * In seconds, like `studyDurationSec` in the nested summary. `accuracy` and `continuousAcc` also
   * occur in both places, and nothing here keeps the two sets equal, so take all the figures for
   * one screen from the same set.
   */
  declare studyTimeSec: number;
  declare target: string;
  /** The route of the lesson's report. */
  declare h5ReportSchema: string;
  declare reportSummary: LessonStudyReportSummary;
}

export class LessonStudyReportSummary extends Message {
  declare static readonly empty: LessonStudyReportSummary;
  declare lessonId: LessonID;
  declare accuracy: number;
  /** The longest run of right answers. */
  declare continuousAcc: number;
  declare studyDurationSec: number;
  /**
   * Starts as an empty array on a new instance, so a loop over it needs no check for undefined.
   */
  partKps: KnowledgePointMasterDegree[] = [];
}

/**
 * The change is `degree - previousDegree`: from 60 to 75 is a gain of 15 percentage points, and
 * from 75 to 60 gives -15, so a display has to cope with a negative result.
 */
export class KnowledgePointMasterDegree extends Message {
  declare static readonly empty: KnowledgePointMasterDegree;
  declare knowledgePoint: string;
  /** Percent, now. */
  declare degree: number;
  /** Percent, before the review. */
  declare previousDegree: number;
}

export class ReqOfAckSkipLesson extends Message {
  declare static readonly empty: ReqOfAckSkipLesson;
  /**
   * A bare int64, not the `LessonID` message that `lessonId` holds in the other requests here.
   */
  declare toLessonId: bigint;
  declare accept: boolean;
}

export class RespOfAckSkipLesson extends Message {
  declare static readonly empty: RespOfAckSkipLesson;
  declare errNo: number;
  declare errTips: string;
}

defineMessage(ReqOfReportStudyProgress, 'ReqOfReportStudyProgress', [
  [1, 'lessonId', LessonID],
  [2, 'studyProgressId', 'int64'],
  [3, 'activityId', 'string'],
  [4, 'moduleType', LessonModuleType],
  [5, 'isModuleComplete', 'bool'],
  [6, 'moduleId', 'int64'],
]);
defineMessage(RespOfReportStudyProgress, 'RespOfReportStudyProgress', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(ReqOfCompleteLesson, 'ReqOfCompleteLesson', [
  [1, 'lessonId', LessonID],
  [2, 'studyProgressId', 'int64'],
  [3, 'continuousAcc', 'int32'],
]);
// `continuousAcc` is number 4 here but 3 in the request. Numbers belong to one message, so a
// shared field name doesn't imply a shared number.
defineMessage(RespOfCompleteLesson, 'RespOfCompleteLesson', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'accuracy', 'int32'],
  [4, 'continuousAcc', 'int32'],
  [5, 'studyTimeSec', 'int32'],
  [6, 'target', 'string'],
  [7, 'h5ReportSchema', 'string'],
  [8, 'reportSummary', LessonStudyReportSummary],
]);
defineMessage(LessonStudyReportSummary, 'LessonStudyReportSummary', [
  [1, 'lessonId', LessonID],
  [2, 'accuracy', 'int32'],
  [3, 'continuousAcc', 'int32'],
  [4, 'studyDurationSec', 'int32'],
  [5, 'partKps', [KnowledgePointMasterDegree]],
]);
defineMessage(KnowledgePointMasterDegree, 'KnowledgePointMasterDegree', [
  [1, 'knowledgePoint', 'string'],
  [2, 'degree', 'int32'],
  [3, 'previousDegree', 'int32'],
]);
defineMessage(ReqOfAckSkipLesson, 'ReqOfAckSkipLesson', [
  [1, 'toLessonId', 'int64'],
  [2, 'accept', 'bool'],
]);
defineMessage(RespOfAckSkipLesson, 'RespOfAckSkipLesson', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
