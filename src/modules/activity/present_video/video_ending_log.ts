import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { isNewLesson } from '@/modules/lesson/lesson_entry';
import type { ActivityModel } from '../data/activity_model';
import { runParams } from '../monitor/activity_log';

/** Reports the choice made in a video's ending dialog. Unlike in other events, `is_new` follows the lesson's tag. */
export function handleEventLog(content: 'play_again' | 'review_point' | 'begin_study', model: ActivityModel): void {
  void TallyoUtil.onEventV3('click', {
    target_type: 'button',
    content,
    ...runParams(model),
    lesson_name: model.data.title,
    is_new: isNewLesson(model.data) ? '1' : '0',
  });
}
