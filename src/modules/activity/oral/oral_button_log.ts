import { TallyoUtil } from '@/infra/util/tallyo_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import { ActivityType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { ActivityInherited } from '../activity_inherited';

/** Reports the retry or the skip button. Sends nothing outside a lesson. */
export function oralButtonLog(
  context: BuildContext,
  event: 'show' | 'click',
  content: 'try_again' | 'skip_oral',
  position: string,
): void {
  const player = ActivityInherited.of(context);
  if (!player) return;
  const { activity } = player.currentActivity;
  void TallyoUtil.onEventV3(event, {
    target_type: 'button',
    content,
    // The whole message as text, not the bare id: the reports parse this form.
    lesson_id: String(player.data.id),
    lesson_type: logLessonType(player.data.id),
    activity_id: activity.id,
    activity_type: ActivityType[activity.type],
    position,
  });
}
