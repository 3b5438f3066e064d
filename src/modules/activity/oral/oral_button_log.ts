import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import { ActivityType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { ActivityInherited } from '../activity_inherited';

type ButtonEvent = 'show' | 'click';

export function reTryLog(context: BuildContext, event: ButtonEvent, position: string): void {
  logButton(context, event, 'try_again', position);
}

export function skipLog(context: BuildContext, event: ButtonEvent, position: string): void {
  logButton(context, event, 'skip_oral', position);
}

/** Sends nothing outside a lesson. */
function logButton(context: BuildContext, event: ButtonEvent, content: string, position: string): void {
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
