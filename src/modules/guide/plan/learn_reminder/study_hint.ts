/** Shared by the reminder page and its dialogs. */
import { Palette } from '@/constants/palette';
import { askServer } from '@/infra/util/ask_server';
import { ReqOfGetPlanStudyHint, type RespOfGetPlanStudyHint } from '@/protocol/common';

export const REMINDER_DIVIDER = Palette.dividerLight;

/** Resolves with the stored reminder settings, or `undefined` after a failure or a refusal. */
export async function fetchStudyHint(): Promise<RespOfGetPlanStudyHint | undefined> {
  const response = await askServer((api) => api.PlanStudyHint(new ReqOfGetPlanStudyHint()));
  return response?.errNo === 0 ? response : undefined;
}
