import { askServer } from '@/infra/util/ask_server';
import {
  type AudioAnswer,
  type LessonID,
  ReqOfReportChivoxResult,
  type RespOfReportChivoxResult,
} from '@/protocol/common';

/** Has the server score a recording. Resolves with `undefined` if the request failed or was refused. */
export async function loadPhoneResult(
  originText: string,
  studyProgressId: bigint | undefined,
  lessonID: LessonID | undefined,
  audioAnswer: AudioAnswer,
): Promise<RespOfReportChivoxResult | undefined> {
  const request = ReqOfReportChivoxResult.from({
    originText,
    studyProgesssId: studyProgressId ?? 0n,
    lessonId: lessonID,
    audioAnswer,
  });
  const response = await askServer((api) => api.ReportChivoxResult(request));
  // An error response reads as "wrong, 0 points", which must not be held against the learner.
  return response?.errNo === 0 ? response : undefined;
}
