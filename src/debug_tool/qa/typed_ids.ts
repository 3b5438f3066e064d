/** Reads the ids that testers type. */
import { debugPrint } from '@/platform';
import { IMLessonType, LessonID, ReqOfGetCMSLessonDetail } from '@/protocol/common';

/** Accepts an optional "-" and decimal digits within the signed 64-bit range, and nothing else. */
export function parseInt64(text: string): bigint | undefined {
  if (!/^-?\d+$/.test(text)) return undefined;
  const value = BigInt(text);
  return BigInt.asIntN(64, value) === value ? value : undefined;
}

/** Numbers in a text that contains a space are exercise ids; any other text is a lesson id, exactly as typed. */
export function lessonRequestOf(text: string): ReqOfGetCMSLessonDetail {
  const pieces = text.includes(' ') ? text.split(' ').filter(Boolean) : [];
  if (pieces.length > 0) debugPrint(`exIds:[${pieces.join(', ')}]`);
  const exerciseIds = pieces.flatMap((piece) => {
    const id = parseInt64(piece.trim().replace(/^\+(?=\d)/, ''));
    if (id === undefined) debugPrint(`Skipped "${piece}", which is not an exercise id`);
    return id ?? [];
  });
  if (exerciseIds.length > 0) {
    debugPrint(`exerciseIds：[${exerciseIds.join(', ')}]`);
    return ReqOfGetCMSLessonDetail.from({ exerciseIds });
  }
  return ReqOfGetCMSLessonDetail.from({ lessonId: LessonID.from({ id: text, type: IMLessonType.LESSON_TYPE_MAIN }) });
}
