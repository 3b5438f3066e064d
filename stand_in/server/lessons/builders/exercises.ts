/**
 * One builder for each kind of exercise. Among the options of a choice, the right one begins with "✓". Ids follow from
 * the content, so an exercise keeps its id wherever it is used.
 */
import {
  Activity,
  ActivityType,
  AiTip,
  AssembleVocabularyExercise,
  BankedClozeExercise,
  ExerciseActivity,
  ExerciseOptionV2,
  ExerciseTypeV2,
  ExerciseV2,
  ListeningRepeatExercise,
  MatchVocabularyExercise,
  OralClozeExercise,
  ReadAfterExercise,
  SelectAnyExercise,
  SingleAudioChoiceExercise,
  SingleImageChoiceExercise,
  SingleTextChoiceExercise,
  TextChunk,
  UserAvatar,
} from '@/protocol/common';
import { pictureUrl } from '../../addresses';
import { spokenVideo } from '../../clips';
import { hashOf } from '../../hash';
import { type Bilingual, bilingual, chunksOf, image, oralFields, plain, spoken } from './markup';

/** What every kind of exercise can have. */
export interface Teaching {
  /** What the teacher says first. */
  intro?: string;
  /** The knowledge point that it trains. */
  point?: string;
  /** The hint that the learner can ask for. */
  tip?: string;
  explanation?: string;
  /** The remark beside the teacher's avatar. */
  aiTip?: string;
  /** Left unset, a written exercise gets the app's two tries and an oral one gets three. */
  tries?: number;
}

interface Stem {
  ask: Bilingual;
  /** The id of a picture. */
  picture?: string;
  /** An English text that is played. */
  audio?: string;
}

type Choice = Teaching & Stem & { options: string[] };
type Oral = Teaching & { say: Bilingual };

const RIGHT = '✓';
const EXERCISE_MS = 20_000;
export const ORAL_TRIES = 3;

function exercise(
  type: ExerciseTypeV2,
  teaching: Teaching,
  content: Parameters<typeof ExerciseV2.from<ExerciseV2>>[0],
) {
  const { intro, point, tip, explanation, aiTip, tries } = teaching;
  const id = hashOf(`${type} ${JSON.stringify(teaching)}`);
  return Activity.from({
    id: String(id),
    type: ActivityType.ACTIVITY_TYPE_EXERCISE,
    predictCostMs: EXERCISE_MS,
    exerciseActivity: ExerciseActivity.from({
      intros: intro ? [intro] : [],
      maxAnswerTimes: tries,
      exercise: ExerciseV2.from({
        exerciseId: BigInt(id),
        exerciseType: type,
        tips: tip,
        explanation,
        knowledgePoints: point ? [point] : [],
        aiTip: aiTip ? AiTip.from({ tips: aiTip }) : undefined,
        ...content,
      }),
    }),
  });
}

const textOption = (text: string, at: number) => ExerciseOptionV2.from({ id: BigInt(at + 1), text });

function choiceFields({ ask, options }: Choice, media?: (text: string) => Partial<ExerciseOptionV2>) {
  const answerIndex = options.findIndex((option) => option.startsWith(RIGHT));
  if (answerIndex < 0) throw new Error(`No option is marked as right: ${options.join(' / ')}`);
  const texts = options.map((option) => option.replace(RIGHT, ''));
  return {
    textStem: bilingual(ask),
    options: texts.map((text, at) => Object.assign(textOption(text, at), media?.(text))),
    answerIndex,
  };
}

const stemPicture = ({ picture }: { picture?: string }) => (picture ? image(picture) : undefined);
const stemAudio = ({ audio }: Stem) => (audio ? spokenVideo(audio) : undefined);

export function textChoice(data: Choice): Activity {
  const singleTextChoice = SingleTextChoiceExercise.from({
    ...choiceFields(data),
    imageStem: stemPicture(data),
    audioSetm: stemAudio(data),
  });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE, data, { singleTextChoice });
}

/** The options are ids of pictures. */
export function pictureChoice(data: Omit<Choice, 'picture'>): Activity {
  const singleImageChoice = SingleImageChoiceExercise.from({
    ...choiceFields(data, (id) => ({ image: image(id) })),
    audioSetm: stemAudio(data),
  });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE, data, { singleImageChoice });
}

/** The options are read aloud. */
export function audioChoice(data: Choice): Activity {
  const singleAudioChoice = SingleAudioChoiceExercise.from({
    ...choiceFields(data, (text) => ({ video: spokenVideo(text, 'Tom') })),
    imageStem: stemPicture(data),
    audioStem: stemAudio(data),
  });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE, data, { singleAudioChoice });
}

/** A poll inside a video: each option with the percentage of learners who chose it. */
export function poll(data: { ask: Bilingual; shares: Record<string, number> }): Activity {
  const options = Object.entries(data.shares).map(([text, selectedPercent], at) => {
    const selectedUsers = [1, 2, 3].map((n) => UserAvatar.from({ avatarUri: pictureUrl(`avatar-${at}${n}`) }));
    return Object.assign(textOption(text, at), { selectedPercent, selectedUsers });
  });
  const selectAny = SelectAnyExercise.from({ textStem: bilingual(data.ask), options });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_SELECT_ANY, data as Teaching, { selectAny });
}

/** One tile for each blank and the spare ones, in alphabetical order. */
function tileFields(text: string, spare: string[]) {
  // The app puts the spaces between the chunks and breaks lines there, so each word is a chunk of its own.
  const words = (chunk: TextChunk) => (chunk.text.match(/\S+/g) ?? []).map((word) => TextChunk.from({ text: word }));
  const chunkStem = chunksOf(text).flatMap((chunk) => (chunk.isBlank ? [chunk] : words(chunk)));
  const solutions = chunkStem.filter((chunk) => chunk.isBlank);
  const tiles = [...solutions, ...spare.map((one) => TextChunk.from({ text: one }))];
  tiles.sort((a, b) => a.text.localeCompare(b.text, 'en'));
  return {
    chunkStem,
    options: tiles.map((tile, at) => textOption(tile.text, at)),
    answer: solutions.map((solution) => tiles.indexOf(solution)),
  };
}

export function cloze(data: Teaching & { fill: Bilingual; spare: string[]; picture?: string }): Activity {
  const [sentence, textStem] = data.fill;
  const bankedCloze = BankedClozeExercise.from({
    ...tileFields(sentence, data.spare),
    textStem,
    imageStem: stemPicture(data),
  });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE, data, { bankedCloze });
}

export function spelling(data: Teaching & { spell: Bilingual; spare: string[] }): Activity {
  const [word, textStem] = data.spell;
  const assembleVocabulary = AssembleVocabularyExercise.from({ ...tileFields(word, data.spare), textStem });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY, data, { assembleVocabulary });
}

/** The right column is rotated by one row, so no pair stands side by side. */
export function matching(data: Teaching & { pairs: Record<string, string> }): Activity {
  const [first, ...others] = Object.values(data.pairs);
  const column = [...others, first];
  const matchVocabulary = MatchVocabularyExercise.from({
    stems: Object.keys(data.pairs),
    options: column.map(textOption),
    answer: Object.values(data.pairs).map((match) => column.indexOf(match)),
  });
  return exercise(ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY, data, { matchVocabulary });
}

export function readAfter(data: Oral): Activity {
  const [english, chineseStem] = data.say;
  const readAfter = ReadAfterExercise.from({
    ...oralFields(english),
    englishStem: plain(english),
    chineseStem,
    englishAudio: spokenVideo(spoken(english)),
  });
  return exercise(
    ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
    { intro: '跟我读一读。', tries: ORAL_TRIES, ...data },
    { readAfter },
  );
}

export function oralCloze(data: Oral): Activity {
  const [english, chineseStem] = data.say;
  const oralCloze = OralClozeExercise.from({
    ...oralFields(english),
    // The app puts the space between two blanks in a row itself.
    englishStem: chunksOf(english).filter((chunk) => chunk.text.trim()),
    chineseStem,
    englishRefAnswer: plain(english),
    audioRefAnswer: spokenVideo(spoken(english)),
  });
  return exercise(
    ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE,
    { intro: '补全句子，大声说出来。', tries: ORAL_TRIES, ...data },
    { oralCloze },
  );
}

export function listenAndRepeat(data: Teaching & { hear: string }): Activity {
  const listeningRepeat = ListeningRepeatExercise.from({
    ...oralFields(data.hear),
    englishStem: plain(data.hear),
    audioStem: spokenVideo(spoken(data.hear)),
  });
  return exercise(
    ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT,
    { intro: '听一听，再说一遍。', tries: ORAL_TRIES, ...data },
    { listeningRepeat },
  );
}
