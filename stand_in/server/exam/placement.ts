/** The placement test: 19 written and 3 oral questions, each as close to the learner's level as the bank allows. */
import {
  type Activity,
  IMLessonType,
  LessonID,
  LevelTestAnswerType,
  LevelTestDebugData,
  NewUserProgress,
  type ReqOfGetLevelTestInfoV2,
  RespOfGetLevelTestHome,
  RespOfGetLevelTestInfoV2,
} from '@/protocol/common';
import { IMMERSIVE, pageRoute } from '../addresses';
import { progress } from '../course/progress';
import { CAMP_URL, onboarding } from '../onboarding';
import type { Answers } from '../operations';
import { recordTestResult } from '../web/test_result';
import type { User } from '../world';
import { Attempt, exitReasons } from './attempt';
import { LEVELS, levelOf, ORAL_KINDS, questions, WRITTEN_KINDS } from './questions';

/**
 * Two full rounds of the eight written kinds, then kinds 0 to 2 once more. The bank has each kind
 * at three levels, so above 24 `question` would become undefined and the test would end early.
 */
const WRITTEN_COUNT = 19;
export const QUESTION_COUNT = WRITTEN_COUNT + ORAL_KINDS;
const TOTAL_CHANCES = 3;
const NO_CHANCE_LEFT = 16001;
/** The share of right answers from which each level is reached. */
const THRESHOLDS = [0, 0.5, 0.8];
const ADVICE = [
  '我们从最常用的词汇和句型开始，把基础打牢。',
  '你已经能应付日常对话。接下来多练时态和听力。',
  '你的基础很扎实。接下来我们挑战更长的句子和更地道的表达。',
];

export class Placement extends Attempt {
  get exerciseSeq(): number {
    return this.verdicts.size + 1;
  }

  /** The index into `LEVELS` that the answers so far point to. */
  get level(): number {
    // The divisor is at least 1 because 0 / 0 is NaN, which reaches no threshold and would give
    // index -1 before the first answer.
    const share = this.rightCount / Math.max(1, this.verdicts.size);
    // The highest threshold reached counts: 3 right of 4 is 0.75 and gives index 1, while 4 of 5
    // is 0.8 and gives index 2.
    return THRESHOLDS.findLastIndex((threshold) => share >= threshold);
  }

  /** Undefined after the last one. */
  get question(): Activity | undefined {
    const { size } = this.verdicts;
    // After 9 answers the kind is 9 % 8 = 1; after 19 it is 8, the first oral one. After 22 it is
    // 11, which no level has, so the search below finds nothing.
    const kind = size < WRITTEN_COUNT ? size % WRITTEN_KINDS : WRITTEN_KINDS + size - WRITTEN_COUNT;
    const distance = (question: Activity) => Math.abs(levelOf(question) - this.level);
    // At most one candidate per level remains. The sort is stable, so on equal distance the easier
    // one wins: at level 1 with its own question used, level 0 comes before level 2.
    return questions
      .flatMap((ofLevel) => ofLevel[kind] ?? [])
      .filter((question) => !this.verdicts.has(question))
      .sort((a, b) => distance(a) - distance(b))[0];
  }
}

interface PlacementRecord {
  remainChance: number;
  hasHistory: boolean;
  unfinished?: Placement;
  /** The last response of the latest finished test, for an app that never received it. */
  ending?: RespOfGetLevelTestInfoV2;
}

function newRecord(user: User): PlacementRecord {
  // This calls `newRecord` again for the guest, and the comparison ends the recursion where the
  // user is the guest. Only the history is taken over; the chances start afresh.
  const tookItAsGuest = user !== user.guest && placementRecord(user.guest).hasHistory;
  return { remainChance: TOTAL_CHANCES, hasHistory: !user.account.isNew || tookItAsGuest };
}

export const placementRecord = (user: User): PlacementRecord => user.part(newRecord);

const refusal = (errTips: string, errNo = 1) => RespOfGetLevelTestInfoV2.from({ errNo, errTips });

export const placementAnswers: Answers = {
  GetLevelTestHome(_, user) {
    const { remainChance, hasHistory, unfinished } = placementRecord(user);
    const now = new Date();
    // `month` counts from 1, so as a Date argument it means the following month, whose day 0 is
    // the last day of this one.
    const [year, month] = [now.getFullYear(), now.getMonth() + 1];
    return RespOfGetLevelTestHome.from({
      errNo: 0,
      hasHistory,
      remainChance,
      totalChance: TOTAL_CHANCES,
      beginTime: `${month}月1日`,
      endTime: `${month}月${new Date(year, month, 0).getDate()}日`,
      unFinishTestId: unfinished?.id ?? 0n,
      lessonId: LessonID.from({ id: '1', type: IMLessonType.LESSON_TYPE_LEVEL_TEST }),
      feedBack: exitReasons,
      historySchema: pageRoute('test-result', IMMERSIVE),
      estimateExerCnt: QUESTION_COUNT,
      answerProgress: unfinished?.verdicts.size ?? 0,
      campSchema: CAMP_URL,
    });
  },

  GetLevelTestInfoV2(request, user) {
    const record = placementRecord(user);
    // Id 0 asks for a new test. The chance is spent at the start, and an unfinished test is
    // dropped for the new one.
    if (request.testId === 0n) {
      if (record.remainChance === 0) return refusal('测试机会已用完', NO_CHANCE_LEFT);
      record.remainChance--;
      record.unfinished = new Placement();
    }
    // Finishing clears `unfinished`, so the check below would refuse this id. Returning the kept
    // response also avoids running `finish` a second time.
    if (request.testId === record.ending?.testId && !request.has('answer')) return record.ending;
    const test = record.unfinished;
    if (!test || ![0n, test.id].includes(request.testId)) return refusal('没有这次测试');

    // Must be read before the answer is recorded, as `level` changes with it: a wrong answer after
    // 1 right of 2 lowers the share from 0.5 to 0.33, from A2 to A1.
    const entranceLevel = LEVELS[test.level];
    const skipsOral = request.answerStatus === LevelTestAnswerType.LEVEL_TEST_SKIP_ORAL;
    if (request.has('answer')) {
      // An answer sent again after it was recorded carries an old number, so it is refused and not
      // counted twice.
      if (request.exerciseSeq !== test.exerciseSeq) return refusal(`第 ${request.exerciseSeq} 题不是当前的题目`);
      if (!skipsOral) test.record(test.question!, request.answer);
    }
    // Skipping the oral part records nothing and leaves no exercise, which ends the test with the
    // level of the answers given so far.
    const exercise = skipsOral ? undefined : test.question;
    const response = RespOfGetLevelTestInfoV2.from({
      errNo: 0,
      testId: test.id,
      exerciseSeq: test.exerciseSeq,
      progress: Math.round((100 * test.verdicts.size) / QUESTION_COUNT),
      debugData: LevelTestDebugData.from({ entranceLevel, exportLevel: LEVELS[test.level] }),
      ...(exercise ? { exercise } : { finished: true, testResultSchema: finish(user, test, request) }),
    });
    if (response.finished) record.ending = response;
    return response;
  },
};

/** Returns the route of the result page. */
function finish(user: User, test: Placement, { enterFrom }: ReqOfGetLevelTestInfoV2): string {
  Object.assign(placementRecord(user), { unfinished: undefined, hasHistory: true });
  const level = LEVELS[test.level];
  // Only a learner who has not begun the course is moved.
  const course = progress(user);
  if (course.at === 0) course.at = course.stops.findIndex(({ lesson }) => lesson?.milestone.level === level);
  const isLanding = enterFrom === 'landing';
  if (isLanding) onboarding(user).progress = NewUserProgress.ProgressJoinCamp;
  return recordTestResult(user, {
    testName: '英语水平测试',
    verdict: `你的等级：${level}`,
    teacherMessage: ADVICE[test.level],
    takenAt: new Date(),
    answers: test.answersTo(test.verdicts.keys()),
    nextRoute: isLanding ? `//join_camp?${new URLSearchParams({ camp_url: CAMP_URL })}` : undefined,
  });
}
