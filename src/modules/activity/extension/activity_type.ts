/** Predicates on the kind of an activity or lesson. */
import { type Activity, ActivityType, ExerciseTypeV2, IMLessonType } from '@/protocol/common';

/** The kind of exercise, or `undefined` for an activity that is not an exercise. */
export function exerciseTypeOf(activity: Activity): ExerciseTypeV2 | undefined {
  if (activity.type !== ActivityType.ACTIVITY_TYPE_EXERCISE) return undefined;
  return activity.exerciseActivity.exercise.exerciseType;
}

const isExercise = (type: ExerciseTypeV2) => (activity: Activity) => exerciseTypeOf(activity) === type;

export const isReadAfter = isExercise(ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER);
const isOralCloze = isExercise(ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE);
const isListeningRepeat = isExercise(ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT);
export const isVideoTextSingleSelection = isExercise(ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE);
export const isVideoTextAnySelection = isExercise(ExerciseTypeV2.EXERCISE_TYPE_SELECT_ANY);

/** Whether the activity is left out when the learner skips oral practice. */
export function isOralFilterActivity(activity: Activity): boolean {
  return (
    activity.type === ActivityType.ACTIVITY_TYPE_RECAP ||
    activity.type === ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE ||
    isReadAfter(activity) ||
    isOralCloze(activity) ||
    isListeningRepeat(activity)
  );
}

export const ActivityUtil = {
  /** Unlike `ActivityModel.isReview`, this includes the experience review. */
  isReviewLesson(type: IMLessonType | undefined): boolean {
    return (
      type === IMLessonType.LESSON_TYPE_REVIEW ||
      type === IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW ||
      type === IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW
    );
  },
};
