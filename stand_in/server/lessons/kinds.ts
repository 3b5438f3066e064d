/** The kinds of activity by name, for the panel and for tests. */
import { type Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';

export const activityKinds = [
  'scene_video',
  'present_video',
  'present_notes',
  'single_image_choice',
  'single_choice',
  'match_vocabulary',
  'assemble_vocabulary',
  'banked_cloze',
  'single_audio_choice',
  'read_after',
  'oral_cloze',
  'listening_repeat',
  'recap',
  'oral_dialogue',
] as const;

/** A "select_any" occurs only inside a video. */
export type ActivityKind = (typeof activityKinds)[number] | 'select_any';

export function kindOf({ type, exerciseActivity }: Activity): ActivityKind {
  const isExercise = type === ActivityType.ACTIVITY_TYPE_EXERCISE;
  const name = isExercise ? ExerciseTypeV2[exerciseActivity.exercise.exerciseType] : ActivityType[type];
  return name.replace(/^\w+?_TYPE_/, '').toLowerCase() as ActivityKind;
}
