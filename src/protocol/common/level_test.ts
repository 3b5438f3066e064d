// Generated from proto/level_test.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Activity } from './activity';
import { ExerciseAnswer } from './answer';
import { LessonID, UserFeedBack } from './common';
import { AdvanceTestPartType, ButtonType, LevelTestAnswerType, LevelTestTRRound, TestPartStatus } from './learning_enums';

export class ReqOfGetLevelTestHome extends Message {
  declare static readonly empty: ReqOfGetLevelTestHome;
}

export class RespOfGetLevelTestHome extends Message {
  declare static readonly empty: RespOfGetLevelTestHome;
  declare errNo: number;
  declare errTips: string;
  declare hasHistory: boolean;
  /**
   * Chances may run out after this reply was made, so code that starts a test still has to handle
   * errNo 16001 from RespOfGetLevelTestInfoV2.
   */
  declare remainChance: number;
  /**
   * Text, as is `endTime`, not Unix seconds as in the notices, so it cannot be compared with a
   * clock value as it stands.
   */
  declare beginTime: string;
  declare endTime: string;
  declare totalChance: number;
  /** 0 for none. */
  declare unFinishTestId: bigint;
  declare lessonId: LessonID;
  declare feedBack: UserFeedBack;
  declare historySchema: string;
  declare estimateExerCnt: number;
  /** Questions already answered. */
  declare answerProgress: number;
  declare campSchema: string;
}

/** The answer to the last question; it asks for the next one. */
export class ReqOfGetLevelTestInfoV2 extends Message {
  declare static readonly empty: ReqOfGetLevelTestInfoV2;
  /**
   * Comes from `RespOfGetLevelTestHome.unFinishTestId` when an earlier test is resumed, or from
   * the previous reply once questions are coming in.
   */
  declare testId: bigint;
  /** Copied from the answer that brought the question. */
  declare exerciseSeq: number;
  declare answer: ExerciseAnswer;
  /** "landing" or "my". */
  declare enterFrom: string;
  declare scene: string;
  declare answerStatus: LevelTestAnswerType;
}

export class RespOfGetLevelTestInfoV2 extends Message {
  declare static readonly empty: RespOfGetLevelTestInfoV2;
  /** 16001: no chances left. */
  declare errNo: number;
  declare errTips: string;
  declare testId: bigint;
  /**
   * Look at this before `exercise`, since it ends the loop. A reply brings one question with its
   * `exerciseSeq`; the next request returns that number with the answer and gets the following
   * question. When this is true there is nothing more to answer, and `testResultSchema` leads on
   * to the result.
   */
  declare finished: boolean;
  /**
   * Has to go back unchanged in the next request. Counting it up locally could pair an answer with
   * the wrong question.
   */
  declare exerciseSeq: number;
  declare exercise: Activity;
  declare testResultSchema: string;
  /** Percent. */
  declare progress: number;
  declare debugData: LevelTestDebugData;
}

export class LevelTestDebugData extends Message {
  declare static readonly empty: LevelTestDebugData;
  declare round: LevelTestTRRound;
  declare score: number;
  declare entranceLevel: string;
  declare exportLevel: string;
}

export class ReqOfAdvanceTestPreview extends Message {
  declare static readonly empty: ReqOfAdvanceTestPreview;
}

export class RespOfAdvanceTestPreview extends Message {
  declare static readonly empty: RespOfAdvanceTestPreview;
  declare errNo: number;
  declare errTips: string;
  declare title: string;
  declare label: string;
  declare desc: string;
  /**
   * A part's `partType` is what ReqOfGetAdvanceTestInfo takes to fetch its questions, and its
   * `partStatus` tells whether it has been started or finished.
   */
  parts: AdvanceTestPart[] = [];
  declare testId: bigint;
  declare lessonId: LessonID;
  /** Questions already answered. */
  declare answerProgress: number;
  declare feedBack: UserFeedBack;
  /**
   * The whole against which `answerProgress` is measured: 12 answered of 30 is 40 percent. Guard
   * against 0 before dividing, because 0 / 0 is NaN in JavaScript.
   */
  declare totalExerciseCnt: number;
  declare levelName: string;
}

export class AdvanceTestPart extends Message {
  declare static readonly empty: AdvanceTestPart;
  declare partType: AdvanceTestPartType;
  declare partName: string;
  declare desc: string;
  declare partStatus: TestPartStatus;
  declare iconUrl: string;
  /** Seconds. */
  declare estimateTime: number;
}

export class ReqOfGetAdvanceTestInfo extends Message {
  declare static readonly empty: ReqOfGetAdvanceTestInfo;
  /**
   * Left out, it reads as 0, which is PartTypeAllTest.
   */
  declare partType: AdvanceTestPartType;
  declare testId: bigint;
}

export class RespOfGetAdvanceTestInfo extends Message {
  declare static readonly empty: RespOfGetAdvanceTestInfo;
  declare errNo: number;
  declare errTips: string;
  /**
   * The questions come together in one list, unlike in the level test, where one reply brings one
   * question and the next depends on sending an answer.
   */
  exercises: Activity[] = [];
  declare testId: bigint;
}

/**
 * The id is enough to ask for a result, so it can be fetched again later without the answers.
 */
export class ReqOfAdvanceTestResult extends Message {
  declare static readonly empty: ReqOfAdvanceTestResult;
  declare testId: bigint;
}

export class RespOfAdvanceTestResult extends Message {
  declare static readonly empty: RespOfAdvanceTestResult;
  declare errNo: number;
  declare errTips: string;
  declare testId: bigint;
  /** Passed. */
  declare testResult: boolean;
  /** Percent. */
  declare correctRate: number;
  declare testName: string;
  declare avatarUrl: string;
  declare teacherMessage: string;
  /**
   * Holds the wording of the certificate and no verdict. Whether the learner passed is in
   * `testResult`, so decide by that and not by the presence of this message.
   */
  declare certificate: Certificate;
  /** 1 to 6 for A1 to C2. */
  declare levelId: number;
  declare resultDetailSchema: string;
}

export class Certificate extends Message {
  declare static readonly empty: Certificate;
  declare title: string;
  declare desc: string;
  declare teacher: string;
  declare certificateIntro: string;
}

/**
 * Reports the choice made on the result, tied to the test by `testId`. ButtonCancel is 0, the same
 * as an unset field, so set `userOption` explicitly when the learner confirms.
 */
export class ReqOfEffectTestResult extends Message {
  declare static readonly empty: ReqOfEffectTestResult;
  declare testId: bigint;
  /** The role of the button that the learner tapped. */
  declare userOption: ButtonType;
}

export class RespOfEffectTestResult extends Message {
  declare static readonly empty: RespOfEffectTestResult;
  declare errNo: number;
  declare errTips: string;
}

defineMessage(ReqOfGetLevelTestHome, 'ReqOfGetLevelTestHome', []);
// The numbers jump from 13 to 17 for `campSchema`. The gap is part of the format and has to stay.
defineMessage(RespOfGetLevelTestHome, 'RespOfGetLevelTestHome', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'hasHistory', 'bool'],
  [4, 'remainChance', 'int32'],
  [5, 'beginTime', 'string'],
  [6, 'endTime', 'string'],
  [7, 'totalChance', 'int32'],
  [8, 'unFinishTestId', 'int64'],
  [9, 'lessonId', LessonID],
  [10, 'feedBack', UserFeedBack],
  [11, 'historySchema', 'string'],
  [12, 'estimateExerCnt', 'int32'],
  [13, 'answerProgress', 'int32'],
  [17, 'campSchema', 'string'],
]);
// `testId` is an int64 and thus a bigint, while `exerciseSeq` is an int32 and a plain number, so
// the two need different literals: 0n and 0.
defineMessage(ReqOfGetLevelTestInfoV2, 'ReqOfGetLevelTestInfoV2', [
  [1, 'testId', 'int64'],
  [2, 'exerciseSeq', 'int32'],
  [3, 'answer', ExerciseAnswer],
  [4, 'enterFrom', 'string'],
  [5, 'scene', 'string'],
  [6, 'answerStatus', LevelTestAnswerType],
]);
// `progress` is an int32 and cannot carry a fraction: one third of the way arrives as a whole
// number such as 33.
defineMessage(RespOfGetLevelTestInfoV2, 'RespOfGetLevelTestInfoV2', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'testId', 'int64'],
  [4, 'finished', 'bool'],
  [5, 'exerciseSeq', 'int32'],
  [6, 'exercise', Activity],
  [7, 'testResultSchema', 'string'],
  [8, 'progress', 'int32'],
  [9, 'debugData', LevelTestDebugData],
]);
defineMessage(LevelTestDebugData, 'LevelTestDebugData', [
  [1, 'round', LevelTestTRRound],
  [2, 'score', 'int32'],
  [3, 'entranceLevel', 'string'],
  [4, 'exportLevel', 'string'],
]);
defineMessage(ReqOfAdvanceTestPreview, 'ReqOfAdvanceTestPreview', []);
defineMessage(RespOfAdvanceTestPreview, 'RespOfAdvanceTestPreview', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'title', 'string'],
  [4, 'label', 'string'],
  [5, 'desc', 'string'],
  [6, 'parts', [AdvanceTestPart]],
  [7, 'testId', 'int64'],
  [8, 'lessonId', LessonID],
  [9, 'answerProgress', 'int32'],
  [10, 'feedBack', UserFeedBack],
  [11, 'totalExerciseCnt', 'int32'],
  [12, 'levelName', 'string'],
]);
// `estimateTime` counts seconds, so divide by 60 to show minutes: 90 gives 1.5, which then needs
// rounding for display.
defineMessage(AdvanceTestPart, 'AdvanceTestPart', [
  [1, 'partType', AdvanceTestPartType],
  [2, 'partName', 'string'],
  [3, 'desc', 'string'],
  [4, 'partStatus', TestPartStatus],
  [5, 'iconUrl', 'string'],
  [6, 'estimateTime', 'int32'],
]);
defineMessage(ReqOfGetAdvanceTestInfo, 'ReqOfGetAdvanceTestInfo', [
  [1, 'partType', AdvanceTestPartType],
  [2, 'testId', 'int64'],
]);
// 'exercises' reuses the Activity type of the lessons, so a test question has the same shape as a
// lesson's activity.
defineMessage(RespOfGetAdvanceTestInfo, 'RespOfGetAdvanceTestInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'exercises', [Activity]],
  [4, 'testId', 'int64'],
]);
defineMessage(ReqOfAdvanceTestResult, 'ReqOfAdvanceTestResult', [
  [1, 'testId', 'int64'],
]);
// `levelId` is an int32 from 1 to 6. Used as an index into a list of the six level names it needs
// 1 taken off: 3 picks index 2, which is B1.
defineMessage(RespOfAdvanceTestResult, 'RespOfAdvanceTestResult', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'testId', 'int64'],
  [4, 'testResult', 'bool'],
  [5, 'correctRate', 'int32'],
  [6, 'testName', 'string'],
  [7, 'avatarUrl', 'string'],
  [8, 'teacherMessage', 'string'],
  [9, 'certificate', Certificate],
  [10, 'levelId', 'int32'],
  [11, 'resultDetailSchema', 'string'],
]);
defineMessage(Certificate, 'Certificate', [
  [1, 'title', 'string'],
  [2, 'desc', 'string'],
  [3, 'teacher', 'string'],
  [4, 'certificateIntro', 'string'],
]);
// `userOption` passes the ButtonType enum as its type, so what travels is the number, 0 or 1, and
// not the member's name.
defineMessage(ReqOfEffectTestResult, 'ReqOfEffectTestResult', [
  [1, 'testId', 'int64'],
  [2, 'userOption', ButtonType],
]);
defineMessage(RespOfEffectTestResult, 'RespOfEffectTestResult', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
