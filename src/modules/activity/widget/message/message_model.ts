/** The messages of a lesson's chat, as passive data. `MessageCell` renders them. */
import type { ReactNode } from 'react';
import { debugPrint } from '@/platform';
import type {
  AiTip,
  BilingualText,
  ExerciseOptionV2,
  IMLessonType,
  ImageStruct,
  TextChunk,
  VideoStruct,
} from '@/protocol/common';
import type { ExerciseCharacterOptionModel } from '../answer/option_models';

export enum MessageCellType {
  custom,
  avatar,
  avatarText,
  text,
  translateText,
  voice,
  picture,
  answerOption,
  severalCorrect,
  blankText,
}

export interface MessagePlacement {
  /** True (the default) for the teacher, on the left; false for the learner, on the right. */
  readonly isReceived?: boolean;
  /** The distance from the list's side edge. Defaults to 16; lists with their own padding pass 0. */
  readonly horizontalEdge?: number;
}

interface Message<T extends MessageCellType> extends MessagePlacement {
  readonly type: T;
}

/** `custom` puts the view in a bubble; `answerOption` shows it as it is. */
interface ViewMessage extends Message<MessageCellType.custom | MessageCellType.answerOption> {
  readonly view: ReactNode;
}

export interface AvatarMessage extends Message<MessageCellType.avatar | MessageCellType.avatarText> {
  readonly avatar: string;
  readonly lessonType?: IMLessonType;
  readonly aiTip?: AiTip;
}

interface TextMessage extends Message<MessageCellType.text> {
  readonly text: string;
}

interface TranslateTextMessage extends Message<MessageCellType.translateText> {
  readonly translation: BilingualText;
}

export interface VoiceMessage extends Message<MessageCellType.voice> {
  readonly audio: VideoStruct;
  /** If false, the clip plays when its cell mounts, and the cell sets this to true. */
  played?: boolean;
}

interface PictureMessage extends Message<MessageCellType.picture> {
  readonly image?: ImageStruct;
}

export interface PraiseMessage extends Message<MessageCellType.severalCorrect> {
  /** The streak of right answers. */
  readonly count?: number;
  readonly score?: string;
  /** Replaces the text that is derived from `count` and `score`. */
  readonly customText?: string;
  /** Hides the streak counter. */
  readonly isOralQuestion?: boolean;
  /** If true, the counter pops in when its cell mounts, and the cell sets this to false. */
  played?: boolean;
  /** The celebration variant, chosen by the first cell that shows the message. */
  animationIndex?: number;
}

export interface BlankTextMessage extends Message<MessageCellType.blankText> {
  readonly chunks: readonly TextChunk[];
  /** The tile in each blank. */
  readonly filledOptions: readonly (ExerciseCharacterOptionModel | undefined)[];
  readonly options: readonly ExerciseOptionV2[];
  /** The index of each blank's right option; set only once the answer has been judged. */
  readonly answer?: readonly number[];
  /** Called when a filled blank is tapped before judging. */
  callback?(position: number, tile: ExerciseCharacterOptionModel): void;
}

export type MessageModel =
  | ViewMessage
  | AvatarMessage
  | TextMessage
  | TranslateTextMessage
  | VoiceMessage
  | PictureMessage
  | PraiseMessage
  | BlankTextMessage;

type PraiseOptions = Pick<PraiseMessage, 'count' | 'horizontalEdge' | 'played'>;

export const MessageModel = {
  text(text: string, placement?: MessagePlacement): TextMessage {
    return { type: MessageCellType.text, text, ...placement };
  },

  /** A clip that plays by itself once. */
  voice(audio: VideoStruct, placement?: MessagePlacement): VoiceMessage {
    return { type: MessageCellType.voice, audio, played: false, ...placement };
  },

  picture(image: ImageStruct | undefined, placement?: MessagePlacement): PictureMessage {
    return { type: MessageCellType.picture, image, ...placement };
  },

  /** A sent avatar ignores `avatar` and shows the signed-in learner. */
  avatar(avatar: string, lessonType: IMLessonType | undefined, placement?: MessagePlacement): AvatarMessage {
    return { type: MessageCellType.avatar, avatar, lessonType, ...placement };
  },

  avatarText(
    avatar: string,
    lessonType: IMLessonType | undefined,
    aiTip: AiTip | undefined,
    placement?: Pick<MessagePlacement, 'horizontalEdge'>,
  ): AvatarMessage {
    return { type: MessageCellType.avatarText, avatar, lessonType, aiTip, ...placement };
  },

  severalCorrect(options: PraiseOptions & { score?: string }): PraiseMessage {
    return { type: MessageCellType.severalCorrect, played: true, ...options };
  },

  /** Praise with a fixed text, for oral answers. */
  answerScore({ text, ...options }: PraiseOptions & { text: string; isOralQuestion?: boolean }): PraiseMessage {
    return { type: MessageCellType.severalCorrect, customText: text, played: true, ...options };
  },
};

/** Cells of the timed message list that appear together. */
export class MessageItem {
  constructor(
    readonly cells: readonly ReactNode[],
    /** How long the item stays the newest one. */
    readonly showTimeMs = 0,
    /** Whether the word lookup intro follows the show time. */
    readonly showLookUpWordIntro = false,
    readonly extraTopPadding = 0,
  ) {}

  getShowTimeMs(): number {
    const time = Math.max(0, this.showTimeMs);
    debugPrint(`getShowTimeMs:${time} ${this.showTimeMs}`);
    return time;
  }
}
