import { Palette } from '@/constants/palette';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular } from '@/infra/widget/text/text_styles';
import { Column, GlobalKey, SizedBox, State, Text, view } from '@/toolkit';
import { clipShare, VoiceRow } from '../audio_bubbles';
import { AvatarCell } from './avatar_cell';
import { BlankTextCell } from './blank_text_cell';
import { chatEnglishStyle, chatTextStyle, MESSAGE_PADDING, MessageBubble, MessageSide, maxBubbleWidth } from './bubble';
import { MessageCellType, type MessageModel, type VoiceMessage } from './message_model';
import { MessagePicture } from './message_pictures';
import { PraiseCell } from './praise_cell';

const sentTextStyle = chatTextStyle.copyWith({ color: Palette.green });
const chineseStyle = regular(14, Palette.textSecondary);

/** Renders one chat message across the width of its list. */
export function MessageCell({ model }: { model: MessageModel }) {
  switch (model.type) {
    case MessageCellType.custom:
      return <MessageBubble model={model}>{model.view}</MessageBubble>;
    case MessageCellType.avatar:
    case MessageCellType.avatarText:
      return <AvatarCell model={model} />;
    case MessageCellType.text:
      return (
        <MessageBubble model={model}>
          <LanguageText text={model.text} style={model.isReceived === false ? sentTextStyle : chatTextStyle} />
        </MessageBubble>
      );
    case MessageCellType.translateText:
      return (
        <MessageBubble model={model}>
          <Column mainSize="min" cross="start">
            <Text style={chatEnglishStyle}>{model.translation.english}</Text>
            <Text style={chineseStyle}>{model.translation.chinese}</Text>
          </Column>
        </MessageBubble>
      );
    case MessageCellType.voice:
      return <VoiceCell model={model} />;
    case MessageCellType.picture:
      return (
        <MessageSide model={model}>
          <MessagePicture url={model.image?.url ?? ''} />
        </MessageSide>
      );
    case MessageCellType.answerOption:
      return model.view;
    case MessageCellType.severalCorrect:
      return <PraiseCell model={model} />;
    case MessageCellType.blankText:
      return <BlankTextCell model={model} />;
  }
}

class VoiceCellState extends State<{ model: VoiceMessage }> {
  private readonly _horn = new GlobalKey<AudioPlayState>();
  private _autoPlay = false;

  override initState() {
    const { model } = this.widget;
    this._autoPlay = model.played === false;
    model.played = true;
  }

  build() {
    const { model } = this.widget;
    const { audio } = model;
    const horn = {
      globalKey: this._horn,
      vid: audio.vid,
      autoPlay: this._autoPlay,
      supportTabPause: false,
      pausedWithState: false,
    };
    return (
      <MessageBubble model={model} onTap={() => this._horn.currentState?.togglePlay()}>
        <SizedBox width={Math.max(80, (maxBubbleWidth(model) - 2 * MESSAGE_PADDING) * clipShare(audio))}>
          <VoiceRow audio={audio} horn={horn} />
        </SizedBox>
      </MessageBubble>
    );
  }
}

const VoiceCell = view(VoiceCellState);
