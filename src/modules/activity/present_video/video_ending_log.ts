import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { LessonTagType } from '@/protocol/common';
import type { ActivityModel } from '../data/activity_model';
import { runParams } from '../monitor/activity_log';

/** Reports the choice made in a video's ending dialog. Unlike in other events, `is_new` follows the lesson's tag. */
export function handleEventLog(content: 'play_again' | 'review_point' | 'begin_study', model: ActivityModel): void {
  const { title, tagType } = model.data;
  void TallyoUtil.onEventV3('click', {
    target_type: 'button',
    content,
    ...runParams(model),
    lesson_name: title,
    is_new: tagType === LessonTagType.LESSON_TAG_TYPE_NEW ? '1' : '0',
  });
}
