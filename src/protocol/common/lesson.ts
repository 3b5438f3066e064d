// Generated from proto/lesson.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Activity } from './activity';
import { ImageStruct, LessonID, UserKnowledgePoint } from './common';
import { LessonModuleType, LessonTagType, SubtitleMode, UserLessonModuleStatus } from './learning_enums';

/**
 * Takes the LessonID message, not a bare number or text as the map nodes do.
 */
export class ReqOfGetLessonDetail extends Message {
  declare static readonly empty: ReqOfGetLessonDetail;
  declare lessonId: LessonID;
}

export class RespOfGetLessonDetail extends Message {
  declare static readonly empty: RespOfGetLessonDetail;
  declare errNo: number;
  declare errTips: string;
  declare lesson: UserLessonDetail;
  recommendLessons: LessonSummary[] = [];
  /** An unfinished review to go on with; 0 for none. */
  declare uncompleteAiStudyProgressId: bigint;
  /** Shown once, when the page has loaded. */
  declare userNoticeToast: string;
  preloadImageUris: string[] = [];
  declare studyReportSchema: string;
}

export class UserLessonDetail extends Message {
  declare static readonly empty: UserLessonDetail;
  /**
   * An object, so two lessons compare by the contents of their ids and not with `===`.
   */
  declare id: LessonID;
  declare title: string;
  declare coverImage: ImageStruct;
  declare tagType: LessonTagType;
  declare recommendMsg: LessonRecommendMsg;
  /**
   * The open run in `studyProgressId` covers the lesson as a whole, while the place where the
   * learner stopped is kept for a module, in its `lastCompletedActivityId`.
   */
  modules: UserLessonModule[] = [];
  /** The learner's open run of this lesson; 0 for none. */
  declare studyProgressId: bigint;
  declare teacherIcon: ImageStruct;
  declare subtitleMode: SubtitleMode;
  declare reviewNoticeMsg: string;
  /** What a review lesson reviews, by the lesson it comes from. */
  kpSources: KnowledgeSource[] = [];
  declare isPreAdvanceTestReview: boolean;
  declare milestoneId: bigint;
}

export class UserLessonModule extends Message {
  declare static readonly empty: UserLessonModule;
  declare type: LessonModuleType;
  declare title: string;
  declare description: string;
  /** Listed on the card of an explaining module; others show `description`. */
  knowledgePoints: string[] = [];
  declare iconImageUrl: string;
  /**
   * The order matters, because `lastCompletedActivityId` marks a place in this list and the
   * learner goes on with the activity after it. If the id of the second of five activities is
   * stored, the third comes next; if `findIndex` does not find the id, its -1 plus 1 gives the
   * first.
   */
  activities: Activity[] = [];
  /** Where the learner stopped. */
  declare lastCompletedActivityId: string;
  /**
   * Separate from `studyStatus`, whose enum has no locked member, so both are needed to tell how
   * to show the module.
   */
  declare isLocked: boolean;
  declare studyStatus: UserLessonModuleStatus;
  declare predictCostSec: number;
  declare moduleId: bigint;
}

/** A text in which each "${}" takes the next of `holds`. */
export class LessonRecommendMsg extends Message {
  declare static readonly empty: LessonRecommendMsg;
  declare template: string;
  /**
   * Consumed from left to right: the template "${} of ${}" with holds "3" and "5" gives "3 of 5".
   * The order is therefore part of the text, and the list should have as many entries as the
   * template has places.
   */
  holds: string[] = [];
}

/**
 * Names its lesson by title alone. With no id here, an entry cannot be traced back to a LessonID.
 */
export class KnowledgeSource extends Message {
  declare static readonly empty: KnowledgeSource;
  declare lessonTitle: string;
  knowledgePoints: UserKnowledgePoint[] = [];
}

export class LessonSummary extends Message {
  declare static readonly empty: LessonSummary;
  declare id: LessonID;
  declare title: string;
  declare description: string;
  /**
   * Plain texts, whereas the field of the same name in KnowledgeSource holds UserKnowledgePoint
   * messages.
   */
  knowledgePoints: string[] = [];
  /** How well the lesson fits the learner, in percent. */
  declare matchDegree: number;
  declare converImage: ImageStruct;
  declare simpleTitle: string;
}

/**
 * Needed when `UserLessonDetail.studyProgressId` is 0n, which means that no run is open. The reply
 * brings the new run's id, and storing it on the lesson keeps the page from taking the lesson as
 * not started.
 */
export class ReqOfStartNewLesson extends Message {
  declare static readonly empty: ReqOfStartNewLesson;
  declare lessonId: LessonID;
}

export class RespOfStartNewLesson extends Message {
  declare static readonly empty: RespOfStartNewLesson;
  declare errNo: number;
  declare errTips: string;
  /** Becomes the lesson's `studyProgressId`. */
  declare studyProgesssId: bigint;
}

/**
 * Asks for a lesson together with chosen exercises. The reply has the same UserLessonDetail as
 * RespOfGetLessonDetail, so code that shows a lesson can take either, but it has no
 * recommendations, toast or images to preload.
 */
export class ReqOfGetCMSLessonDetail extends Message {
  declare static readonly empty: ReqOfGetCMSLessonDetail;
  declare lessonId: LessonID;
  exerciseIds: bigint[] = [];
}

export class RespOfGetCMSLessonDetail extends Message {
  declare static readonly empty: RespOfGetCMSLessonDetail;
  declare errNo: number;
  declare errTips: string;
  declare lesson: UserLessonDetail;
}

defineMessage(ReqOfGetLessonDetail, 'ReqOfGetLessonDetail', [
  [1, 'lessonId', LessonID],
]);
// Number 6 is not used, so `userNoticeToast` is 7 although it is the sixth row.
defineMessage(RespOfGetLessonDetail, 'RespOfGetLessonDetail', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'lesson', UserLessonDetail],
  [4, 'recommendLessons', [LessonSummary]],
  [5, 'uncompleteAiStudyProgressId', 'int64'],
  [7, 'userNoticeToast', 'string'],
  [8, 'preloadImageUris', ['string']],
  [9, 'studyReportSchema', 'string'],
]);
// LessonRecommendMsg, UserLessonModule and KnowledgeSource are named here before their own tables
// have been defined further down. Encoding or decoding a lesson therefore has to wait until this
// module has run to its end.
defineMessage(UserLessonDetail, 'UserLessonDetail', [
  [1, 'id', LessonID],
  [2, 'title', 'string'],
  [3, 'coverImage', ImageStruct],
  [4, 'tagType', LessonTagType],
  [5, 'recommendMsg', LessonRecommendMsg],
  [6, 'modules', [UserLessonModule]],
  [7, 'studyProgressId', 'int64'],
  [8, 'teacherIcon', ImageStruct],
  [9, 'subtitleMode', SubtitleMode],
  [10, 'reviewNoticeMsg', 'string'],
  [11, 'kpSources', [KnowledgeSource]],
  [12, 'isPreAdvanceTestReview', 'bool'],
  [13, 'milestoneId', 'int64'],
]);
// `lastCompletedActivityId` is a string while `moduleId` is an int64, so the former stays text in
// memory and the latter becomes a bigint.
defineMessage(UserLessonModule, 'UserLessonModule', [
  [1, 'type', LessonModuleType],
  [2, 'title', 'string'],
  [3, 'description', 'string'],
  [4, 'knowledgePoints', ['string']],
  [5, 'iconImageUrl', 'string'],
  [6, 'activities', [Activity]],
  [7, 'lastCompletedActivityId', 'string'],
  [8, 'isLocked', 'bool'],
  [9, 'studyStatus', UserLessonModuleStatus],
  [10, 'predictCostSec', 'int32'],
  [11, 'moduleId', 'int64'],
]);
defineMessage(LessonRecommendMsg, 'LessonRecommendMsg', [
  [1, 'template', 'string'],
  [2, 'holds', ['string']],
]);
defineMessage(KnowledgeSource, 'KnowledgeSource', [
  [1, 'lessonTitle', 'string'],
  [2, 'knowledgePoints', [UserKnowledgePoint]],
]);
defineMessage(LessonSummary, 'LessonSummary', [
  [1, 'id', LessonID],
  [2, 'title', 'string'],
  [3, 'description', 'string'],
  [4, 'knowledgePoints', ['string']],
  [5, 'matchDegree', 'int32'],
  [6, 'converImage', ImageStruct],
  [7, 'simpleTitle', 'string'],
]);
defineMessage(ReqOfStartNewLesson, 'ReqOfStartNewLesson', [
  [1, 'lessonId', LessonID],
]);
// The string in a row is the link to the property, so the two must be spelled alike; renaming one
// means renaming the other, while the field number stays.
defineMessage(RespOfStartNewLesson, 'RespOfStartNewLesson', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'studyProgesssId', 'int64'],
]);
defineMessage(ReqOfGetCMSLessonDetail, 'ReqOfGetCMSLessonDetail', [
  [1, 'lessonId', LessonID],
  [2, 'exerciseIds', ['int64']],
]);
defineMessage(RespOfGetCMSLessonDetail, 'RespOfGetCMSLessonDetail', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'lesson', UserLessonDetail],
]);
