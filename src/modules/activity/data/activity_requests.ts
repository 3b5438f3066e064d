/** What a running lesson or test tells the server. None of these rejects, so callers may fire and forget. */

import { MirelUtil } from '@/infra/util/log/mirel_util';
import { sendWork } from '@/infra/util/send_work';
import type { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import {
  type Activity,
  ActivityType,
  type ExerciseAnswer,
  type LessonID,
  LessonStudyDuration,
  ReqOfReportLessonStudyDuration,
  type ReqOfReportStudyProgress,
  ReqOfReportUserSpecialEvent,
  ReqOfSubmitUserAnswerV2,
  type RespOfReportStudyProgress,
  type RespOfSubmitUserAnswerV2,
  SpecialEventType,
  TerminateLessonEvent,
} from '@/protocol/common';
import { answerReports, studyTimeReports } from './held_reports';

const LOG_TAG = 'ActivityReport';

/**
 * Takes a function instead of a promise so that the first line is logged before the request
 * starts. A missing response is logged as null but returned as undefined. Nothing is caught here:
 * a rejection from `send` would reach the caller, so every sender passed in must settle without
 * one.
 */
async function logged<T>(before: string, after: string, send: () => Promise<T | undefined>): Promise<T | undefined> {
  MirelUtil.info(LOG_TAG, before);
  const response = await send();
  const line = `${after}${response ?? null}`;
  debugPrint(line);
  MirelUtil.info(LOG_TAG, line);
  return response;
}

/**
 * Resolves with the response that `ActivityModel.trySelfAdaption` takes, or undefined if there is
 * none. The options object itself has no default, so callers pass at least `{}`, which means
 * neither final nor adaptive.
 */
export function submitUserAnswer(
  learner: Learner,
  lessonId: LessonID,
  studyProgressId: bigint,
  answer: ExerciseAnswer,
  { isFinal = false, isAdaptiveExercise = false },
): Promise<RespOfSubmitUserAnswerV2 | undefined> {
  // `isFinal` travels as `isLastChance`.
  const values = { lessonId, answer, studyProgressId, isAdaptiveExercise, isLastChance: isFinal };
  return logged(`submitUserAnswer:${lessonId} ${studyProgressId}`, 'submitUserAnswerResp: ', () =>
    answerReports.send(learner, ReqOfSubmitUserAnswerV2.from(values)),
  );
}

/**
 * The caller builds the whole request; this only logs it and sends it for the given learner.
 */
export function reportStudyProgress(
  learner: Learner,
  request: ReqOfReportStudyProgress,
): Promise<RespOfReportStudyProgress | undefined> {
  const { lessonId, studyProgressId, isModuleComplete } = request;
  const before = `reportStudyProgress:${lessonId} ${studyProgressId} ${isModuleComplete}`;
  return logged(before, 'reportStudyProgressResp:', () => sendWork(learner, (api) => api.ReportStudyProgress(request)));
}

/** @param start seconds since the epoch, like `end` */
export async function reportLessonStudyDuration(
  learner: Learner,
  lessonId: LessonID,
  studyProgressId: bigint,
  start: number,
  end: number,
  activity?: Activity,
): Promise<void> {
  // Without an activity, both activity fields are undefined and the time is tied only to the
  // lesson and its study progress.
  const request = durationRequest(lessonId, start, end, {
    studyProgressId,
    activityId: activity?.id,
    activityType: activity?.type,
  });
  await logged(`reportLessonStudyDuration:${lessonId} ${studyProgressId}`, 'reportLessonStudyDurationResp:', () =>
    studyTimeReports.send(learner, request),
  );
}

/** @param start seconds since the epoch, like `end` */
export async function reportTestStudyDuration(
  learner: Learner,
  lessonId: LessonID,
  testId: bigint,
  start: number,
  end: number,
): Promise<void> {
  // Shares the sender of lesson study time, but the record names the test in place of a study
  // progress.
  await logged(`reportTestStudyDuration:${lessonId} ${testId}`, 'reportTestStudyDurationResp:', () =>
    studyTimeReports.send(learner, durationRequest(lessonId, start, end, { testId })),
  );
}

export async function reportTerminateLessonEvent(
  learner: Learner,
  lessonId: LessonID,
  { id, type }: Activity,
): Promise<void> {
  const request = ReqOfReportUserSpecialEvent.from({
    eventType: SpecialEventType.EVENT_TYPE_TERMINATE_LESSON,
    terminateLessonEvent: TerminateLessonEvent.from({ lessonId, activityId: id, activityType: type }),
  });
  // `ActivityType[type]` looks the number up in reverse, so the log shows the member's name.
  const before = `reportTerminateLessonEvent:param:${lessonId} ${ActivityType[type]} ${id}`;
  await logged(before, 'reportTerminateLessonEvent:', () =>
    sendWork(learner, (api) => api.ReportUserSpecialEvent(request)),
  );
}

/**
 * Builds a request with a single time span, for a lesson or a test depending on `subject`.
 */
function durationRequest(
  lessonId: LessonID,
  start: number,
  end: number,
  subject: Partial<Pick<LessonStudyDuration, 'studyProgressId' | 'activityId' | 'activityType' | 'testId'>>,
): ReqOfReportLessonStudyDuration {
  // `BigInt` throws a RangeError on a fraction, so both times must be whole seconds: 1500 ms has
  // to be rounded before it gets here, not passed as 1.5. The record takes only the `id` inside
  // the `LessonID`, not the whole object.
  const span = { startTime: BigInt(start), endTime: BigInt(end), lessonId: lessonId.id, ...subject };
  return ReqOfReportLessonStudyDuration.from({ studyDurations: [LessonStudyDuration.from(span)] });
}
