// Generated from proto/common.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { ButtonType, CouponStatus, CouponType, IMLessonType, KnowledgePointType } from './learning_enums';

/** Both fields together name a lesson. */
export class LessonID extends Message {
  declare static readonly empty: LessonID;
  /** Decimal digits. */
  declare id: string;
  declare type: IMLessonType;
}

export class LessonTitle extends Message {
  declare static readonly empty: LessonTitle;
  declare milestoneText: string;
  declare unitText: string;
  declare lessonText: string;
}

/** A stored video or audio clip. */
export class VideoStruct extends Message {
  declare static readonly empty: VideoStruct;
  declare videoUrl: string;
  /** Seconds. */
  declare duration: bigint;
  /** What the host's player plays the clip by. */
  declare vid: string;
  declare coverImage: ImageStruct;
}

export class AudioStruct extends Message {
  declare static readonly empty: AudioStruct;
  declare audioUrl: string;
  /** Seconds. */
  declare duration: bigint;
  /** What the host's player plays the clip by. */
  declare vid: string;
}

export class ImageStruct extends Message {
  declare static readonly empty: ImageStruct;
  /** The picture's key in the object store. */
  declare kemKey: string;
  declare url: string;
  declare width: number;
  declare height: number;
}

export class Button extends Message {
  declare static readonly empty: Button;
  declare text: string;
  /** The route to open. */
  declare schema: string;
  declare buttonType: ButtonType;
  declare closeCurrentWebview: boolean;
  declare btnCode: string;
}

/** A text in which each "$" takes the next argument, shown emphasised. */
export class FormatString extends Message {
  declare static readonly empty: FormatString;
  declare format: string;
  args: string[] = [];
}

export class UserAvatar extends Message {
  declare static readonly empty: UserAvatar;
  /** Goes before `avatarUrl`. */
  declare avatarUri: string;
  declare avatarUrl: string;
}

export class AiTip extends Message {
  declare static readonly empty: AiTip;
  declare tips: string;
  declare tipsIcon: number;
  declare iconUri: string;
}

export class UserKnowledgePoint extends Message {
  declare static readonly empty: UserKnowledgePoint;
  declare knowledgeId: bigint;
  declare kpType: KnowledgePointType;
  declare kpText: string;
  /** Percent, before the lesson. */
  declare previousMastery: number;
  /** Percent, now. */
  declare currMastery: number;
}

export class OralKeyWord extends Message {
  declare static readonly empty: OralKeyWord;
  declare word: string;
  /** Counted in UTF-16 units, like all text positions here. */
  declare startIndex: number;
  /** Exclusive. */
  declare endIndex: number;
  declare score: number;
}

/** A piece of a sentence that is spoken otherwise than it is written, like "3". */
export class ChivoxSpecialWord extends Message {
  declare static readonly empty: ChivoxSpecialWord;
  declare originalText: string;
  declare englishText: string;
  /** Position in the sentence as written. */
  declare originalStartIndex: number;
  /** Exclusive. */
  declare originalEndIndex: number;
  /** Position in the sentence as spoken. */
  declare englishStartIndex: number;
  /** Exclusive. */
  declare englishEndIndex: number;
}

export class FeedbackOption extends Message {
  declare static readonly empty: FeedbackOption;
  declare optionId: bigint;
  declare feedback: string;
  declare feedbackText: string;
}

/** The form shown to a learner who leaves a test before its end. */
export class UserFeedBack extends Message {
  declare static readonly empty: UserFeedBack;
  declare feedQuestId: number;
  /** The reasons on offer. The last one is not shown: the form has its own "other". */
  feedBacks: string[] = [];
}

/** A coupon that doesn't belong to the learner yet. */
export class CouponPrototype extends Message {
  declare static readonly empty: CouponPrototype;
  declare id: bigint;
  declare title: string;
  declare description: string;
  declare type: CouponType;
  declare discount: number;
  declare reduceAmount: number;
}

export class CouponInfo extends Message {
  declare static readonly empty: CouponInfo;
  declare id: bigint;
  declare title: string;
  declare status: CouponStatus;
  declare type: CouponType;
  declare expiredTimeUnixSec: bigint;
  declare description: string;
  declare reduceAmountStr: string;
  declare reduceCurrency: string;
  /** The number shown before "折". */
  declare discountStr: string;
  declare reduceAmount: number;
  declare discount: number;
  declare effectiveTimeUnixSec: bigint;
}

defineMessage(LessonID, 'LessonID', [
  [1, 'id', 'string'],
  [2, 'type', IMLessonType],
]);
defineMessage(LessonTitle, 'LessonTitle', [
  [1, 'milestoneText', 'string'],
  [2, 'unitText', 'string'],
  [3, 'lessonText', 'string'],
]);
defineMessage(VideoStruct, 'VideoStruct', [
  [1, 'videoUrl', 'string'],
  [2, 'duration', 'int64'],
  [3, 'vid', 'string'],
  [4, 'coverImage', ImageStruct],
]);
defineMessage(AudioStruct, 'AudioStruct', [
  [1, 'audioUrl', 'string'],
  [2, 'duration', 'int64'],
  [3, 'vid', 'string'],
]);
defineMessage(ImageStruct, 'ImageStruct', [
  [1, 'kemKey', 'string'],
  [2, 'url', 'string'],
  [3, 'width', 'int32'],
  [4, 'height', 'int32'],
]);
defineMessage(Button, 'Button', [
  [1, 'text', 'string'],
  [2, 'schema', 'string'],
  [3, 'buttonType', ButtonType],
  [4, 'closeCurrentWebview', 'bool'],
  [5, 'btnCode', 'string'],
]);
defineMessage(FormatString, 'FormatString', [
  [1, 'format', 'string'],
  [2, 'args', ['string']],
]);
defineMessage(UserAvatar, 'UserAvatar', [
  [1, 'avatarUri', 'string'],
  [2, 'avatarUrl', 'string'],
]);
defineMessage(AiTip, 'AiTip', [
  [1, 'tips', 'string'],
  [2, 'tipsIcon', 'int32'],
  [3, 'iconUri', 'string'],
]);
defineMessage(UserKnowledgePoint, 'UserKnowledgePoint', [
  [1, 'knowledgeId', 'int64'],
  [2, 'kpType', KnowledgePointType],
  [3, 'kpText', 'string'],
  [4, 'previousMastery', 'int32'],
  [5, 'currMastery', 'int32'],
]);
defineMessage(OralKeyWord, 'OralKeyWord', [
  [1, 'word', 'string'],
  [2, 'startIndex', 'int32'],
  [3, 'endIndex', 'int32'],
  [4, 'score', 'int32'],
]);
defineMessage(ChivoxSpecialWord, 'ChivoxSpecialWord', [
  [1, 'originalText', 'string'],
  [2, 'englishText', 'string'],
  [3, 'originalStartIndex', 'int32'],
  [4, 'originalEndIndex', 'int32'],
  [5, 'englishStartIndex', 'int32'],
  [6, 'englishEndIndex', 'int32'],
]);
defineMessage(FeedbackOption, 'FeedbackOption', [
  [1, 'optionId', 'int64'],
  [2, 'feedback', 'string'],
  [3, 'feedbackText', 'string'],
]);
defineMessage(UserFeedBack, 'UserFeedBack', [
  [1, 'feedQuestId', 'int32'],
  [2, 'feedBacks', ['string']],
]);
defineMessage(CouponPrototype, 'CouponPrototype', [
  [1, 'id', 'int64'],
  [2, 'title', 'string'],
  [3, 'description', 'string'],
  [4, 'type', CouponType],
  [5, 'discount', 'int32'],
  [6, 'reduceAmount', 'int32'],
]);
defineMessage(CouponInfo, 'CouponInfo', [
  [1, 'id', 'int64'],
  [2, 'title', 'string'],
  [3, 'status', CouponStatus],
  [4, 'type', CouponType],
  [5, 'expiredTimeUnixSec', 'int64'],
  [6, 'description', 'string'],
  [7, 'reduceAmountStr', 'string'],
  [8, 'reduceCurrency', 'string'],
  [9, 'discountStr', 'string'],
  [10, 'reduceAmount', 'int32'],
  [11, 'discount', 'int32'],
  [12, 'effectiveTimeUnixSec', 'int64'],
]);
