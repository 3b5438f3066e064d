// Generated from proto/submit_answer.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Activity } from './activity';
import { AudioAnswer, ExerciseAnswer } from './answer';
import { AiTip, AudioStruct, LessonID, OralKeyWord, VideoStruct } from './common';
import { AdaptiveModel } from './learning_enums';

/**
 * Covers sending exercise answers and spoken recordings, and the feedback on them. The first
 * submit request carries a list of answers, and its reply adds just a `testId` to the error
 * fields; the V2 pair handles one answer and returns the verdict, score, word training and
 * exercises to add. The recording report gets a reply of its own with the same kind of `words`,
 * plus tips on words and phonemes. The `defineMessage` calls follow all the classes, so each class
 * exists by the time a table names it.
 */
export class ReqOfSubmitUserAnswer extends Message {
  declare static readonly empty: ReqOfSubmitUserAnswer;
  declare lessonId: LessonID;
  answers: ExerciseAnswer[] = [];
  /**
   * `JSON.stringify` throws on a bigint, so convert ids like this one to strings before logging a
   * request as JSON.
   */
  declare testId: bigint;
  declare studyProgressId: bigint;
}

export class RespOfSubmitUserAnswer extends Message {
  declare static readonly empty: RespOfSubmitUserAnswer;
  declare errNo: number;
  declare errTips: string;
  declare testId: bigint;
}

export class ReqOfSubmitUserAnswerV2 extends Message {
  declare static readonly empty: ReqOfSubmitUserAnswerV2;
  declare lessonId: LessonID;
  /**
   * A single answer, where the first request has the list `answers`: three answers take three of
   * these requests.
   */
  declare answer: ExerciseAnswer;
  declare testId: bigint;
  declare studyProgressId: bigint;
  declare isAdaptiveExercise: boolean;
  /** The learner gets no further try at this exercise. */
  declare isLastChance: boolean;
}

export class RespOfSubmitUserAnswerV2 extends Message {
  declare static readonly empty: RespOfSubmitUserAnswerV2;
  declare errNo: number;
  declare errTips: string;
  declare testId: bigint;
  words: WordTraining[] = [];
  declare score: number;
  declare feedbackTip: AiTip;
  /** Exercises to put into the running lesson. */
  declare adaptiveExercises: AdaptiveExercises;
  /**
   * Separate from `score`, and no pass mark is given here, so read the verdict from this field
   * instead of comparing the score with a limit.
   */
  declare isCorrect: boolean;
}

export class AdaptiveExercises extends Message {
  declare static readonly empty: AdaptiveExercises;
  /**
   * Holds whole `Activity` messages, not ids to look up.
   */
  backupExercises: Activity[] = [];
  declare model: AdaptiveModel;
}

export class ReqOfReportChivoxResult extends Message {
  declare static readonly empty: ReqOfReportChivoxResult;
  /**
   * Spelled with three s's in both the class and the table. The submit requests use
   * `studyProgressId`, so an object literal made for them doesn't fit here.
   */
  declare studyProgesssId: bigint;
  /** Left empty: the result travels in `audioAnswer`. */
  declare chivoxResultJson: string;
  declare originText: string;
  declare lessonId: LessonID;
  declare audioAnswer: AudioAnswer;
}

export class RespOfReportChivoxResult extends Message {
  declare static readonly empty: RespOfReportChivoxResult;
  declare errNo: number;
  declare errTips: string;
  words: WordTraining[] = [];
  /** Whether the recording passes. */
  declare isCorrect: boolean;
  declare score: number;
  keyWordScores: OralKeyWord[] = [];
  /**
   * Each entry pairs a word with audio. `singleWordTip` is the closer look at one word, split into
   * phonemes that each have a text and a video.
   */
  wordTips: WordTip[] = [];
  declare singleWordTip: SingleWordTip;
}

export class WordTip extends Message {
  declare static readonly empty: WordTip;
  declare word: string;
  declare phonetic: string;
  declare audio: AudioStruct;
}

export class SingleWordTip extends Message {
  declare static readonly empty: SingleWordTip;
  declare word: string;
  declare phonetic: string;
  phonemeTips: PhonemeTip[] = [];
}

export class PhonemeTip extends Message {
  declare static readonly empty: PhonemeTip;
  declare phoneme: string;
  declare introText: string;
  declare video: VideoStruct;
}

export class WordTraining extends Message {
  declare static readonly empty: WordTraining;
  declare word: string;
  /**
   * One message despite the plural name, and its own `phonetics` is the string, so the text is
   * reached as `words[0].phonetics.phonetics`.
   */
  declare phonetics: PhoneticsTraining;
}

export class PhoneticsTraining extends Message {
  declare static readonly empty: PhoneticsTraining;
  declare phonetics: string;
  declare introText: string;
  declare introVideo: VideoStruct;
}

defineMessage(ReqOfSubmitUserAnswer, 'ReqOfSubmitUserAnswer', [
  [1, 'lessonId', LessonID],
  [2, 'answers', [ExerciseAnswer]],
  [3, 'testId', 'int64'],
  [4, 'studyProgressId', 'int64'],
]);
defineMessage(RespOfSubmitUserAnswer, 'RespOfSubmitUserAnswer', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'testId', 'int64'],
]);
defineMessage(ReqOfSubmitUserAnswerV2, 'ReqOfSubmitUserAnswerV2', [
  [1, 'lessonId', LessonID],
  [2, 'answer', ExerciseAnswer],
  [3, 'testId', 'int64'],
  [4, 'studyProgressId', 'int64'],
  [5, 'isAdaptiveExercise', 'bool'],
  [6, 'isLastChance', 'bool'],
]);
// `score` is 5 and `isCorrect` 8 here, while the recording reply has `isCorrect` at 4 and `score`
// at 5. Bytes of one reply can't be read with the other's table.
defineMessage(RespOfSubmitUserAnswerV2, 'RespOfSubmitUserAnswerV2', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'testId', 'int64'],
  [4, 'words', [WordTraining]],
  [5, 'score', 'int32'],
  [6, 'feedbackTip', AiTip],
  [7, 'adaptiveExercises', AdaptiveExercises],
  [8, 'isCorrect', 'bool'],
]);
defineMessage(AdaptiveExercises, 'AdaptiveExercises', [
  [1, 'backupExercises', [Activity]],
  [2, 'model', AdaptiveModel],
]);
// `lessonId` is number 4 here but 1 in the submit requests, where 4 is `studyProgressId`. Don't
// copy rows between these tables.
defineMessage(ReqOfReportChivoxResult, 'ReqOfReportChivoxResult', [
  [1, 'studyProgesssId', 'int64'],
  [2, 'chivoxResultJson', 'string'],
  [3, 'originText', 'string'],
  [4, 'lessonId', LessonID],
  [5, 'audioAnswer', AudioAnswer],
]);
defineMessage(RespOfReportChivoxResult, 'RespOfReportChivoxResult', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'words', [WordTraining]],
  [4, 'isCorrect', 'bool'],
  [5, 'score', 'int32'],
  [6, 'keyWordScores', [OralKeyWord]],
  [7, 'wordTips', [WordTip]],
  [8, 'singleWordTip', SingleWordTip],
]);
defineMessage(WordTip, 'WordTip', [
  [1, 'word', 'string'],
  [2, 'phonetic', 'string'],
  [3, 'audio', AudioStruct],
]);
defineMessage(SingleWordTip, 'SingleWordTip', [
  [1, 'word', 'string'],
  [2, 'phonetic', 'string'],
  [3, 'phonemeTips', [PhonemeTip]],
]);
defineMessage(PhonemeTip, 'PhonemeTip', [
  [1, 'phoneme', 'string'],
  [2, 'introText', 'string'],
  [3, 'video', VideoStruct],
]);
defineMessage(WordTraining, 'WordTraining', [
  [1, 'word', 'string'],
  [2, 'phonetics', PhoneticsTraining],
]);
defineMessage(PhoneticsTraining, 'PhoneticsTraining', [
  [1, 'phonetics', 'string'],
  [2, 'introText', 'string'],
  [3, 'introVideo', VideoStruct],
]);
