/** Alarms about lesson videos that have no data or do not start. */
import type { StateClass } from '@/infra/base/state_class';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import type { ActivityModel } from '../data/activity_model';
import { activityParams } from './activity_log';

const BLOCK_CHECK_MS = 5000;

function report(event: string, model: ActivityModel): void {
  LessonMonitor.report(event, { target_type: 'exception', ...activityParams(model), lesson_name: model.data.title });
}

export function LessonExceptionLogMixin<B extends StateClass>(Base: B) {
  abstract class LessonExceptionLogState extends Base {
    private _cancelBlockCheck?: () => void;

    /** Reports the video as blocked unless `cancelBlockCheck` is called, or the view goes, within five seconds. */
    startBlockCheck(model: ActivityModel): void {
      this.cancelBlockCheck();
      this._cancelBlockCheck = this.after(BLOCK_CHECK_MS, () => report('lesson_video_block_exception', model));
    }

    cancelBlockCheck(): void {
      this._cancelBlockCheck?.();
    }

    videoDataExceptionLog(model: ActivityModel): void {
      report('lesson_video_data_exception', model);
    }
  }
  return LessonExceptionLogState;
}
