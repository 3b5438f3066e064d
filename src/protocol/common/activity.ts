// Generated from proto/activity.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { ChivoxSpecialWord, ImageStruct, OralKeyWord, VideoStruct } from './common';
import { ExerciseV2 } from './exercise';
import { ActivityType, BubbleType, KeyPointType } from './learning_enums';

/**
 * The root of a tree of lesson content. Readers switch on type and then take the matching field.
 * The tree can nest: a video holds subtitles, a subtitle's extend holds exerciseActivities, and
 * those are Activity messages again, so code that walks it has to be recursive.
 */
export class Activity extends Message {
  declare static readonly empty: Activity;
  declare id: string;
  /** Names the one field below that holds the activity's content. */
  declare type: ActivityType;
  declare predictCostMs: number;
  declare sceneVideoActivity: SceneVideoActivity;
  declare presentVideoActivity: PresentVideoActivity;
  declare presentNotesActivity: PresentNotesActivity;
  declare recapActivity: RecapActivity;
  declare exerciseActivity: ExerciseActivity;
  declare oralDialogueActivity: OralDialogueActivity;
}

/**
 * The plain form of a video step: the clip and its timed lines, without the bubble groups that
 * OralTeachSegment adds.
 */
export class SceneVideoActivity extends Message {
  declare static readonly empty: SceneVideoActivity;
  declare video: VideoStruct;
  /**
   * Created per instance, like the other lists here, so constructed messages never share an array.
   * An absent list can be looped over without a check.
   */
  subtitles: VideoSubtitle[] = [];
}

export class PresentVideoActivity extends Message {
  declare static readonly empty: PresentVideoActivity;
  declare teachSegment: OralTeachSegment;
}

/**
 * Combines a video and its timed subtitles with the teacher's bubbles. The subtitles carry start
 * and end times, whereas a BubbleGroup has no position in the video.
 */
export class OralTeachSegment extends Message {
  declare static readonly empty: OralTeachSegment;
  declare video: VideoStruct;
  subtitles: VideoSubtitle[] = [];
  bubbleGroups: BubbleGroup[] = [];
}

/**
 * Has the same shape as RecapActivity but another field name, so code that shows both must pick
 * noteEntries or recapEntries by the activity's type.
 */
export class PresentNotesActivity extends Message {
  declare static readonly empty: PresentNotesActivity;
  noteEntries: BubbleGroup[] = [];
}

export class RecapActivity extends Message {
  declare static readonly empty: RecapActivity;
  recapEntries: BubbleGroup[] = [];
}

export class ExerciseActivity extends Message {
  declare static readonly empty: ExerciseActivity;
  declare exercise: ExerciseV2;
  /** What the teacher says before the options appear. */
  intros: string[] = [];
  declare maxAnswerTimes: number;
}

/**
 * Holds two clips, each with its own subtitles: subtitles belongs to dialogueVideo and conclusion
 * to conclusionVideo. Their times count from the start of their own clip, so the two lists must
 * not be merged or swapped.
 */
export class OralDialogueActivity extends Message {
  declare static readonly empty: OralDialogueActivity;
  declare dialogueVideo: VideoStruct;
  subtitles: VideoSubtitle[] = [];
  /** The learner's line as shown before they say it. */
  declare stem: string;
  /**
   * Sound clips use VideoStruct too, here and in the bubbles, so the type does not tell whether
   * there is a picture.
   */
  declare answerAudio: VideoStruct;
  declare englishAnswer: string;
  declare chineseAnswer: string;
  /** The subtitles of `conclusionVideo`. */
  conclusion: VideoSubtitle[] = [];
  declare maxAnswerTimes: number;
  declare hasChivoxSpecialWords: boolean;
  /**
   * Has the same element type as AudioAnswer.specialWords, as keyWords has with
   * AudioAnswer.keyWords, so the entries fit into an answer without conversion.
   */
  specialWords: ChivoxSpecialWord[] = [];
  /** Played after the answer whenever it is set, even if empty. */
  declare conclusionVideo: VideoStruct;
  keyWords: OralKeyWord[] = [];
}

/** One turn of the teacher. */
export class BubbleGroup extends Message {
  declare static readonly empty: BubbleGroup;
  msgs: BubbleMsg[] = [];
}

/**
 * A bubble is text with optional sound and picture, or a card. For a card, type decides which of
 * vocabulary, grammar and sentence to read; the other two carry nothing to show.
 */
export class BubbleMsg extends Message {
  declare static readonly empty: BubbleMsg;
  /** Rich text. */
  declare text: string;
  declare textAudio: VideoStruct;
  declare image: ImageStruct;
  /** How long this bubble stands alone before the next one. */
  declare showTimeMs: number;
  /** Names the card below, if it is one. */
  declare type: BubbleType;
  declare vocabulary: VocabularyBubble;
  declare grammar: GrammarBubble;
  declare sentence: SentenceBubble;
}

export class VocabularyBubble extends Message {
  declare static readonly empty: VocabularyBubble;
  declare word: string;
  declare phonetic: string;
  declare audio: VideoStruct;
  paraphrases: string[] = [];
  /** Rich text. */
  exampleSentences: string[] = [];
}

/**
 * A grammar card is a sequence of blocks, each with its own text and picture, so the order of
 * content is the order of reading.
 */
export class GrammarBubble extends Message {
  declare static readonly empty: GrammarBubble;
  content: BubbleContent[] = [];
}

export class BubbleContent extends Message {
  declare static readonly empty: BubbleContent;
  /** Rich text. */
  declare text: string;
  declare imageUri: string;
}

export class SentenceBubble extends Message {
  declare static readonly empty: SentenceBubble;
  /** Rich text. */
  declare englishSentence: string;
  /** Rich text. */
  declare chineseSentence: string;
  declare englishAudio: VideoStruct;
  /** Rich text. */
  exampleSentences: string[] = [];
}

/** One section of a lesson's handout. */
export class BubbleList extends Message {
  declare static readonly empty: BubbleList;
  /**
   * Applies to the section as a whole. Each message in msgs still has a type of its own, which
   * names its card.
   */
  declare type: BubbleType;
  msgs: BubbleMsg[] = [];
}

/**
 * Times here are in milliseconds, while VideoStruct.duration is a bigint in seconds. A clip with
 * duration 90n ends at 90000 on this scale, so comparing the two takes Number(duration) * 1000.
 */
export class VideoSubtitle extends Message {
  declare static readonly empty: VideoSubtitle;
  /** Milliseconds into the video. */
  declare start: number;
  /** Milliseconds into the video. */
  declare end: number;
  declare chinese: string;
  declare english: string;
  /** Not shown; see `extend.keyPoint`. */
  declare keyPoint: string;
  declare extend: SubtitleExtend;
}

/**
 * The part of a subtitle that goes beyond its text. Its exerciseActivities lead back to Activity,
 * which closes the cycle between the types.
 */
export class SubtitleExtend extends Message {
  declare static readonly empty: SubtitleExtend;
  /** Questions asked when playback leaves the line. */
  exerciseActivities: Activity[] = [];
  /**
   * This message is the key point to show; the string of the same name on VideoSubtitle is not.
   */
  declare keyPoint: KeyPointSubtitle;
}

export class KeyPointSubtitle extends Message {
  declare static readonly empty: KeyPointSubtitle;
  declare pointType: KeyPointType;
  /** Rich text. */
  declare englishText: string;
  /** Rich text. */
  declare chineseText: string;
}

// Registered after all the classes, since the entries use them as values and a class cannot be
// read before its declaration. The content fields have numbers from 101, apart from the common
// ones; a new kind of content needs a field here as well as a member of ActivityType.
defineMessage(Activity, 'Activity', [
  [1, 'id', 'string'],
  [2, 'type', ActivityType],
  [3, 'predictCostMs', 'int32'],
  [101, 'sceneVideoActivity', SceneVideoActivity],
  [102, 'presentVideoActivity', PresentVideoActivity],
  [103, 'presentNotesActivity', PresentNotesActivity],
  [104, 'recapActivity', RecapActivity],
  [105, 'exerciseActivity', ExerciseActivity],
  [106, 'oralDialogueActivity', OralDialogueActivity],
]);
// The numbers jump from 1 to 4. They identify the fields in the encoded bytes, so closing the gap
// would make subtitles unreadable to the other side.
defineMessage(SceneVideoActivity, 'SceneVideoActivity', [
  [1, 'video', VideoStruct],
  [4, 'subtitles', [VideoSubtitle]],
]);
defineMessage(PresentVideoActivity, 'PresentVideoActivity', [
  [1, 'teachSegment', OralTeachSegment],
]);
defineMessage(OralTeachSegment, 'OralTeachSegment', [
  [1, 'video', VideoStruct],
  [2, 'subtitles', [VideoSubtitle]],
  [3, 'bubbleGroups', [BubbleGroup]],
]);
defineMessage(PresentNotesActivity, 'PresentNotesActivity', [
  [1, 'noteEntries', [BubbleGroup]],
]);
defineMessage(RecapActivity, 'RecapActivity', [
  [1, 'recapEntries', [BubbleGroup]],
]);
defineMessage(ExerciseActivity, 'ExerciseActivity', [
  [1, 'exercise', ExerciseV2],
  [2, 'intros', ['string']],
  [3, 'maxAnswerTimes', 'int32'],
]);
// 11 and 12 are not used by this table. The numbers, not the order of the lines, tie a value to
// its field.
defineMessage(OralDialogueActivity, 'OralDialogueActivity', [
  [1, 'dialogueVideo', VideoStruct],
  [2, 'subtitles', [VideoSubtitle]],
  [3, 'stem', 'string'],
  [4, 'answerAudio', VideoStruct],
  [5, 'englishAnswer', 'string'],
  [6, 'chineseAnswer', 'string'],
  [7, 'conclusion', [VideoSubtitle]],
  [8, 'maxAnswerTimes', 'int32'],
  [9, 'hasChivoxSpecialWords', 'bool'],
  [10, 'specialWords', [ChivoxSpecialWord]],
  [13, 'conclusionVideo', VideoStruct],
  [14, 'keyWords', [OralKeyWord]],
]);
defineMessage(BubbleGroup, 'BubbleGroup', [
  [1, 'msgs', [BubbleMsg]],
]);
// The cards start at 100, in the same way as the content fields of Activity.
defineMessage(BubbleMsg, 'BubbleMsg', [
  [1, 'text', 'string'],
  [2, 'textAudio', VideoStruct],
  [3, 'image', ImageStruct],
  [4, 'showTimeMs', 'int32'],
  [5, 'type', BubbleType],
  [100, 'vocabulary', VocabularyBubble],
  [101, 'grammar', GrammarBubble],
  [102, 'sentence', SentenceBubble],
]);
defineMessage(VocabularyBubble, 'VocabularyBubble', [
  [1, 'word', 'string'],
  [2, 'phonetic', 'string'],
  [3, 'audio', VideoStruct],
  [4, 'paraphrases', ['string']],
  [5, 'exampleSentences', ['string']],
]);
defineMessage(GrammarBubble, 'GrammarBubble', [
  [1, 'content', [BubbleContent]],
]);
defineMessage(BubbleContent, 'BubbleContent', [
  [1, 'text', 'string'],
  [2, 'imageUri', 'string'],
]);
defineMessage(SentenceBubble, 'SentenceBubble', [
  [1, 'englishSentence', 'string'],
  [2, 'chineseSentence', 'string'],
  [3, 'englishAudio', VideoStruct],
  [4, 'exampleSentences', ['string']],
]);
defineMessage(BubbleList, 'BubbleList', [
  [1, 'type', BubbleType],
  [2, 'msgs', [BubbleMsg]],
]);
defineMessage(VideoSubtitle, 'VideoSubtitle', [
  [1, 'start', 'int32'],
  [2, 'end', 'int32'],
  [3, 'chinese', 'string'],
  [4, 'english', 'string'],
  [5, 'keyPoint', 'string'],
  [6, 'extend', SubtitleExtend],
]);
// The brackets mark a list: exerciseActivities repeats Activity, while keyPoint is a single
// message.
defineMessage(SubtitleExtend, 'SubtitleExtend', [
  [1, 'exerciseActivities', [Activity]],
  [2, 'keyPoint', KeyPointSubtitle],
]);
// An enum is passed as the object itself, so that code such as queryOf can look up a member's name
// from its number.
defineMessage(KeyPointSubtitle, 'KeyPointSubtitle', [
  [1, 'pointType', KeyPointType],
  [2, 'englishText', 'string'],
  [3, 'chineseText', 'string'],
]);
