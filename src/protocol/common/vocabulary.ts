// Generated from proto/vocabulary.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { AudioStruct, LessonID } from './common';
import { PronounceType } from './learning_enums';

/**
 * Holds no paging state between calls: each request states its own `offset`, and the answer hands
 * back `nextOffset` and `hasMore`.
 */
export class ReqOfGetMyVocabularyList extends Message {
  declare static readonly empty: ReqOfGetMyVocabularyList;
  declare offset: number;
  declare count: number;
}

export class RespOfGetMyVocabularyList extends Message {
  declare static readonly empty: RespOfGetMyVocabularyList;
  declare errNo: number;
  declare errTips: string;
  declare nextOffset: number;
  declare hasMore: boolean;
  data: VocabularyProfile[] = [];
  /**
   * Sent by the server next to `data`; the decoder compares neither this nor `total` with
   * `data.length`.
   */
  declare count: number;
  declare total: number;
}

export class VocabularyProfile extends Message {
  declare static readonly empty: VocabularyProfile;
  declare vocabularyId: bigint;
  declare spell: string;
  declare explain: string;
  declare audio: AudioStruct;
  /** Unix time in milliseconds, unlike the other times. */
  declare favorTime: bigint;
}

export class ReqOfDelFavorVocabulary extends Message {
  declare static readonly empty: ReqOfDelFavorVocabulary;
  /**
   * Each id is written with its own key, so 1n and 300n become 8, 1, 8, 172, 2. An empty list
   * writes nothing.
   */
  vocabularyIds: bigint[] = [];
}

export class RespOfDelFavorVocabulary extends Message {
  declare static readonly empty: RespOfDelFavorVocabulary;
  declare errNo: number;
  declare errTips: string;
}

export class ReqOfGetVocabularyInfo extends Message {
  declare static readonly empty: ReqOfGetVocabularyInfo;
  declare vocabularySpell: string;
  /** With examples, phrases and synonyms. */
  declare fullInfo: boolean;
}

export class RespOfGetVocabularyInfo extends Message {
  declare static readonly empty: RespOfGetVocabularyInfo;
  declare errNo: number;
  declare errTips: string;
  /**
   * When the server sends no details this is `VocabularyDetailInfo.empty`, not undefined, so
   * compare with that to detect their absence.
   */
  declare vocabularyInfo: VocabularyDetailInfo;
}

export class VocabularyDetailInfo extends Message {
  declare static readonly empty: VocabularyDetailInfo;
  declare spell: string;
  /** It is in the words book. */
  declare isFavor: boolean;
  pronounces: Pronounce[] = [];
  explains: string[] = [];
  /**
   * `sourceInfo.sourceSentence.words` can be read even if nothing was sent, since each unset level
   * yields the frozen empty instance of its type.
   */
  declare sourceInfo: SourceInfo;
  sentences: VocabularyExplainData[] = [];
  phrases: VocabularyExplainData[] = [];
  /**
   * A list despite the singular name: each item pairs one `cnText` with a list of words.
   */
  synonym: Synonym[] = [];
  /** Its id in the words book. */
  declare vocabularyId: bigint;
}

export class Pronounce extends Message {
  declare static readonly empty: Pronounce;
  declare type: PronounceType;
  /** The phonetic transcription. */
  declare pronounce: string;
  /**
   * Holds an `AudioStruct`, despite the name, like `VocabularyProfile.audio`.
   */
  declare video: AudioStruct;
}

export class SourceInfo extends Message {
  declare static readonly empty: SourceInfo;
  declare lessonTitle: string;
  declare lessonId: LessonID;
  declare sourceSentence: WordsData;
}

export class VocabularyExplainData extends Message {
  declare static readonly empty: VocabularyExplainData;
  declare enWords: WordsData;
  declare cnWords: WordsData;
}

export class WordsData extends Message {
  declare static readonly empty: WordsData;
  declare words: string;
  /** Only the first entry counts. */
  highlight: string[] = [];
}

export class Synonym extends Message {
  declare static readonly empty: Synonym;
  declare cnText: string;
  words: string[] = [];
}

export class ReqOfFavorVocabulary extends Message {
  declare static readonly empty: ReqOfFavorVocabulary;
  declare spell: string;
  /**
   * A bare int64 here, whereas `SourceInfo.lessonId` is a `LessonID`.
   */
  declare lessonId: bigint;
  declare lessonTitle: string;
  declare sentence: string;
}

export class RespOfFavorVocabulary extends Message {
  declare static readonly empty: RespOfFavorVocabulary;
  declare errNo: number;
  declare errTips: string;
  declare vocabularyId: bigint;
}

// Both numbers must be 32-bit integers; the encoder throws a RangeError for 1.5 or 2147483648.
defineMessage(ReqOfGetMyVocabularyList, 'ReqOfGetMyVocabularyList', [
  [1, 'offset', 'int32'],
  [2, 'count', 'int32'],
]);
defineMessage(RespOfGetMyVocabularyList, 'RespOfGetMyVocabularyList', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'nextOffset', 'int32'],
  [4, 'hasMore', 'bool'],
  [5, 'data', [VocabularyProfile]],
  [6, 'count', 'int32'],
  [7, 'total', 'int32'],
]);
defineMessage(VocabularyProfile, 'VocabularyProfile', [
  [1, 'vocabularyId', 'int64'],
  [2, 'spell', 'string'],
  [3, 'explain', 'string'],
  [4, 'audio', AudioStruct],
  [5, 'favorTime', 'int64'],
]);
// The encoder writes the ids unpacked, but the decoder also accepts a packed list: one record
// whose length covers several varints.
defineMessage(ReqOfDelFavorVocabulary, 'ReqOfDelFavorVocabulary', [
  [1, 'vocabularyIds', ['int64']],
]);
defineMessage(RespOfDelFavorVocabulary, 'RespOfDelFavorVocabulary', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(ReqOfGetVocabularyInfo, 'ReqOfGetVocabularyInfo', [
  [1, 'vocabularySpell', 'string'],
  [2, 'fullInfo', 'bool'],
]);
defineMessage(RespOfGetVocabularyInfo, 'RespOfGetVocabularyInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'vocabularyInfo', VocabularyDetailInfo],
]);
// The tags jump from 5 to 8 and must stay so. Records with tags 6 or 7 are kept as unknown fields
// and written back after the known ones.
defineMessage(VocabularyDetailInfo, 'VocabularyDetailInfo', [
  [1, 'spell', 'string'],
  [2, 'isFavor', 'bool'],
  [3, 'pronounces', [Pronounce]],
  [4, 'explains', ['string']],
  [5, 'sourceInfo', SourceInfo],
  [8, 'sentences', [VocabularyExplainData]],
  [9, 'phrases', [VocabularyExplainData]],
  [10, 'synonym', [Synonym]],
  [11, 'vocabularyId', 'int64'],
]);
defineMessage(Pronounce, 'Pronounce', [
  [1, 'type', PronounceType],
  [2, 'pronounce', 'string'],
  [3, 'video', AudioStruct],
]);
defineMessage(SourceInfo, 'SourceInfo', [
  [1, 'lessonTitle', 'string'],
  [2, 'lessonId', LessonID],
  [3, 'sourceSentence', WordsData],
]);
defineMessage(VocabularyExplainData, 'VocabularyExplainData', [
  [1, 'enWords', WordsData],
  [2, 'cnWords', WordsData],
]);
// Strings can't be packed, as each has a length of its own, so every highlight arrives as a
// separate record.
defineMessage(WordsData, 'WordsData', [
  [1, 'words', 'string'],
  [2, 'highlight', ['string']],
]);
defineMessage(Synonym, 'Synonym', [
  [1, 'cnText', 'string'],
  [2, 'words', ['string']],
]);
// No tag marks a field as required: an unassigned one is left out without an error.
defineMessage(ReqOfFavorVocabulary, 'ReqOfFavorVocabulary', [
  [1, 'spell', 'string'],
  [2, 'lessonId', 'int64'],
  [3, 'lessonTitle', 'string'],
  [4, 'sentence', 'string'],
]);
defineMessage(RespOfFavorVocabulary, 'RespOfFavorVocabulary', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'vocabularyId', 'int64'],
]);
