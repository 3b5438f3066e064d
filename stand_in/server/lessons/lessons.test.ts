/*
 * Plays lessons through the same operations that the app calls and checks what the later replies
 * make of it. `play` starts a run and returns helpers bound to it, so a test reports progress or
 * submits answers and then asks again for the detail page, the home page or the report. The tests
 * thereby cover the chain from a single answer to accuracy, mastery, study time and the learner's
 * place in the course. The expected ids and numbers come from the sample learner and the sample
 * course, so a change to either shows up here.
 */
import { expect, test } from 'vitest';
import {
  type Activity,
  AdaptiveModel,
  AudioAnswer,
  ExerciseAnswer,
  IMLessonType,
  LessonID,
  LessonStudyDuration,
  LessonTagType,
  OptionAnswer,
  UserLessonModuleStatus,
  UserLessonStatus,
} from '@/protocol/common';
import { sampleCourse } from '../course/course';
import { checkInDays } from '../course/study_time';
import { testLearner } from '../testing';
import { steerLessons } from '.';
import { mainScripts } from './catalog';
import { kindOf } from './kinds';
import { lessonReport } from './report';

const { MODULE_STATUS_COMPLETED, MODULE_STATUS_STUDYING, MODULE_STATUS_UNCOMPLETED } = UserLessonModuleStatus;

/** Starts a lesson of the sample learner; by default the current one. */
function play(id = '210200202', type = IMLessonType.LESSON_TYPE_MAIN) {
  const { user, ask } = testLearner();
  const lessonId = LessonID.from({ id, type });
  // The run has to be started before the other helpers are used, since answers and progress are
  // filed under its id.
  const run = { lessonId, studyProgressId: ask('StartNewLesson', { lessonId }).studyProgesssId };
  // A function, not a value: each call asks again and so sees the progress made in the meantime.
  const detail = () => ask('GetLessonDetail', { lessonId });
  // One flat list over all the modules, so `activities[3]` is the fourth of the lesson, whichever
  // module holds it.
  const activities = detail().lesson.modules.flatMap((module) => module.activities);
  // Counts as the final try unless a test says otherwise, because follow-ups and tips come only
  // with that one.
  const submit = ({ id: activityId }: Activity, fields: Partial<ExerciseAnswer>, isLastChance = true) =>
    ask('SubmitUserAnswerV2', { ...run, isLastChance, answer: ExerciseAnswer.from({ activityId, ...fields }) });
  return { user, ask, run, detail, activities, submit };
}

/**
 * The answer carries its own solution, index 0, so these two work for any activity, whatever its
 * real options are.
 */
const picked = (index: number) => ({ optionAnswer: OptionAnswer.from({ refOptAnswer: [0], userOptAnswer: [index] }) });
const [right, wrong] = [picked(0), picked(1)];

test('reported progress unlocks the next module and shows on the home card', () => {
  const { ask, run, detail, activities } = play();
  // The first module has a single activity and is finished by the first report; the second report
  // leaves its module half done.
  for (const { id } of activities.slice(0, 2)) ask('ReportStudyProgress', { ...run, activityId: id });

  const { modules, studyProgressId } = detail().lesson;
  expect(studyProgressId).toBe(run.studyProgressId);
  expect(modules.slice(0, 3).map((one) => [one.studyStatus, one.isLocked, one.lastCompletedActivityId])).toEqual([
    [MODULE_STATUS_COMPLETED, false, activities[0].id],
    [MODULE_STATUS_STUDYING, false, activities[1].id],
    [MODULE_STATUS_UNCOMPLETED, true, ''],
  ]);
  expect(ask('HomeV2').card.lessonCard.uncompletedModule).toBe('知识讲解');
  // Another learner, who has started nothing, has no run: progress belongs to one user.
  expect(testLearner().ask('GetLessonDetail').lesson.studyProgressId).toBe(0n);
});

test('a final wrong answer brings its follow-up exercises once, with a tip', () => {
  const { activities, submit } = play();
  const [first, second] = activities.filter((one) => kindOf(one) === 'single_choice');
  // A wrong try with another chance left brings no exercises, and neither does a right final one.
  expect(submit(first, wrong, false).adaptiveExercises.backupExercises).toEqual([]);
  expect(submit(first, right).adaptiveExercises.backupExercises).toEqual([]);

  const { adaptiveExercises, feedbackTip } = submit(first, wrong);
  expect(adaptiveExercises.backupExercises[0].exerciseActivity.exercise.isAdaptiveExercise).toBe(true);
  expect(feedbackTip.tips).toContain('巩固练习');
  // The run remembers which activities were followed up, so the same mistake brings nothing the
  // second time.
  expect(submit(first, wrong).adaptiveExercises.backupExercises).toEqual([]);
  expect(submit(second, wrong).adaptiveExercises.model).toBe(AdaptiveModel.ADAPTIVE_MODEL_END);
});

test('the report, the check-in and the walk follow from what was played, also when requests are repeated', () => {
  const { user, ask, run, detail, activities, submit } = play();
  // Taken before playing, because only the difference of one day matters, not what the sample
  // learner already has.
  const checkIns = checkInDays(user).length;
  // Two choices and one spoken sentence: with the second answer wrong, 2 of 3 are right, which
  // rounds to the 67 below.
  submit(activities[3], right);
  submit(activities[4], wrong);
  const readAfter = activities.find((one) => kindOf(one) === 'read_after')!;
  submit(readAfter, { audioAnswer: AudioAnswer.from({ sorvexResultJson: '{"overall":88}' }) });
  const endTime = BigInt(Math.floor(Date.now() / 1000));
  // Ends now and lasts 360 seconds, so it counts towards today's study time.
  const span = LessonStudyDuration.from({ startTime: endTime - 360n, endTime, studyProgressId: run.studyProgressId });
  // The second round repeats both requests unchanged. It must not add the span again, check in
  // twice or move the learner on by another lesson.
  for (let time = 0; time < 2; time++) {
    ask('ReportLessonStudyDuration', { studyDurations: [span] });
    expect(ask('CompleteLesson', { ...run, continuousAcc: 1 })).toMatchObject({ accuracy: 67, studyTimeSec: 360 });
  }

  expect(lessonReport(user, String(run.studyProgressId))).toMatchObject({
    answered: 3,
    spoken: [{ sentence: 'Can I try on these 2 jackets?', score: 88 }],
    checkInDays: checkIns + 1,
  });
  const { milestoneMap, calendarEntrance } = ask('HomeV2');
  // The learner now stands at the next lesson. Of the 660 seconds 360 come from the span; counted
  // twice, it alone would make 720.
  expect([milestoneMap.userPosition.lessonId, calendarEntrance.userStudyDuration]).toEqual([210200203n, 660]);
  // Completing closes the run, so the detail has no progress id any more, while the report is
  // still reachable.
  expect(detail().lesson).toMatchObject({ tagType: LessonTagType.LESSON_TAG_TYPE_LEARNED, studyProgressId: 0n });
  expect(detail().studyReportSchema).toContain(String(run.studyProgressId));
});

test('a review raises the points answered right and lowers those answered wrongly', () => {
  const { ask, run, detail, activities, submit } = play('210200204', IMLessonType.LESSON_TYPE_REVIEW);
  // The review's four points, grouped by the three lessons that teach them.
  expect(detail().lesson.kpSources.map(({ knowledgePoints }) => knowledgePoints.length)).toEqual([2, 1, 1]);
  const lessonId = LessonID.from({ id: '210200204' });
  // The plain lesson with the same id points to the review left open. This works because it is the
  // last of its unit, where `alternativesTo` offers the review.
  expect(ask('GetLessonDetail', { lessonId }).uncompleteAiStudyProgressId).toBe(run.studyProgressId);

  for (const [at, answer] of [right, right, wrong, wrong].entries()) submit(activities[at], answer);
  const { partKps } = ask('CompleteLesson', run).reportSummary;
  // Compares only the direction of the change, so the size of a step may be tuned without touching
  // this test.
  expect(partKps.map(({ degree, previousDegree }) => Math.sign(degree - previousDegree))).toEqual([1, 1, -1, -1]);
  // A completed review does not move the learner: the current lesson is the same as before.
  expect(ask('HomeV2').milestoneMap.userPosition.lessonId).toBe(210200202n);
});

test('a tester can jump to an activity of the current lesson', () => {
  const { user, detail, activities } = play();
  steerLessons(user, { jumpTo: 'match_vocabulary' });
  const completed = detail().lesson.modules.map((module) => module.lastCompletedActivityId);
  // A jump marks what lies before its target as done: the first module up to activity 0, the
  // second up to 2, the third up to 4.
  expect(completed).toEqual([activities[0].id, activities[2].id, activities[4].id, '', '', '']);
  // The number counts from 1 and goes past the end, so the order is refused before a new run is
  // started.
  expect(() => steerLessons(user, { jumpTo: 99 })).toThrow('no activity 99');
});

test('every lesson of the course has activities and a handout; an unknown one is refused', () => {
  const { ask } = testLearner();
  for (const { id, english } of sampleCourse.milestones.flatMap(({ lessons }) => lessons)) {
    const lessonId = LessonID.from({ id: String(id) });
    expect(ask('GetLessonDetail', { lessonId }).lesson.modules.length).toBeGreaterThan(3);
    const { bubbleLists } = ask('GetLessonProfile', { lessonId });
    // Counts the sections that have cards. A lesson with a main script of its own must fill all
    // three, the others at least two.
    expect(bubbleLists.filter(({ msgs }) => msgs.length).length).toBeGreaterThanOrEqual(
      mainScripts.has(english) ? 3 : 2,
    );
  }
  expect(ask('GetLessonDetail', { lessonId: LessonID.from({ id: 'x' }) }).errNo).toBe(1);
});

test('the course material shows where the learner stands', () => {
  const { ask } = play();
  const { milestoneId, userUnits } = ask('GetUserMilestone');
  expect(milestoneId).toBe(21020n);
  // `play` has opened a run, which makes the current lesson "learning"; without one it would be
  // "last unlocked".
  expect(userUnits[1].lessons.slice(0, 3).map(({ status }) => status)).toEqual([
    UserLessonStatus.USER_LESSON_STATUS_UNLOCKED,
    UserLessonStatus.USER_LESSON_STATUS_LEARNING,
    UserLessonStatus.USER_LESSON_STATUS_LOCKED,
  ]);
  expect(ask('GetUserMilestone', { milestoneId: 20000n }).userUnits[0].lessons).toHaveLength(3);
});

test('a knowledge point of the course tree leads to a lesson of its exercises', () => {
  const { ask } = testLearner();
  // Taken by position from the tree, then followed as the tools do: from point to exercise ids,
  // and from those to a lesson.
  const [point] = ask('GetCMSLessonMeta').courseSummary[2].units[1].lessons[1].knowledgePoints;
  const { exerciseIds } = ask('GetExerciseIdsOfKP', { kpId: point.knowledgePointId });
  const { activities } = ask('GetCMSLessonDetail', { exerciseIds }).lesson.modules[0];
  expect(activities.map(({ exerciseActivity }) => exerciseActivity.exercise.knowledgePoints)).toEqual(
    exerciseIds.map(() => [point.desc]),
  );
  // No question has this id, so nothing is left to show and the call fails.
  expect(ask('GetCMSLessonDetail', { exerciseIds: [1n] }).errNo).toBe(1);
});
