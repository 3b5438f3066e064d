/** The analytics events of the video's controls. Outside a lesson they carry only their fixed parameters. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import type { BuildContext } from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import { activityType } from '../../monitor/activity_log';

function activityParams({ data, currentActivity: { activity } }: ActivityInherited) {
  return { lesson_type: logLessonType(data.id), activity_id: activity.id, activity_type: activityType(activity) };
}

function operationLog(context: BuildContext, params: Record<string, string>): void {
  const lesson = ActivityInherited.of(context);
  // Unlike in other events, `lesson_id` is the whole message in its text form.
  const lessonParams = lesson && { lesson_id: lesson.data.id.toString(), ...activityParams(lesson) };
  void TallyoUtil.onEventV3('video_operation', { target_type: 'video_operation', ...params, ...lessonParams });
}

/** A tap on the video or a choice in the settings sheet. */
export function videoOperationLog(context: BuildContext, content: string): void {
  operationLog(context, { content, page_name: 'lesson' });
}

/** @param seconds how far the handle was dragged; negative for backwards */
export function videoSeekLog(context: BuildContext, seconds: number): void {
  operationLog(context, { content: seconds > 0 ? 'forward' : 'back', duration: String(Math.trunc(Math.abs(seconds))) });
}

/** The settings sheet was opened. */
export function videoPanelLog(context: BuildContext): void {
  const lesson = ActivityInherited.of(context);
  const lessonParams = lesson && {
    lesson_id: lesson.data.id.id,
    lesson_name: lesson.data.title,
    study_progress_id: String(lesson.studyProgressId),
    is_new: lesson.model.isNew ? '1' : '0',
    ...activityParams(lesson),
    rank: String(lesson.model.rank),
    enter_from: lesson.model.enterFrom,
  };
  const params = { target_type: 'panel', content: 'lesson_control', page_name: 'lesson', ...lessonParams };
  void TallyoUtil.onEventV3('show', params);
}
