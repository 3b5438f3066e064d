import type { ReactNode } from 'react';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { type BubbleMsg, BubbleType } from '@/protocol/common';
import { GlobalKey, Padding, State, view } from '@/toolkit';
import type { HornPlayManager } from '../../video/horn_play_manager';
import { AudioCell, TextAudio } from '../audio_bubbles';
import { GrammarCell } from '../cards/grammar_cell';
import { SentenceCell } from '../cards/sentence_cell';
import { VocabularyCell } from '../cards/vocabulary_cell';
import { FAR_MARGIN } from '../message/bubble';
import { MessagePicture } from '../message/message_pictures';

export interface BubbleMsgCellProps {
  msg: BubbleMsg;
  /** Default 16. */
  paddingTop?: number;
  /** The cell adds its speaker to this queue when it mounts; a tap on the speaker clears the queue. */
  playManager?: HornPlayManager;
}

/** The queue starts the speakers. */
const QUEUED = { autoPlay: false };

/** One bubble from the server as a chat cell: a knowledge card, a picture, a clip or a text. */
class BubbleMsgCellState extends State<BubbleMsgCellProps> {
  private readonly _audioKey = new GlobalKey<AudioPlayState>();

  override initState() {
    const { msg, playManager } = this.widget;
    if (msg.type !== BubbleType.BUBBLE_TYPE_GRAMMAR && !isImage(msg)) playManager?.add(this._audioKey);
  }

  build() {
    const { paddingTop = 16 } = this.widget;
    return (
      <CellAppearAnimation>
        <Padding padding={{ top: paddingTop, right: FAR_MARGIN }}>{this._bubbleItem()}</Padding>
      </CellAppearAnimation>
    );
  }

  private _bubbleItem(): ReactNode {
    const { msg, playManager } = this.widget;
    const speaker = {
      audioKey: this._audioKey,
      onAudioPlayComplete: playManager?.onPlayComplete,
      onTap: playManager?.stopAndClear,
    };
    switch (msg.type) {
      case BubbleType.BUBBLE_TYPE_GRAMMAR:
        return <GrammarCell grammarBubble={msg.grammar} />;
      case BubbleType.BUBBLE_TYPE_SENTENCE:
        return <SentenceCell sentenceBubble={msg.sentence} sentenceCellStyle={QUEUED} {...speaker} />;
      case BubbleType.BUBBLE_TYPE_VOCABULARY:
        return <VocabularyCell vocabularyBubble={msg.vocabulary} vocabularyCellStyle={QUEUED} {...speaker} />;
      case BubbleType.BUBBLE_TYPE_NORMAL:
        if (isImage(msg)) return <MessagePicture url={msg.image.url} />;
        if (isSingleAudio(msg)) return <AudioCell audio={msg.textAudio} {...QUEUED} {...speaker} />;
        return <TextAudio isRichText text={msg.text} vid={msg.textAudio.vid} {...QUEUED} {...speaker} />;
      default:
        return null;
    }
  }
}

export const BubbleMsgCell = view(BubbleMsgCellState);

function isImage({ type, image }: BubbleMsg): boolean {
  return type === BubbleType.BUBBLE_TYPE_NORMAL && image.url !== '';
}

function isSingleAudio({ text, textAudio }: BubbleMsg): boolean {
  return textAudio.vid !== '' && text === '';
}
