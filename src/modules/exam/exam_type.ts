import { type Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';

/** The time limit of each kind of question, in seconds. */
export const TIME_LIMITS = {
  /** Text options. */
  choice1: 40,
  /** Picture options. */
  choice2: 40,
  /** Picture options for a spoken stem. */
  choice3: 40,
  /** Text options for a spoken stem. */
  choice4: 40,
  audioChoice: 60,
  fillWord: 40,
  fillChar: 30,
  clickMatch: 60,
  readAfter: 30,
  oralCloze: 60,
  listeningRepeat: 60,
  /** No view can show it. */
  empty: 5,
} as const;

export type ExamType = keyof typeof TIME_LIMITS;

export function examTypeOf({ type, exerciseActivity: { exercise } }: Activity): ExamType {
  if (type !== ActivityType.ACTIVITY_TYPE_EXERCISE) return 'empty';
  switch (exercise.exerciseType) {
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE:
      return exercise.singleTextChoice.audioSetm.vid ? 'choice4' : 'choice1';
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE:
      return exercise.singleImageChoice.audioSetm.vid ? 'choice3' : 'choice2';
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE:
      return 'audioChoice';
    case ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE:
      return 'fillWord';
    case ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY:
      return 'fillChar';
    case ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY:
      return 'clickMatch';
    case ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER:
      return 'readAfter';
    case ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE:
      return 'oralCloze';
    case ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT:
      return 'listeningRepeat';
    default:
      return 'empty';
  }
}

/** Keeps the activities that a question view can show. */
export function handleData(activities: readonly Activity[]): Activity[] {
  return activities.filter((activity) => examTypeOf(activity) !== 'empty');
}
