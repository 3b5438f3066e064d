// Generated from proto/course.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { BubbleList } from './activity';
import { LessonID } from './common';
import { UserLessonStatus } from './learning_enums';

/**
 * Describes the calls that load a milestone's units and lessons and a single lesson's handout. A
 * milestone reply carries units, each unit its lesson summaries, and the LessonID in a summary is
 * the type that the handout request takes. The classes only declare shapes; the defineMessage
 * calls at the end run at load and link them to field numbers.
 */
export class ReqOfGetUserMilestone extends Message {
  declare static readonly empty: ReqOfGetUserMilestone;
  /** 0 for the milestone where the learner stands. */
  declare milestoneId: bigint;
}

export class RespOfGetUserMilestone extends Message {
  declare static readonly empty: RespOfGetUserMilestone;
  declare errNo: number;
  declare errTips: string;
  /**
   * An empty array in a new message, so code can loop over it without a null check. The
   * initialiser runs per instance, so new messages do not share the array.
   */
  userUnits: UserCourseUnit[] = [];
  milestones: CourseMilestoneSummary[] = [];
  /** The milestone where the learner stands. */
  declare milestoneId: bigint;
}

export class CourseMilestoneSummary extends Message {
  declare static readonly empty: CourseMilestoneSummary;
  /**
   * A bigint, since an int64 can pass 2^53: as a number, 9007199254740993 would round to
   * 9007199254740992.
   */
  declare id: bigint;
  declare level: string;
  declare milestone: string;
  declare levelIndex: number;
  declare milestoneIndex: number;
}

export class UserCourseUnit extends Message {
  declare static readonly empty: UserCourseUnit;
  declare id: bigint;
  declare index: number;
  declare title: string;
  lessons: UserCourseLessonSummary[] = [];
  declare coverImage: string;
}

export class UserCourseLessonSummary extends Message {
  declare static readonly empty: UserCourseLessonSummary;
  /**
   * A message, not a bare id, so === compares object identity and two equal ids in separate
   * objects differ.
   */
  declare lessonId: LessonID;
  declare title: string;
  declare status: UserLessonStatus;
  /** The lesson has a handout. */
  declare showLessonProfile: boolean;
}

export class ReqOfGetLessonProfile extends Message {
  declare static readonly empty: ReqOfGetLessonProfile;
  declare lessonId: LessonID;
}

export class RespOfGetLessonProfile extends Message {
  declare static readonly empty: RespOfGetLessonProfile;
  declare errNo: number;
  declare errTips: string;
  bubbleLists: BubbleList[] = [];
  /** The longest pause between two movements that still counts as reading. */
  declare maxStudyDurationSec: number;
  declare lessonTitle: string;
}

defineMessage(ReqOfGetUserMilestone, 'ReqOfGetUserMilestone', [
  [1, 'milestoneId', 'int64'],
]);
// The nested classes stand in brackets because these fields are lists. UserCourseUnit is declared
// further down than this reply's class but before this call, which is what lets it be used here as
// a value.
defineMessage(RespOfGetUserMilestone, 'RespOfGetUserMilestone', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'userUnits', [UserCourseUnit]],
  [4, 'milestones', [CourseMilestoneSummary]],
  [5, 'milestoneId', 'int64'],
]);
defineMessage(CourseMilestoneSummary, 'CourseMilestoneSummary', [
  [1, 'id', 'int64'],
  [2, 'level', 'string'],
  [3, 'milestone', 'string'],
  [4, 'levelIndex', 'int32'],
  [5, 'milestoneIndex', 'int32'],
]);
defineMessage(UserCourseUnit, 'UserCourseUnit', [
  [1, 'id', 'int64'],
  [2, 'index', 'int32'],
  [3, 'title', 'string'],
  [4, 'lessons', [UserCourseLessonSummary]],
  [5, 'coverImage', 'string'],
]);
defineMessage(UserCourseLessonSummary, 'UserCourseLessonSummary', [
  [1, 'lessonId', LessonID],
  [2, 'title', 'string'],
  [3, 'status', UserLessonStatus],
  [4, 'showLessonProfile', 'bool'],
]);
defineMessage(ReqOfGetLessonProfile, 'ReqOfGetLessonProfile', [
  [1, 'lessonId', LessonID],
]);
defineMessage(RespOfGetLessonProfile, 'RespOfGetLessonProfile', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'bubbleLists', [BubbleList]],
  [4, 'maxStudyDurationSec', 'int32'],
  [5, 'lessonTitle', 'string'],
]);
