/** Which page plays which activity. The player passes over an activity that has no row here. */
import type { ReactNode } from 'react';
import type { Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';
import type { ActivityModel } from './data/activity_model';
import { exerciseTypeOf } from './extension/activity_type';

export type ActivityPage = (activity: Activity, model: ActivityModel) => ReactNode;

const ACTIVITY_PAGES: Partial<Record<ActivityType, ActivityPage>> = {
  // Videos and notes
  // Oral dialogue
};

const EXERCISE_PAGES: Partial<Record<ExerciseTypeV2, ActivityPage>> = {
  // Answered by tapping
  // Answered by speaking
};

export function activityPageOf(activity: Activity): ActivityPage | undefined {
  const exerciseType = exerciseTypeOf(activity);
  return exerciseType === undefined ? ACTIVITY_PAGES[activity.type] : EXERCISE_PAGES[exerciseType];
}
