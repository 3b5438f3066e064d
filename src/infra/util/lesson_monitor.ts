/** Reports lesson alarms to analytics, tagged with the current lesson and activity. */
import type { BuildContext } from '@/toolkit';
import { TallyoUtil } from './tallyo_util';

export class LessonMonitor {
  /** Set by the lesson player. Returns `act_id`, `act_type` and `lesson_id` of the activity enclosing `context`. */
  static trackInfo: (context: BuildContext) => Record<string, string> = () => ({});

  static reportAlarmInfo(event: string, params: Record<string, unknown>, context: BuildContext): void {
    void TallyoUtil.onEventV3(event, { ...params, ...LessonMonitor.trackInfo(context) });
  }
}
