import { unixSeconds } from '@/infra/util/date_utils';
import { type Activity, ExerciseAnswer, ExerciseScene } from '@/protocol/common';
import type { ActivityInherited, SubmitAnswerOptions } from '../../activity_inherited';

type AnswerFields = Partial<Pick<ExerciseAnswer, 'answerTime' | 'optionAnswer' | 'audioAnswer'>>;

/** Hands an answer given inside a video to the lesson player, which keeps it out of the run of correct answers. */
export function submitVideoAnswer(
  lesson: ActivityInherited | undefined,
  activity: Activity,
  fields: AnswerFields,
  verdict: Pick<SubmitAnswerOptions, 'isCorrect' | 'isFinal'>,
): void {
  const { exerciseId, exerciseType, isAdaptiveExercise } = activity.exerciseActivity.exercise;
  const answer = ExerciseAnswer.from({
    exerciseId,
    exerciseType,
    activityId: activity.id,
    activityType: activity.type,
    answerTimestampUnixSec: BigInt(unixSeconds()),
    exerciseScene: ExerciseScene.EXERCISE_SCENE_EXPLAIN,
    ...fields,
  });
  void lesson?.submitAnswer(answer, { ...verdict, isAdaptiveExercise, isVideoInsert: true });
}
