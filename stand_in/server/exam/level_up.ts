/** The level-up test before a milestone: a written and an oral part. Passing it moves the learner on along the map. */
import {
  type Activity,
  AdvanceTestPart,
  AdvanceTestPartType,
  Certificate,
  IMLessonType,
  LessonID,
  RespOfAdvanceTestPreview,
  RespOfAdvanceTestResult,
  RespOfGetAdvanceTestInfo,
  RespOfSubmitUserAnswer,
  TestPartStatus,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import { TEACHER } from '../cast';
import type { Milestone } from '../course/course';
import { moveOn, progress } from '../course/progress';
import { addNotices } from '../home_notices';
import type { Answers } from '../operations';
import { recordTestResult } from '../web/test_result';
import type { User } from '../world';
import { Attempt, exitReasons } from './attempt';
import { LEVELS, questions, WRITTEN_KINDS } from './questions';

const { PartTypeAllTest, PartTypeWritingTest, PartTypeOralTest } = AdvanceTestPartType;
/**
 * Compared with the rounded percentage, and also shown to the learner in the texts below.
 */
const PASS_PERCENT = 60;
/** The developer tools open this test's result. It is made up, and moves nobody on the map. */
const SAMPLE_TEST_ID = 692n;
const PARTS = [
  {
    partType: PartTypeWritingTest,
    partName: '笔试',
    desc: '词汇、语法和听力',
    estimateTime: 300,
    icon: 'module-grammar',
  },
  {
    partType: PartTypeOralTest,
    partName: '口语',
    desc: '朗读、填空和复述',
    estimateTime: 120,
    icon: 'module-dialogue',
  },
];

/**
 * Goes by level alone, so milestones of one level share their questions whatever their stage. A
 * level that is not in LEVELS gives -1, which is raised to 0 and takes the first set.
 */
export const questionsOfMilestone = ({ level }: Milestone) => questions[Math.max(0, LEVELS.indexOf(level))];

class LevelUp extends Attempt {
  /** Set by the first request for it, which ends the attempt. */
  result?: RespOfAdvanceTestResult;

  constructor(readonly milestone: Milestone) {
    super();
  }

  /**
   * A question belongs to a part by its place in the set: those before WRITTEN_KINDS are written,
   * the rest oral. Reordering a set therefore moves questions between the parts. Verdicts are
   * looked up by the question object itself, so a copy of a question would count as unanswered.
   */
  unanswered(part: AdvanceTestPartType): Activity[] {
    return questionsOfMilestone(this.milestone).filter((question, kind) => {
      const ownPart = kind < WRITTEN_KINDS ? PartTypeWritingTest : PartTypeOralTest;
      return [PartTypeAllTest, ownPart].includes(part) && !this.verdicts.has(question);
    });
  }
}

const newAttempts = (): LevelUp[] => [];
const findAttempt = (user: User, testId: bigint) => user.part(newAttempts).find(({ id }) => id === testId);

/** The index of the stop of the learner's next test; of the last one if they have passed them all. */
export function nextTestStop(user: User): number {
  const { stops, at } = progress(user);
  // A learner who already stands on a test gets that one, because the search includes at. The
  // course needs at least one stop without a lesson, or the result is -1.
  const next = stops.findIndex(({ lesson }, index) => !lesson && index >= at);
  return next >= 0 ? next : stops.findLastIndex(({ lesson }) => !lesson);
}

const nextMilestone = (user: User) => progress(user).stops[nextTestStop(user)].milestone;
const nameOf = ({ level, stage }: Milestone) => `${level}·${stage}级测试`;

export const levelUpAnswers: Answers = {
  AdvanceTestPreview(_, user) {
    const milestone = nextMilestone(user);
    const latest = user.part(newAttempts).at(-1);
    // Only the newest attempt can be resumed, and only while it has no result and belongs to the
    // milestone that is next for the learner.
    const unfinished = latest?.milestone === milestone && !latest.result ? latest : undefined;
    // Without an unfinished attempt this compares undefined with 0, so no part counts as finished
    // and the first one becomes current.
    const isFinished = (part: AdvanceTestPartType) => unfinished?.unanswered(part).length === 0;
    const current = PARTS.find(({ partType }) => !isFinished(partType));
    const parts = PARTS.map((part) => {
      const { icon, ...fields } = part;
      const pending = part === current ? TestPartStatus.TestPartStatusDoing : TestPartStatus.TestPartStatusUnStart;
      const partStatus = isFinished(part.partType) ? TestPartStatus.TestPartStatusFinish : pending;
      return AdvanceTestPart.from({ ...fields, partStatus, iconUrl: pictureUrl(icon) });
    });
    return RespOfAdvanceTestPreview.from({
      errNo: 0,
      title: nameOf(milestone),
      desc: `分笔试和口语两部分，正确率达到 ${PASS_PERCENT}% 即可晋级。`,
      parts,
      testId: unfinished?.id,
      lessonId: LessonID.from({ id: String(milestone.id), type: IMLessonType.LESSON_TYPE_ADVANCE_TEST }),
      answerProgress: unfinished?.verdicts.size ?? 0,
      feedBack: exitReasons,
      totalExerciseCnt: questionsOfMilestone(milestone).length,
      levelName: milestone.level,
    });
  },

  GetAdvanceTestInfo({ testId, partType }, user) {
    // A testId of 0 starts a new attempt; any other must be one of this learner's. An attempt that
    // has its result is refused below, so a finished test cannot be answered again.
    const test = testId === 0n ? new LevelUp(nextMilestone(user)) : findAttempt(user, testId);
    if (!test || test.result) return RespOfGetAdvanceTestInfo.from({ errNo: 1, errTips: '没有这次测试' });
    if (testId === 0n) user.part(newAttempts).push(test);
    // A part that was answered, but left before its result, is taken again.
    if (test.unanswered(partType).length === 0) {
      // The fresh attempt has no verdicts, so it lists all questions of the part. Just these are
      // cleared, and the answers to the other part stay.
      for (const question of new LevelUp(test.milestone).unanswered(partType)) test.verdicts.delete(question);
    }
    return RespOfGetAdvanceTestInfo.from({ errNo: 0, testId: test.id, exercises: test.unanswered(partType) });
  },

  SubmitUserAnswer({ testId, answers }, user) {
    const test = findAttempt(user, testId);
    // The developer tools' runs belong to no test.
    if (!test) return RespOfSubmitUserAnswer.from({ errNo: 0, testId });
    for (const answer of answers) {
      // Searching among the unanswered questions refuses both a repeated answer and an id from
      // another set. Answers earlier in the same request remain recorded.
      const question = test.unanswered(PartTypeAllTest).find(({ id }) => id === answer.activityId);
      if (!question) return RespOfSubmitUserAnswer.from({ errNo: 1, errTips: '这道题已经答过了' });
      test.record(question, answer);
    }
    return RespOfSubmitUserAnswer.from({ errNo: 0, testId });
  },

  AdvanceTestResult({ testId }, user) {
    // Goes straight to resultOf() and not through finish(), which would call pass(). The made-up
    // attempt is not added to the learner's list either.
    if (testId === SAMPLE_TEST_ID) return resultOf(user, flawlessAttempt(user));
    const test = findAttempt(user, testId);
    if (!test) return RespOfAdvanceTestResult.from({ errNo: 1, errTips: '没有这次测试' });
    // The first request works out the result and stores it; later ones get the same object. This
    // keeps pass() and its notices from running twice for one attempt.
    test.result ??= finish(user, test);
    return test.result;
  },
};

function flawlessAttempt(user: User): LevelUp {
  const test = new LevelUp(nextMilestone(user));
  for (const question of test.unanswered(PartTypeAllTest)) test.verdicts.set(question, true);
  return test;
}

function finish(user: User, test: LevelUp): RespOfAdvanceTestResult {
  const result = resultOf(user, test);
  if (result.testResult) pass(user, test.milestone);
  return result;
}

function resultOf(user: User, test: LevelUp): RespOfAdvanceTestResult {
  const { milestone } = test;
  const asked = questionsOfMilestone(milestone);
  // Divides by all questions of the set, so unanswered ones lower the rate. With 12 questions, 7
  // right gives 58 and fails, while 8 gives 67 and passes.
  const correctRate = Math.round((100 * test.rightCount) / asked.length);
  const isPassed = correctRate >= PASS_PERCENT;
  const testName = nameOf(milestone);
  const teacherMessage = isPassed
    ? '恭喜你通过了测试！新的课程已经为你打开。'
    : `正确率达到 ${PASS_PERCENT}% 就能通过。看看错题，复习一下再来试试吧。`;
  // Built for every result, but attached below only to a passed test of the stage that opens a
  // level.
  const certificate = Certificate.from({
    title: '等级证书',
    desc: `已通过${testName}，具备学习 ${milestone.level}·${milestone.stage}级课程的能力，特发此证。`,
    teacher: TEACHER,
    certificateIntro: '这是为你颁发的证书！',
  });
  // levelId counts from 1 in the order of LEVELS. Creating the response also records the detailed
  // result through recordTestResult(), so each call of resultOf() leaves a record.
  return RespOfAdvanceTestResult.from({
    errNo: 0,
    testId: test.id,
    testResult: isPassed,
    correctRate,
    testName,
    avatarUrl: pictureUrl(`${TEACHER}-portrait`),
    teacherMessage,
    // Only the test that opens a level earns one.
    certificate: isPassed && milestone.stage === '初' ? certificate : undefined,
    levelId: LEVELS.indexOf(milestone.level) + 1,
    resultDetailSchema: recordTestResult(user, {
      testName,
      verdict: isPassed ? '已成功通过' : '很遗憾未通过',
      teacherMessage,
      takenAt: new Date(),
      answers: test.answersTo(asked),
    }),
  });
}

function pass(user: User, milestone: Milestone): void {
  const course = progress(user);
  const stop = course.stops.findIndex((one) => one.milestone === milestone);
  // A learner who is already past this test stays where they are and gets no notice, so finishing
  // an old attempt late cannot take them back.
  if (course.at > stop) return;
  // The learner may still be at a lesson before the test. Placing them on the test's own stop
  // first makes moveOn() continue from there, and the lessons in between are skipped.
  Object.assign(course, { at: stop, isOnEdge: false });
  moveOn(course);
  addNotices(user, { popUp: milestone.stage === '初' ? 'level_done' : 'milestone_done' });
}
