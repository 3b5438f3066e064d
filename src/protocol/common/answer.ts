// Generated from proto/answer.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { ChivoxSpecialWord, OralKeyWord } from './common';
import { ExerciseOptionV2 } from './exercise';
import { ActivityType, ExerciseScene, ExerciseTypeV2 } from './learning_enums';

export class ExerciseAnswer extends Message {
  declare static readonly empty: ExerciseAnswer;
  declare exerciseId: bigint;
  declare activityId: string;
  declare exerciseType: ExerciseTypeV2;
  declare activityType: ActivityType;
  /** The number of the attempt, from 1. */
  declare answerTime: number;
  declare answerTimestampUnixSec: bigint;
  declare optionAnswer: OptionAnswer;
  declare audioAnswer: AudioAnswer;
  declare exerciseScene: ExerciseScene;
  /** The learner refused to answer, or the time ran out. */
  declare uncertainOption: boolean;
}

export class OptionAnswer extends Message {
  declare static readonly empty: OptionAnswer;
  /** The exercise's options as they were received. */
  options: ExerciseOptionV2[] = [];
  /** The right answer: indices of options. */
  refOptAnswer: number[] = [];
  /** The learner's answer in the same form; -1 for an empty blank. */
  userOptAnswer: number[] = [];
}

/** One of the two results is set, by the engine that scored the recording. */
export class AudioAnswer extends Message {
  declare static readonly empty: AudioAnswer;
  declare chivoxResultJson: string;
  /** What the learner was to say. */
  declare refText: string;
  keyWords: OralKeyWord[] = [];
  specialWords: ChivoxSpecialWord[] = [];
  declare sorvexResultJson: string;
}

defineMessage(ExerciseAnswer, 'ExerciseAnswer', [
  [1, 'exerciseId', 'int64'],
  [2, 'activityId', 'string'],
  [3, 'exerciseType', ExerciseTypeV2],
  [5, 'activityType', ActivityType],
  [6, 'answerTime', 'int32'],
  [7, 'answerTimestampUnixSec', 'int64'],
  [8, 'optionAnswer', OptionAnswer],
  [9, 'audioAnswer', AudioAnswer],
  [10, 'exerciseScene', ExerciseScene],
  [11, 'uncertainOption', 'bool'],
]);
defineMessage(OptionAnswer, 'OptionAnswer', [
  [1, 'options', [ExerciseOptionV2]],
  [2, 'refOptAnswer', ['int32']],
  [3, 'userOptAnswer', ['int32']],
]);
defineMessage(AudioAnswer, 'AudioAnswer', [
  [1, 'chivoxResultJson', 'string'],
  [2, 'refText', 'string'],
  [3, 'keyWords', [OralKeyWord]],
  [4, 'specialWords', [ChivoxSpecialWord]],
  [5, 'sorvexResultJson', 'string'],
]);
