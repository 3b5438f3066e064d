/** What a running lesson or test tells the server. None of these rejects, so callers may fire and forget. */

import { askServer } from '@/infra/util/ask_server';
import { MirelUtil } from '@/infra/util/log/mirel_util';
import { debugPrint } from '@/platform';
import type { RynClientApi } from '@/protocol/client';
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

const LOG_TAG = 'ActivityReport';

async function send<T>(
  before: string,
  after: string,
  call: (api: RynClientApi) => Promise<T | undefined>,
): Promise<T | undefined> {
  MirelUtil.info(LOG_TAG, before);
  const response = await askServer(call);
  const line = `${after}${response ?? null}`;
  debugPrint(line);
  MirelUtil.info(LOG_TAG, line);
  return response;
}

export function submitUserAnswer(
  lessonId: LessonID,
  studyProgressId: bigint,
  answer: ExerciseAnswer,
  { isFinal = false, isAdaptiveExercise = false },
): Promise<RespOfSubmitUserAnswerV2 | undefined> {
  const values = { lessonId, answer, studyProgressId, isAdaptiveExercise, isLastChance: isFinal };
  return send(`submitUserAnswer:${lessonId} ${studyProgressId}`, 'submitUserAnswerResp: ', (api) =>
    api.SubmitUserAnswerV2(ReqOfSubmitUserAnswerV2.from(values)),
  );
}

export function reportStudyProgress(request: ReqOfReportStudyProgress): Promise<RespOfReportStudyProgress | undefined> {
  const { lessonId, studyProgressId, isModuleComplete } = request;
  return send(
    `reportStudyProgress:${lessonId} ${studyProgressId} ${isModuleComplete}`,
    'reportStudyProgressResp:',
    (api) => api.ReportStudyProgress(request),
  );
}

/** @param start seconds since the epoch, like `end` */
export async function reportLessonStudyDuration(
  lessonId: LessonID,
  studyProgressId: bigint,
  start: number,
  end: number,
  activity?: Activity,
): Promise<void> {
  const request = durationRequest(lessonId, start, end, {
    studyProgressId,
    activityId: activity?.id,
    activityType: activity?.type,
  });
  await send(`reportLessonStudyDuration:${lessonId} ${studyProgressId}`, 'reportLessonStudyDurationResp:', (api) =>
    api.ReportLessonStudyDuration(request),
  );
}

/** @param start seconds since the epoch, like `end` */
export async function reportTestStudyDuration(
  lessonId: LessonID,
  testId: bigint,
  start: number,
  end: number,
): Promise<void> {
  await send(`reportTestStudyDuration:${lessonId} ${testId}`, 'reportTestStudyDurationResp:', (api) =>
    api.ReportLessonStudyDuration(durationRequest(lessonId, start, end, { testId })),
  );
}

export async function reportTerminateLessonEvent(lessonId: LessonID, { id, type }: Activity): Promise<void> {
  const request = ReqOfReportUserSpecialEvent.from({
    eventType: SpecialEventType.EVENT_TYPE_TERMINATE_LESSON,
    terminateLessonEvent: TerminateLessonEvent.from({ lessonId, activityId: id, activityType: type }),
  });
  const before = `reportTerminateLessonEvent:param:${lessonId} ${ActivityType[type]} ${id}`;
  await send(before, 'reportTerminateLessonEvent:', (api) => api.ReportUserSpecialEvent(request));
}

function durationRequest(
  lessonId: LessonID,
  start: number,
  end: number,
  subject: Partial<Pick<LessonStudyDuration, 'studyProgressId' | 'activityId' | 'activityType' | 'testId'>>,
): ReqOfReportLessonStudyDuration {
  const span = { startTime: BigInt(start), endTime: BigInt(end), lessonId: lessonId.id, ...subject };
  return ReqOfReportLessonStudyDuration.from({ studyDurations: [LessonStudyDuration.from(span)] });
}
