/** What the three knowledge cards share: the frame, the speaker's props and the list of examples. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { latin, regular } from '@/infra/widget/text/text_styles';
import { Box, Column, type Decoration, type Edges, Padding, Text, type TextStyle } from '@/toolkit';
import type { SpeakerProps } from '../audio_bubbles';
import { MESSAGE_PADDING } from '../message/bubble';

/** The `position` that word lookups report from a lesson's chat. */
export const CHAT_POSITION = 'bubble';

/** Every field of a card's style is optional; the defaults are the chat's look. */
export interface CardStyle {
  padding?: Edges;
  decoration?: Decoration;
  /** Appended below the card's content, such as a separator. */
  bottomView?: ReactNode;
}

export interface ExampleStyle {
  exampleTitlePadding?: Edges;
  exampleTitleStyle?: TextStyle;
  examplePadding?: Edges;
  exampleStyle?: TextStyle;
}

/** A card takes `autoPlay` from its style. */
export type CardSpeakerProps = Omit<SpeakerProps, 'autoPlay'>;

export const captionStyle = regular(14, Palette.textHint);
const sentenceStyle = latin(16, Palette.textSecondary);
const GREY_CARD: Decoration = { color: Palette.background, radius: 12 };

export function CardFrame({ style, children }: { style: CardStyle; children: ReactNode }) {
  const { padding = MESSAGE_PADDING, decoration = GREY_CARD, bottomView } = style;
  return (
    <Box width={Number.POSITIVE_INFINITY} padding={padding} {...decoration}>
      <Column mainSize="min" cross="stretch">
        {children}
        {bottomView}
      </Column>
    </Box>
  );
}

interface ExamplesProps extends ExampleStyle {
  sentences: readonly string[];
  position: string;
}

export function Examples({ sentences, position, ...style }: ExamplesProps) {
  if (sentences.length === 0) return null;
  const { exampleTitlePadding = 0, exampleTitleStyle = captionStyle } = style;
  const { examplePadding = 0, exampleStyle = sentenceStyle } = style;
  return (
    <>
      <Padding padding={exampleTitlePadding}>
        <Text style={exampleTitleStyle}>例句：</Text>
      </Padding>
      {sentences.map((sentence, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a card's rows never change
        <Padding key={i} padding={examplePadding}>
          <JsonRichText jsonValue={sentence} wholeStyle={exampleStyle} position={position} />
        </Padding>
      ))}
    </>
  );
}
