import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import type { VocabularyBubble } from '@/protocol/common';
import { Box, Column, type Decoration, type Edges, Padding, Stack, Text, type TextStyle } from '@/toolkit';
import { hornProps } from '../audio_bubbles';
import {
  CardFrame,
  type CardSpeakerProps,
  type CardStyle,
  CHAT_POSITION,
  type ExampleStyle,
  Examples,
} from './card_frame';

export interface VocabularyCellStyle extends CardStyle, ExampleStyle {
  wordPadding?: Edges;
  wordStyle?: TextStyle;
  phoneticPadding?: Edges;
  phoneticStyle?: TextStyle;
  paraphrasePadding?: Edges;
  paraphraseStyle?: TextStyle;
  /** The background of the speaker. */
  hornDecoration?: Decoration;
  /** Default true. */
  autoPlay?: boolean;
}

export interface VocabularyCellProps extends CardSpeakerProps {
  vocabularyBubble: VocabularyBubble;
  vocabularyCellStyle?: VocabularyCellStyle;
  /** Reported by word lookups. */
  position?: string;
}

const HORN_SIZE = 48;

const DEFAULT_STYLE = {
  wordPadding: { right: HORN_SIZE },
  wordStyle: styleIn(TextFont.AvenirNextBold, 24),
  phoneticPadding: { bottom: 9 },
  phoneticStyle: regular(16, Palette.textHint),
  paraphrasePadding: 0,
  paraphraseStyle: regular(14, Palette.textSecondary),
  exampleTitlePadding: { top: 20 },
  examplePadding: { top: 4 },
  hornDecoration: { color: Palette.white, radius: HORN_SIZE / 2 },
} satisfies VocabularyCellStyle;

/** A word with its speaker, transcription, meanings and examples. */
export function VocabularyCell(props: VocabularyCellProps) {
  const { vocabularyBubble: bubble, vocabularyCellStyle, position = CHAT_POSITION, ...speaker } = props;
  const style = { ...DEFAULT_STYLE, ...vocabularyCellStyle };
  return (
    <CardFrame style={style}>
      <Stack alignment="topRight">
        <Column mainSize="min" cross="stretch">
          {bubble.has('word') && (
            <Padding padding={style.wordPadding}>
              <Text style={style.wordStyle}>{bubble.word}</Text>
            </Padding>
          )}
          {bubble.has('phonetic') && (
            <Padding padding={style.phoneticPadding}>
              <Text style={style.phoneticStyle}>{bubble.phonetic}</Text>
            </Padding>
          )}
          {bubble.paraphrases.map((paraphrase, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a card's rows never change
            <Padding key={i} padding={style.paraphrasePadding}>
              <Text style={style.paraphraseStyle}>{paraphrase}</Text>
            </Padding>
          ))}
          <Examples {...style} sentences={bubble.exampleSentences} position={position} />
        </Column>
        {bubble.has('audio') && (
          <Box width={HORN_SIZE} height={HORN_SIZE} alignment="center" {...style.hornDecoration}>
            <HornPlay {...hornProps(bubble.audio.vid, { ...speaker, autoPlay: style.autoPlay })} />
          </Box>
        )}
      </Stack>
    </CardFrame>
  );
}
