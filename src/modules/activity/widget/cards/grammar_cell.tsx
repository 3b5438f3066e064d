import { Fragment } from 'react';
import { UIUtil } from '@/infra/util/ui_util';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { preload } from '@/packages/vt_image';
import type { GrammarBubble } from '@/protocol/common';
import { Box, Column, type TextStyle } from '@/toolkit';
import { chatTextStyle } from '../message/bubble';
import { BubblePicture, getImageClipMode } from '../message/message_pictures';
import { CardFrame, type CardStyle, CHAT_POSITION } from './card_frame';

export interface GrammarCellStyle extends CardStyle {
  textStyle?: TextStyle;
  /** How much narrower than the screen the card is. */
  imageInset?: number;
}

export interface GrammarCellProps {
  grammarBubble: GrammarBubble;
  grammarCellStyle?: GrammarCellStyle;
  /** Reported by word lookups. */
  position?: string;
}

const MAX_PRELOADED = 10;

/** A grammar point: texts and pictures in the server's order. */
export function GrammarCell({
  grammarBubble,
  grammarCellStyle: style = {},
  position = CHAT_POSITION,
}: GrammarCellProps) {
  if (grammarBubble.content.length === 0) return null;
  const { textStyle = chatTextStyle, imageInset } = style;
  const width = GrammarCell.getImageWidth(imageInset);
  return (
    <CardFrame style={style}>
      <Column mainSize="min" cross="start" gap={12}>
        {grammarBubble.content.map((block, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a card's rows never change
          <Fragment key={i}>
            {block.has('text') && <JsonRichText jsonValue={block.text} wholeStyle={textStyle} position={position} />}
            {block.has('imageUri') && (
              <Box width={width} color={0x80e4e5e7} radius={12}>
                <BubblePicture url={block.imageUri} width={width} />
              </Box>
            )}
          </Fragment>
        ))}
      </Column>
    </CardFrame>
  );
}

GrammarCell.getImageWidth = (imageInset = 84): number => UIUtil.getScreenSizeWidth() - 32 - imageInset;

/** Preloads the first pictures at the size in which the chat shows them. */
GrammarCell.preloadImage = (urls: readonly string[]): void => {
  const mode = getImageClipMode(GrammarCell.getImageWidth());
  for (const url of urls.slice(0, MAX_PRELOADED)) {
    if (url) preload(mode.transform(url));
  }
};
