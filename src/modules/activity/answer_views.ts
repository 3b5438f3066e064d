/** The lesson's answer views and progress line, which the level tests build on. */
export { LineProgress } from './progress/line_progress';
export {
  type AnswerAudioOptionModel,
  AnswerAudioSelectionWidget,
  Speaker,
} from './widget/answer/answer_audio_selection';
export {
  ANSWER_MARGIN,
  type AnswerWidget,
  ChoiceAnswerWidget,
  OptionColumn,
  withResultAnimation,
} from './widget/answer/answer_base';
export { AnswerCharacterSelectionWidget, fillInExerciseOf } from './widget/answer/answer_character_selection';
export { type AnswerDispelOptionModel, AnswerDispelWidget } from './widget/answer/answer_dispel';
export {
  AnsweredStatus,
  ChoiceOptionModel,
  type ExerciseCharacterOptionModel,
  isBlankRight,
} from './widget/answer/option_models';
export { Outlined } from './widget/answer/outlined';
