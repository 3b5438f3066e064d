import { askServer } from '@/infra/util/ask_server';
import {
  type AudioAnswer,
  type LessonID,
  ReqOfReportChivoxResult,
  type RespOfReportChivoxResult,
} from '@/protocol/common';

/**
 * Has the server score a recording. Resolves with `undefined` if the request failed, was refused or timed out; `onLate`
 * receives a score that arrives after that.
 */
export async function loadPhoneResult(
  originText: string,
  studyProgressId: bigint | undefined,
  lessonID: LessonID | undefined,
  audioAnswer: AudioAnswer,
  onLate: (result: RespOfReportChivoxResult) => void,
): Promise<RespOfReportChivoxResult | undefined> {
  const request = ReqOfReportChivoxResult.from({
    originText,
    studyProgesssId: studyProgressId ?? 0n,
    lessonId: lessonID,
    audioAnswer,
  });
  // An error response reads as "wrong, 0 points", which must not be held against the learner.
  const isScored = ({ errNo }: RespOfReportChivoxResult) => errNo === 0;
  const response = await askServer((api) => api.ReportChivoxResult(request), {
    onLate: (late) => isScored(late) && onLate(late),
  });
  return response && isScored(response) ? response : undefined;
}
