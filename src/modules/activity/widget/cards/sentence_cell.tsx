import { TextFont } from '@/constants/fonts';
import { HornPlay, type HornPlayProps } from '@/infra/audio/horn_play_widget';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import type { SentenceBubble } from '@/protocol/common';
import { Box, type Edges, OverflowBox, Padding, type TextStyle, ViewSpan } from '@/toolkit';
import { hornProps } from '../audio_bubbles';
import { chatTextStyle } from '../message/bubble';
import {
  CardFrame,
  type CardSpeakerProps,
  type CardStyle,
  CHAT_POSITION,
  captionStyle,
  type ExampleStyle,
  Examples,
} from './card_frame';

export interface SentenceCellStyle extends CardStyle, ExampleStyle {
  /** Without it, the English words are bold. */
  englishStyle?: TextStyle;
  chinesePadding?: Edges;
  chineseStyle?: TextStyle;
  /** Default true. */
  autoPlay?: boolean;
}

export interface SentenceCellProps extends CardSpeakerProps {
  sentenceBubble: SentenceBubble;
  sentenceCellStyle?: SentenceCellStyle;
  /** Reported by lookups in the English sentence; the other rows always report the chat. */
  position?: string;
}

/** A key sentence with its speaker, translation and examples. */
export function SentenceCell(props: SentenceCellProps) {
  const { sentenceBubble: bubble, sentenceCellStyle: style = {}, position = CHAT_POSITION, ...speaker } = props;
  const { englishStyle, chinesePadding = { top: 4 }, chineseStyle = captionStyle, autoPlay } = style;
  const horn = { ...hornProps(bubble.englishAudio.vid, { ...speaker, autoPlay }), supportTabPause: true };
  return (
    <CardFrame style={style}>
      {bubble.has('englishSentence') && (
        <JsonRichText
          jsonValue={bubble.englishSentence}
          wholeStyle={englishStyle ?? chatTextStyle}
          englishFont={englishStyle ? undefined : TextFont.AvenirNextBold}
          position={position}
          spanList={bubble.has('englishAudio') ? [inlineSpeaker(horn)] : []}
        />
      )}
      {bubble.has('chineseSentence') && (
        <Padding padding={chinesePadding}>
          <JsonRichText jsonValue={bubble.chineseSentence} wholeStyle={chineseStyle} position={CHAT_POSITION} />
        </Padding>
      )}
      <Examples
        {...style}
        exampleTitlePadding={style.exampleTitlePadding ?? { top: 20, bottom: 4 }}
        sentences={bubble.exampleSentences}
        position={CHAT_POSITION}
      />
    </CardFrame>
  );
}

/** The slot is smaller than the speaker, so that it does not make the line taller. */
function inlineSpeaker(horn: HornPlayProps): ViewSpan {
  return new ViewSpan(
    <Box width={19} height={19} margin={{ left: 10 }}>
      <OverflowBox maxWidth={24} maxHeight={24}>
        <HornPlay {...horn} />
      </OverflowBox>
    </Box>,
    'bottom',
  );
}
