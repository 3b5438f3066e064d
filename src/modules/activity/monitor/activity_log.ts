/** The analytics events of a lesson's activities. Each describes the activity that is current when it is called. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import { Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';
import type { PlayedActivity, PlayedExercise } from '../activity_pages';
import type { ActivityModel } from '../data/activity_model';
import { exerciseTypeOf } from '../extension/activity_type';
import { closeActivityMonitor, showActivityMonitor } from './show_close_monitor';

/** The answer summary that an activity page hands over when it closes. */
export interface ActivityLogResult {
  /** The answer as shown; empty for oral answers. */
  selectedAnswer: string;
  /** The oral score as a whole number. */
  score?: number;
  /** 1 right, 0 wrong. */
  result: number;
}

const ACTIVITY_NAMES: Partial<Record<ActivityType, string>> = {
  [ActivityType.ACTIVITY_TYPE_SCENE_VIDEO]: 'dialogue_video',
  [ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO]: 'present_video',
  [ActivityType.ACTIVITY_TYPE_PRESENT_NOTES]: 'present_notes',
  [ActivityType.ACTIVITY_TYPE_RECAP]: 'recap',
  [ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE]: 'speak_fill',
} satisfies Record<PlayedActivity, string> & Partial<Record<ActivityType, string>>;

const EXERCISE_NAMES: Partial<Record<ExerciseTypeV2, string>> = {
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE]: 'single_choice_text',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE]: 'single_choice_pic',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE]: 'single_choice_audio',
  [ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE]: 'click_fill',
  [ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY]: 'word_fragments',
  [ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY]: 'click_match',
  [ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER]: 'read_after',
  [ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE]: '',
  [ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT]: '',
} satisfies Record<PlayedExercise, string>;

/** The analytics name of an activity's kind; empty for kinds without one. */
export function activityType(activity: Activity): string {
  const exerciseType = exerciseTypeOf(activity);
  return (exerciseType === undefined ? ACTIVITY_NAMES[activity.type] : EXERCISE_NAMES[exerciseType]) ?? '';
}

function currentOf(model: ActivityModel): Activity {
  return model.currentActivity()?.activity ?? new Activity();
}

/** The ids that an alarm carries. */
export function trackInfo(model: ActivityModel): Record<string, string> {
  const activity = model.currentActivity()?.activity;
  return {
    ...(activity && { act_id: activity.id, act_type: ActivityType[activity.type] }),
    lesson_id: model.data.id.id,
  };
}

/** The parameters that say which activity of which lesson is showing. */
export function activityParams(model: ActivityModel) {
  const activity = currentOf(model);
  return {
    enter_from: model.enterFrom,
    lesson_id: model.data.id.id,
    lesson_type: logLessonType(model.data.id),
    activity_id: activity.id,
    activity_type: activityType(activity),
    rank: model.rank,
  };
}

/** `activityParams` and those of the run. */
export function runParams(model: ActivityModel) {
  return {
    ...activityParams(model),
    is_new: model.isNew ? '1' : '0',
    study_progress_id: String(model.data.studyProgressId),
  };
}

function exerciseParams(activity: Activity) {
  if (activity.type !== ActivityType.ACTIVITY_TYPE_EXERCISE) return {};
  // `exercise_type` has always carried the activity's type, and the reports rely on that.
  return {
    exercise_id: String(activity.exerciseActivity.exercise.exerciseId),
    exercise_type: ActivityType[activity.type],
  };
}

function log(event: string, targetType: string, model: ActivityModel, params: Record<string, unknown> = {}): void {
  const common = { target_type: targetType, ...runParams(model), lesson_name: model.data.title };
  void TallyoUtil.onEventV3(event, { ...common, ...params });
}

export function showActivity(model: ActivityModel): void {
  const activity = currentOf(model);
  log('show', 'activity', model, exerciseParams(activity));
  showActivityMonitor(activity, model.data.id);
}

/** @param duration in seconds */
export function closeActivity(model: ActivityModel, duration: number, result?: ActivityLogResult): void {
  const activity = currentOf(model);
  const answer = result && {
    question_answer: result.selectedAnswer,
    question_score: result.score ?? null,
    result: result.result,
  };
  log('close', 'activity', model, { duration, ...exerciseParams(activity), ...answer });
  closeActivityMonitor(activity);
}

export function exitLog(model: ActivityModel): void {
  log('exit', 'activity', model);
}

export function replayLog(model: ActivityModel): void {
  log('click', 'repeat_activity', model);
}

export function showRetrieveDialog(model: ActivityModel): void {
  log('show', 'popup', model, { content: 'lesson_retrieve' });
}

export function clickRetrieveDialog(model: ActivityModel, stay: boolean): void {
  log('click', 'button', model, { content: stay ? 'still_study' : 'study_later' });
}

/** A button of a message list was tapped. */
export function messageAppearLog(content: string, model: ActivityModel): void {
  void TallyoUtil.onEventV3('click', { target_type: 'button', content, ...runParams(model) });
}
