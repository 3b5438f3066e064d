/** Reports lesson alarms to analytics, tagged with the current lesson and activity. */
import type { BuildContext } from '@/toolkit';
import { TallyoUtil } from './tallyo_util';

export class LessonMonitor {
  /** Set by the lesson player. Returns `act_id`, `act_type` and `lesson_id` of the activity enclosing `context`. */
  static trackInfo: (context?: BuildContext | null) => Record<string, string> = () => ({});

  static report(event: string, params: Record<string, unknown>): void {
    void TallyoUtil.onEventV3(event, params);
  }

  /** The current activity's ids replace parameters of the same name. */
  static reportAlarmInfo(event: string, params: Record<string, unknown>, context?: BuildContext | null): void {
    LessonMonitor.report(event, { ...params, ...LessonMonitor.trackInfo(context) });
  }
}
