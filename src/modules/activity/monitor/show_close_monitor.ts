/** Raises an alarm when one activity is shown again and again without being closed, across all players. */
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { debugPrint } from '@/platform';
import { type Activity, ActivityType, type LessonID } from '@/protocol/common';

const WINDOW_MS = 120_000;
const ALARM_REPEATS = 3;

let watched: { id: string; firstShowTime: number; repeats: number } | undefined;

export function showActivityMonitor({ id, type }: Activity, lessonId: LessonID): void {
  const now = Date.now();
  if (watched?.id !== id) {
    watched = { id, firstShowTime: now, repeats: 0 };
    return;
  }
  if (now - watched.firstShowTime < WINDOW_MS) watched.repeats++;
  if (watched.repeats < ALARM_REPEATS) return;
  watched = undefined;
  const params = { act_id: id, act_type: ActivityType[type], lesson_id: lessonId.id };
  LessonMonitor.report('show_close_count_exception', params);
  debugPrint('report show_close_count_exception');
}

/** Further shows of a closed activity are not counted until another one has been shown. */
export function closeActivityMonitor({ id }: Activity): void {
  if (watched?.id === id) watched = { id, firstShowTime: 0, repeats: 0 };
}
