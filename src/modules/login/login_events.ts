import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { redact } from '@/platform';

export type EventParams = Record<string, unknown>;

/** Leads the parameters of events from the login sheet. */
export const SHEET_PARAMS: EventParams = { page_name: 'login_page', is_new: '1' };

export function logEvent(event: string, params: EventParams): void {
  void TallyoUtil.onEventV3(event, params);
}

export function logSheetEvent(event: string, params: EventParams): void {
  logEvent(event, { ...SHEET_PARAMS, ...params });
}

/** A login failed if it has a `reason`, even an empty one. */
export function logLoginResult(common: EventParams, path: string, reason?: string): void {
  const outcome = reason === undefined ? { result: 'success' } : { result: 'failed', reason: redact(reason) };
  logEvent('login_result', { ...common, login_path: path, ...outcome });
}
