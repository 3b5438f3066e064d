/** Questions for the tests of the test page and its runs. The first option is always the right one. */
import {
  Activity,
  ActivityType,
  AssembleVocabularyExercise,
  BankedClozeExercise,
  BilingualText,
  ExerciseActivity,
  ExerciseOptionV2,
  ExerciseTypeV2,
  ExerciseV2,
  MatchVocabularyExercise,
  ReadAfterExercise,
  SingleAudioChoiceExercise,
  SingleImageChoiceExercise,
  SingleTextChoiceExercise,
  TextChunk,
  VideoStruct,
} from '@/protocol/common';

function question(id: string, exerciseType: ExerciseTypeV2, content: Partial<ExerciseV2>): Activity {
  const exercise = Object.assign(ExerciseV2.from({ exerciseId: 7n, exerciseType }), content);
  const exerciseActivity = ExerciseActivity.from({ exercise });
  return Activity.from({ id, type: ActivityType.ACTIVITY_TYPE_EXERCISE, exerciseActivity });
}

const optionsOf = (...texts: string[]) =>
  texts.map((text) => ExerciseOptionV2.from({ text, video: VideoStruct.from({ vid: text }) }));

const choiceOf = (id: string) => ({
  textStem: BilingualText.from({ english: `Question ${id}` }),
  options: optionsOf('right', 'wrong'),
});

export const textQuestion = (id: string, vid = '') =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE, {
    singleTextChoice: SingleTextChoiceExercise.from({ ...choiceOf(id), audioSetm: VideoStruct.from({ vid }) }),
  });

export const pictureQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE, {
    singleImageChoice: SingleImageChoiceExercise.from(choiceOf(id)),
  });

export const audioQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE, {
    singleAudioChoice: SingleAudioChoiceExercise.from(choiceOf(id)),
  });

/** Its blanks take "o", "f", "f". */
const blanks = {
  chunkStem: [0, 1, 2].map(() => TextChunk.from({ isBlank: true })),
  options: optionsOf('o', 'f', 'f', 'x'),
  answer: [0, 1, 2],
};

export const spellingQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY, {
    assembleVocabulary: AssembleVocabularyExercise.from(blanks),
  });

export const clozeQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE, { bankedCloze: BankedClozeExercise.from(blanks) });

export const matchQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY, {
    matchVocabulary: MatchVocabularyExercise.from({
      stems: ['cat', 'dog'],
      options: optionsOf('狗', '猫'),
      answer: [1, 0],
    }),
  });

export const oralQuestion = (id: string) =>
  question(id, ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER, {
    readAfter: ReadAfterExercise.from({ englishStem: `Say ${id}` }),
  });
