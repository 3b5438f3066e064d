/*
 * Lays out a list row: the title above an optional subtitle, and a trailing view beside them.
 * `Pressable` supplies the pressed state, which tints the whole row. Titles and subtitles go
 * through one helper that accepts either a string or a view.
 */
import type { ReactNode } from 'react';
import { Box } from '../layout/box';
import { Column, Expanded, Row } from '../layout/flex';
import { DefaultTextStyle, Text } from '../text/text';
import { TextStyle } from '../text/text_style';
import { PRIMARY_TEXT, SECONDARY_TEXT } from './defaults';
import { Pressable } from './pressable';

export interface ListTileProps {
  /** A string, or a view whose texts inherit the title's style. */
  title: ReactNode;
  /**
   * Also raises the minimum height from 56 to 72.
   */
  subtitle?: ReactNode;
  trailing?: ReactNode;
  /**
   * Without it the row takes no taps and shows no pressed tint.
   */
  onTap?(): void;
}

const titleStyle = new TextStyle({ fontSize: 16, color: PRIMARY_TEXT });
const subtitleStyle = new TextStyle({ fontSize: 14, color: SECONDARY_TEXT });
/**
 * Black with alpha 20 of 255, about 8 percent, so the background behind the row stays visible.
 */
const PRESSED = 0x14000000;

/** A standard list row: at least 56 high, 72 with a subtitle, unless its parent sets the height. */
export function ListTile({ title, subtitle, trailing, onTap }: ListTileProps) {
  return (
    <Pressable onTap={onTap}>
      {(pressed) => (
        <Box
          minHeight={subtitle ? 72 : 56}
          padding={{ horizontal: 16, vertical: 4 }}
          color={pressed ? PRESSED : undefined}
        >
          <Row gap={16}>
            <Expanded>
              <Column mainSize="min" cross="start">
                {styled(title, titleStyle)}
                {subtitle ? styled(subtitle, subtitleStyle) : null}
              </Column>
            </Expanded>
            {trailing}
          </Row>
        </Box>
      )}
    </Pressable>
  );
}

/**
 * Provides the style by inheritance in both cases, so a plain string and the texts inside a view
 * start from the same look.
 */
function styled(content: ReactNode, style: TextStyle): ReactNode {
  return (
    <DefaultTextStyle style={style}>{typeof content === 'string' ? <Text>{content}</Text> : content}</DefaultTextStyle>
  );
}
