/** The operations of a lesson from its detail page to its completion. */
import {
  AiTip,
  KnowledgePointMasterDegree,
  LessonStudyReportSummary,
  RespOfCompleteLesson,
  RespOfGetLessonDetail,
  RespOfReportLessonStudyDuration,
  RespOfReportStudyProgress,
  RespOfStartNewLesson,
  RespOfSubmitUserAnswerV2,
} from '@/protocol/common';
import { addStudyTime } from '../course/study_time';
import type { Answers } from '../operations';
import { followUps } from './builders';
import { alternativesTo, lessonDetail, summaryOf } from './detail';
import { completeRun, findRun, lastCompletedRun, lessonFor, openRun, startRun } from './record';
import { reportRoute } from './report';
import { judge, type Result, type Run } from './run';

export const NO_SUCH_LESSON = { errNo: 1, errTips: '没有这节课' };

const PRAISED_STREAK = 3;

const newReportedSpans = () => new Set<string>();

export const playing: Answers = {
  GetLessonDetail({ lessonId }, user) {
    const lesson = lessonFor(user, lessonId);
    if (!lesson) return RespOfGetLessonDetail.from(NO_SUCH_LESSON);
    const alternatives = alternativesTo(lesson);
    // Keeps only reviews that have an open run: `false` and `undefined` both become an empty list,
    // which `flatMap` drops. With no such review the notice and the progress id stay unset.
    const openReview = alternatives.flatMap(({ id, isReview }) => (isReview && openRun(user, id)) || [])[0];
    const completed = lastCompletedRun(user, lesson.id);
    return RespOfGetLessonDetail.from({
      errNo: 0,
      lesson: lessonDetail(user, lesson),
      recommendLessons: alternatives.map(summaryOf),
      uncompleteAiStudyProgressId: openReview?.id,
      userNoticeToast: openReview && '你还有一节复习课没有完成',
      studyReportSchema: completed && reportRoute(completed),
    });
  },

  StartNewLesson({ lessonId }, user) {
    const lesson = lessonFor(user, lessonId);
    return RespOfStartNewLesson.from(
      lesson ? { errNo: 0, studyProgesssId: startRun(user, lesson).id } : NO_SUCH_LESSON,
    );
  },

  ReportStudyProgress({ studyProgressId, activityId }, user) {
    // An unknown run is passed over, and the app still gets errNo 0.
    findRun(user, studyProgressId)?.completeActivity(activityId);
    return RespOfReportStudyProgress.from({ errNo: 0 });
  },

  SubmitUserAnswerV2({ studyProgressId, answer, isLastChance }, user) {
    const run = findRun(user, studyProgressId);
    // With a run, the answer is recorded and judged in one step. Without a run, or when `record`
    // returns nothing, the answer is only judged: the app learns whether it was right, but nothing
    // is kept.
    const result = run?.record(answer, isLastChance);
    const { isCorrect, score } = result ?? judge(answer);
    const response = RespOfSubmitUserAnswerV2.from({ errNo: 0, isCorrect, score });
    // Earlier tries get the bare verdict. Follow-ups and tips wait for the last chance.
    if (!run || !result || !isLastChance) return response;

    // Three conditions: the answer is wrong, this run has not followed up the activity yet, and
    // there is an exercise for it.
    const followUp = isCorrect || run.followedUp.has(answer.activityId) ? undefined : followUps.get(answer.activityId);
    if (followUp) {
      // Marked on first use, so a repeated wrong answer gets the ordinary remark and no second
      // exercise.
      run.followedUp.add(answer.activityId);
      response.adaptiveExercises = followUp;
    }
    const tips = followUp ? '别灰心，我为你加了一道巩固练习' : remarkOn(result, run);
    if (tips) response.feedbackTip = AiTip.from({ tips });
    return response;
  },

  ReportLessonStudyDuration({ studyDurations }, user) {
    // Has to be the same set on each call for this user, since it is what recognises a span sent
    // again.
    const reported = user.part(newReportedSpans);
    for (const { startTime, endTime, studyProgressId, activityId } of studyDurations) {
      // The same start, end and activity make the same span, so a repeated request adds no time.
      const span = `${startTime} ${endTime} ${activityId}`;
      // An empty or backward span is skipped without being remembered.
      if (endTime <= startTime || reported.has(span)) continue;
      reported.add(span);
      const seconds = Number(endTime - startTime);
      // Times arrive in seconds, while `Date` takes milliseconds. The time is booked on the moment
      // the span ended, and it counts for the learner even if the run is unknown.
      addStudyTime(user, seconds, new Date(Number(endTime) * 1000));
      const run = findRun(user, studyProgressId);
      if (run) run.seconds += seconds;
    }
    return RespOfReportLessonStudyDuration.from({ errNo: 0 });
  },

  CompleteLesson({ lessonId, studyProgressId, continuousAcc }, user) {
    const lesson = lessonFor(user, lessonId);
    if (!lesson) return RespOfCompleteLesson.from(NO_SUCH_LESSON);
    // The developer tools play without a run, and a restart of this server forgets the open ones.
    const run = findRun(user, studyProgressId) ?? startRun(user, lesson);
    // Comes before the reads below, as it fills in `completion`, from which the mastery of the
    // points is taken.
    completeRun(user, run, continuousAcc);
    const { accuracy, seconds } = run;
    // Stays undefined if the run has no completion.
    const partKps = run.completion?.mastery.map(({ point, before, after }) => {
      return KnowledgePointMasterDegree.from({ knowledgePoint: point, previousDegree: before, degree: after });
    });
    // Prepared in either case, but only a review sends it.
    const summary = { lessonId, accuracy, continuousAcc, studyDurationSec: seconds, partKps };
    return RespOfCompleteLesson.from({
      errNo: 0,
      accuracy,
      continuousAcc,
      studyTimeSec: seconds,
      target: lesson.script.goal,
      h5ReportSchema: reportRoute(run),
      reportSummary: lesson.isReview ? LessonStudyReportSummary.from(summary) : undefined,
    });
  },
};

/** The teacher remarks on a mistake, a second try and a streak; an ordinary right answer needs no words. */
function remarkOn({ isCorrect, attempts }: Result, { streak }: Run): string | undefined {
  // Called after the answer was recorded, so `attempts` and `streak` already include it. The order
  // sets the priority: a right second try gets its own remark even when it also completes a
  // streak.
  if (!isCorrect) return '这个知识点有点难，复习时我们再练';
  if (attempts > 1) return '这次对了，再试一次果然有用';
  // Praise comes at 3, 6, 9 and so on; a streak of 4 leaves a remainder of 1, and the reply goes
  // without a tip.
  return streak % PRAISED_STREAK === 0 ? `连续答对 ${streak} 题，真棒！` : undefined;
}
