// Generated from proto/exercise.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { AiTip, ChivoxSpecialWord, ImageStruct, OralKeyWord, UserAvatar, VideoStruct } from './common';
import { ExerciseTypeV2 } from './learning_enums';

/**
 * Models an exercise as one envelope with a separate content field for each kind, of which
 * exerciseType picks the one to read. The content classes share building blocks: options for the
 * choices, text chunks for sentences with blanks, and speech data for the spoken kinds. Answers
 * given as indexes point into that exercise's own options, so reordering the options without
 * remapping the answers changes what counts as right. The defineMessage calls run at load, after
 * the classes exist, and give each field its number and type.
 */
export class ExerciseV2 extends Message {
  declare static readonly empty: ExerciseV2;
  declare exerciseId: bigint;
  /** Names the one field below that holds the exercise's content. */
  declare exerciseType: ExerciseTypeV2;
  declare tips: string;
  declare explanation: string;
  /**
   * Typed as if present, though only the field that exerciseType names holds the content; check
   * the type before reading one of these.
   */
  declare singleTextChoice: SingleTextChoiceExercise;
  declare singleImageChoice: SingleImageChoiceExercise;
  declare bankedCloze: BankedClozeExercise;
  declare assembleVocabulary: AssembleVocabularyExercise;
  declare matchVocabulary: MatchVocabularyExercise;
  declare readAfter: ReadAfterExercise;
  knowledgePoints: string[] = [];
  declare aiTip: AiTip;
  /** Put into the lesson because of an earlier answer. */
  declare isAdaptiveExercise: boolean;
  /**
   * An int64, so compare it with bigint literals: 3n === 3 is false. CourseMilestoneSummary in
   * course.ts has a level too, but as a string.
   */
  declare level: bigint;
  declare singleAudioChoice: SingleAudioChoiceExercise;
  declare oralCloze: OralClozeExercise;
  declare listeningRepeat: ListeningRepeatExercise;
  declare selectAny: SelectAnyExercise;
}

export class ExerciseOptionV2 extends Message {
  declare static readonly empty: ExerciseOptionV2;
  declare image: ImageStruct;
  declare text: string;
  declare video: VideoStruct;
  /** The share of learners who chose this option. */
  declare selectedPercent: number;
  declare optExtend: OptionExtend;
  selectedUsers: UserAvatar[] = [];
  /**
   * Belongs to the option itself. The answer fields use positions in the options list instead, so
   * an id cannot stand in for an answer index.
   */
  declare id: bigint;
}

export class OptionExtend extends Message {
  declare static readonly empty: OptionExtend;
  declare optHash: string;
  declare knowledgeLoc: number;
}

export class BilingualText extends Message {
  declare static readonly empty: BilingualText;
  declare chinese: string;
  declare english: string;
  /** Rich text: a JSON array of {insert, attributes}. */
  declare richChinese: string;
  /** Rich text, like `richChinese`. */
  declare richEnglish: string;
}

/**
 * Chunks in list order make up a stem. Answers are matched with the chunks that have isBlank set,
 * not with all chunks, so a chunk's position in the list is not its blank's position.
 */
export class TextChunk extends Message {
  declare static readonly empty: TextChunk;
  declare text: string;
  declare isBlank: boolean;
}

export class SingleTextChoiceExercise extends Message {
  declare static readonly empty: SingleTextChoiceExercise;
  declare textStem: BilingualText;
  declare imageStem: ImageStruct;
  /** The question as audio; the name is misspelt on the wire too. */
  declare audioSetm: VideoStruct;
  options: ExerciseOptionV2[] = [];
  /**
   * A position in options, so it holds good only while the list keeps its order. The type has no
   * separate state for a missing answer.
   */
  declare answerIndex: number;
}

export class SingleImageChoiceExercise extends Message {
  declare static readonly empty: SingleImageChoiceExercise;
  declare textStem: BilingualText;
  /** The question as audio. */
  declare audioSetm: VideoStruct;
  options: ExerciseOptionV2[] = [];
  declare answerIndex: number;
}

/**
 * Spells its audio field audioStem, while the text and image kinds say audioSetm, so code shared
 * by the three cannot read the question's audio under one name.
 */
export class SingleAudioChoiceExercise extends Message {
  declare static readonly empty: SingleAudioChoiceExercise;
  declare textStem: BilingualText;
  declare imageStem: ImageStruct;
  declare audioStem: VideoStruct;
  options: ExerciseOptionV2[] = [];
  declare answerIndex: number;
}

/** Every option is right. */
export class SelectAnyExercise extends Message {
  declare static readonly empty: SelectAnyExercise;
  declare textStem: BilingualText;
  options: ExerciseOptionV2[] = [];
}

/**
 * Blanks are counted apart from text. With the chunks text, blank, text, blank and answer [2, 0],
 * the chunk at index 1 takes options[2] and the chunk at index 3 takes options[0].
 */
export class BankedClozeExercise extends Message {
  declare static readonly empty: BankedClozeExercise;
  chunkStem: TextChunk[] = [];
  declare textStem: string;
  declare imageStem: ImageStruct;
  options: ExerciseOptionV2[] = [];
  /** For each blank the index of its option. */
  answer: number[] = [];
}

/**
 * Works with the same chunks and answer indexes as BankedClozeExercise, but has no image stem.
 */
export class AssembleVocabularyExercise extends Message {
  declare static readonly empty: AssembleVocabularyExercise;
  chunkStem: TextChunk[] = [];
  declare textStem: string;
  options: ExerciseOptionV2[] = [];
  /** For each blank the index of its option. */
  answer: number[] = [];
}

/**
 * Pairs by position: answer [1, 0] matches stems[0] with options[1] and stems[1] with options[0].
 * Stems and answer therefore need the same length and order.
 */
export class MatchVocabularyExercise extends Message {
  declare static readonly empty: MatchVocabularyExercise;
  stems: string[] = [];
  options: ExerciseOptionV2[] = [];
  /** For each stem the index of its option. */
  answer: number[] = [];
}

export class ReadAfterExercise extends Message {
  declare static readonly empty: ReadAfterExercise;
  declare englishStem: string;
  declare chineseStem: string;
  declare englishAudio: VideoStruct;
  declare hasChivoxSpecialWords: boolean;
  specialWords: ChivoxSpecialWord[] = [];
  keyWords: OralKeyWord[] = [];
}

/**
 * Unlike the other spoken kinds, its englishStem is a list of chunks and not a string, so code
 * that shows or scores a plain sentence has to take englishRefAnswer.
 */
export class OralClozeExercise extends Message {
  declare static readonly empty: OralClozeExercise;
  englishStem: TextChunk[] = [];
  declare chineseStem: string;
  /** The whole sentence that the learner is to say. */
  declare englishRefAnswer: string;
  declare audioRefAnswer: VideoStruct;
  declare hasChivoxSpecialWords: boolean;
  specialWords: ChivoxSpecialWord[] = [];
  keyWords: OralKeyWord[] = [];
}

export class ListeningRepeatExercise extends Message {
  declare static readonly empty: ListeningRepeatExercise;
  declare audioStem: VideoStruct;
  declare englishStem: string;
  declare hasChivoxSpecialWords: boolean;
  specialWords: ChivoxSpecialWord[] = [];
  keyWords: OralKeyWord[] = [];
}

// Protobuf data identifies a field by its number alone, so changing a number here would break the
// reading of data encoded with the old one. The numbers jump from 14 to 101, which is allowed,
// since they need not be contiguous.
defineMessage(ExerciseV2, 'ExerciseV2', [
  [1, 'exerciseId', 'int64'],
  [2, 'exerciseType', ExerciseTypeV2],
  [3, 'tips', 'string'],
  [4, 'explanation', 'string'],
  [5, 'singleTextChoice', SingleTextChoiceExercise],
  [6, 'singleImageChoice', SingleImageChoiceExercise],
  [7, 'bankedCloze', BankedClozeExercise],
  [8, 'assembleVocabulary', AssembleVocabularyExercise],
  [9, 'matchVocabulary', MatchVocabularyExercise],
  [10, 'readAfter', ReadAfterExercise],
  [11, 'knowledgePoints', ['string']],
  [12, 'aiTip', AiTip],
  [13, 'isAdaptiveExercise', 'bool'],
  [14, 'level', 'int64'],
  [101, 'singleAudioChoice', SingleAudioChoiceExercise],
  [102, 'oralCloze', OralClozeExercise],
  [103, 'listeningRepeat', ListeningRepeatExercise],
  [104, 'selectAny', SelectAnyExercise],
]);
defineMessage(ExerciseOptionV2, 'ExerciseOptionV2', [
  [1, 'image', ImageStruct],
  [2, 'text', 'string'],
  [3, 'video', VideoStruct],
  [4, 'selectedPercent', 'int32'],
  [5, 'optExtend', OptionExtend],
  [6, 'selectedUsers', [UserAvatar]],
  [7, 'id', 'int64'],
]);
defineMessage(OptionExtend, 'OptionExtend', [
  [1, 'optHash', 'string'],
  [2, 'knowledgeLoc', 'int32'],
]);
defineMessage(BilingualText, 'BilingualText', [
  [1, 'chinese', 'string'],
  [2, 'english', 'string'],
  [3, 'richChinese', 'string'],
  [4, 'richEnglish', 'string'],
]);
defineMessage(TextChunk, 'TextChunk', [
  [1, 'text', 'string'],
  [2, 'isBlank', 'bool'],
]);
defineMessage(SingleTextChoiceExercise, 'SingleTextChoiceExercise', [
  [1, 'textStem', BilingualText],
  [2, 'imageStem', ImageStruct],
  [3, 'audioSetm', VideoStruct],
  [4, 'options', [ExerciseOptionV2]],
  [5, 'answerIndex', 'int32'],
]);
// With no imageStem, the numbers from audioSetm on are one lower than in SingleTextChoiceExercise:
// options is 3 here and 4 there. The two layouts are thus not interchangeable on the wire.
defineMessage(SingleImageChoiceExercise, 'SingleImageChoiceExercise', [
  [1, 'textStem', BilingualText],
  [2, 'audioSetm', VideoStruct],
  [3, 'options', [ExerciseOptionV2]],
  [4, 'answerIndex', 'int32'],
]);
defineMessage(SingleAudioChoiceExercise, 'SingleAudioChoiceExercise', [
  [1, 'textStem', BilingualText],
  [2, 'imageStem', ImageStruct],
  [3, 'audioStem', VideoStruct],
  [4, 'options', [ExerciseOptionV2]],
  [5, 'answerIndex', 'int32'],
]);
defineMessage(SelectAnyExercise, 'SelectAnyExercise', [
  [1, 'textStem', BilingualText],
  [2, 'options', [ExerciseOptionV2]],
]);
defineMessage(BankedClozeExercise, 'BankedClozeExercise', [
  [1, 'chunkStem', [TextChunk]],
  [2, 'textStem', 'string'],
  [3, 'imageStem', ImageStruct],
  [4, 'options', [ExerciseOptionV2]],
  [5, 'answer', ['int32']],
]);
// The answer field is 4 here but 5 in BankedClozeExercise, which has imageStem at 3.
defineMessage(AssembleVocabularyExercise, 'AssembleVocabularyExercise', [
  [1, 'chunkStem', [TextChunk]],
  [2, 'textStem', 'string'],
  [3, 'options', [ExerciseOptionV2]],
  [4, 'answer', ['int32']],
]);
defineMessage(MatchVocabularyExercise, 'MatchVocabularyExercise', [
  [1, 'stems', ['string']],
  [2, 'options', [ExerciseOptionV2]],
  [3, 'answer', ['int32']],
]);
defineMessage(ReadAfterExercise, 'ReadAfterExercise', [
  [1, 'englishStem', 'string'],
  [2, 'chineseStem', 'string'],
  [3, 'englishAudio', VideoStruct],
  [4, 'hasChivoxSpecialWords', 'bool'],
  [5, 'specialWords', [ChivoxSpecialWord]],
  [6, 'keyWords', [OralKeyWord]],
]);
defineMessage(OralClozeExercise, 'OralClozeExercise', [
  [1, 'englishStem', [TextChunk]],
  [2, 'chineseStem', 'string'],
  [3, 'englishRefAnswer', 'string'],
  [4, 'audioRefAnswer', VideoStruct],
  [5, 'hasChivoxSpecialWords', 'bool'],
  [6, 'specialWords', [ChivoxSpecialWord]],
  [7, 'keyWords', [OralKeyWord]],
]);
// Numbers 3 and 4 are not used, and the last three fields hold 5, 6 and 7, the same as in
// OralClozeExercise. Closing the gap would break the reading of data already encoded with these
// numbers.
defineMessage(ListeningRepeatExercise, 'ListeningRepeatExercise', [
  [1, 'audioStem', VideoStruct],
  [2, 'englishStem', 'string'],
  [5, 'hasChivoxSpecialWords', 'bool'],
  [6, 'specialWords', [ChivoxSpecialWord]],
  [7, 'keyWords', [OralKeyWord]],
]);
