// Generated from proto/debug.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Activity } from './activity';

/**
 * Defines calls for browsing course content and fetching exercises for tests. The first request
 * has no fields; its reply is a tree that runs from milestones through units and lessons to
 * knowledge points, with an id and a text at each level. The other calls go from a milestone and
 * test type to activities, and from a knowledge point to exercise ids. Replies put errNo and
 * errTips ahead of their data.
 */
export class ReqOfGetCMSLessonMeta extends Message {
  declare static readonly empty: ReqOfGetCMSLessonMeta;
}

export class RespOfGetCMSLessonMeta extends Message {
  declare static readonly empty: RespOfGetCMSLessonMeta;
  declare errNo: number;
  declare errTips: string;
  courseSummary: DebugMilestone[] = [];
}

export class DebugMilestone extends Message {
  declare static readonly empty: DebugMilestone;
  declare milestoneId: bigint;
  declare milestoneTitle: string;
  units: DebugUnit[] = [];
}

export class DebugUnit extends Message {
  declare static readonly empty: DebugUnit;
  declare unitId: bigint;
  declare unitTitle: string;
  lessons: DebugLesson[] = [];
}

export class DebugLesson extends Message {
  declare static readonly empty: DebugLesson;
  /**
   * A plain int64 id, unlike the LessonID message that course.ts uses for a lesson.
   */
  declare lessonId: bigint;
  declare lessonTitle: string;
  knowledgePoints: DebugKnowledgePoint[] = [];
}

export class DebugKnowledgePoint extends Message {
  declare static readonly empty: DebugKnowledgePoint;
  declare knowledgePointId: bigint;
  declare desc: string;
}

export class ReqOfGetTestExercises extends Message {
  declare static readonly empty: ReqOfGetTestExercises;
  /** 1 the placement test, 2 the level-up test. */
  declare testType: number;
  declare milestoneId: bigint;
}

export class RespOfGetTestExercises extends Message {
  declare static readonly empty: RespOfGetTestExercises;
  declare errNo: number;
  declare errTips: string;
  activities: Activity[] = [];
}

export class ReqOfGetExerciseIdsOfKP extends Message {
  declare static readonly empty: ReqOfGetExerciseIdsOfKP;
  declare kpId: bigint;
}

export class RespOfGetExerciseIdsOfKP extends Message {
  declare static readonly empty: RespOfGetExerciseIdsOfKP;
  declare errNo: number;
  declare errTips: string;
  /**
   * Bare ids, not exercises. They are bigint values, so includes(5) finds nothing where
   * includes(5n) would match.
   */
  exerciseIds: bigint[] = [];
}

// The table is empty because the request carries no fields, yet the call is still made with the
// class and its name.
defineMessage(ReqOfGetCMSLessonMeta, 'ReqOfGetCMSLessonMeta', []);
defineMessage(RespOfGetCMSLessonMeta, 'RespOfGetCMSLessonMeta', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'courseSummary', [DebugMilestone]],
]);
defineMessage(DebugMilestone, 'DebugMilestone', [
  [1, 'milestoneId', 'int64'],
  [2, 'milestoneTitle', 'string'],
  [3, 'units', [DebugUnit]],
]);
// The milestone table above names DebugUnit before this call runs, so that earlier call cannot
// rely on the unit's fields being described yet.
defineMessage(DebugUnit, 'DebugUnit', [
  [1, 'unitId', 'int64'],
  [2, 'unitTitle', 'string'],
  [3, 'lessons', [DebugLesson]],
]);
defineMessage(DebugLesson, 'DebugLesson', [
  [1, 'lessonId', 'int64'],
  [2, 'lessonTitle', 'string'],
  [3, 'knowledgePoints', [DebugKnowledgePoint]],
]);
defineMessage(DebugKnowledgePoint, 'DebugKnowledgePoint', [
  [1, 'knowledgePointId', 'int64'],
  [2, 'desc', 'string'],
]);
defineMessage(ReqOfGetTestExercises, 'ReqOfGetTestExercises', [
  [1, 'testType', 'int32'],
  [2, 'milestoneId', 'int64'],
]);
defineMessage(RespOfGetTestExercises, 'RespOfGetTestExercises', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'activities', [Activity]],
]);
defineMessage(ReqOfGetExerciseIdsOfKP, 'ReqOfGetExerciseIdsOfKP', [
  [1, 'kpId', 'int64'],
]);
// A list of scalars is written like a list of messages: the brackets mark repetition and the
// element type stands inside.
defineMessage(RespOfGetExerciseIdsOfKP, 'RespOfGetExerciseIdsOfKP', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'exerciseIds', ['int64']],
]);
