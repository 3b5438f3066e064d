/*
 * Draws a text button on top of `Pressable`, which reports the pressed state for the darker grey.
 * The presence of `onTap` alone decides between the enabled and the disabled look, so there is no
 * separate flag.
 */
import { Box } from '../layout/box';
import { Row } from '../layout/flex';
import { Text } from '../text/text';
import { TextStyle } from '../text/text_style';
import { PRIMARY_TEXT, SECONDARY_TEXT } from './defaults';
import { Pressable } from './pressable';

/**
 * Black with alpha 77 of 255, about 30 percent. Applied only while the button is enabled.
 */
const SHADOW = { color: 0x4d000000, y: 1, blur: 3 };

/** A plain grey button, 36 high, for pages that have no design of their own. Without `onTap` it is disabled. */
export function RaisedButton({ text, onTap }: { text: string; onTap?(): void }) {
  // Disabling fades the text from about 87 to 54 percent black.
  const style = new TextStyle({ fontSize: 14, fontWeight: 500, color: onTap ? PRIMARY_TEXT : SECONDARY_TEXT });
  return (
    <Pressable onTap={onTap}>
      {(pressed) => (
        <Box
          minWidth={88}
          height={36}
          padding={{ horizontal: 16 }}
          radius={2}
          color={pressed ? 0xffc8c8c8 : 0xffe0e0e0}
          shadow={onTap && SHADOW}
        >
          <Row mainSize="min" main="center">
            <Text style={style}>{text}</Text>
          </Row>
        </Box>
      )}
    </Pressable>
  );
}
