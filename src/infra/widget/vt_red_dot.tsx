/** The red notification badge: a plain dot, a count of 2 or more, or a short string. */

import { Palette } from '@/constants/palette';
import { latinBold } from '@/infra/widget/text/text_styles';
import { Box, Center, type Edges, OverflowBox, Padding, Row, SizedBox, Text } from '@/toolkit';
import { isEmptyString } from '../util/string_util';

/** Pass as `number` to show a plain dot. */
export const PLAIN_DOT = -1000;

const RED = Palette.redStrong;
const style = latinBold(10, Palette.white);

export interface VTRedDotProps {
  /** 0 and 1 show nothing; 10 or more shows an ellipsis. */
  number: number;
  /** Overrides the count. */
  string?: string;
  padding?: Edges;
}

export function VTRedDot({ number, string, padding = 0 }: VTRedDotProps) {
  const text = redDotText(number, string);
  if (text === undefined) {
    const dot = number === PLAIN_DOT && (
      <Padding padding={padding}>
        <Box width={8} height={8} radius={4} color={RED} />
      </Padding>
    );
    return (
      <SizedBox height={10}>
        <Center>{dot}</Center>
      </SizedBox>
    );
  }
  return (
    <Padding padding={padding}>
      <Box width={16} height={16} radius={8} color={RED} border={{ color: Palette.white, width: 1 }} alignment="center">
        {text === '...' ? (
          <ThreeDots />
        ) : (
          // The text line is taller than the badge.
          <OverflowBox maxWidth={16}>
            <Text style={style} maxLines={1} overflow="ellipsis">
              {text}
            </Text>
          </OverflowBox>
        )}
      </Box>
    </Padding>
  );
}

export function redDotText(number: number, string?: string): string | undefined {
  if (!isEmptyString(string)) return string;
  if (number < 2) return undefined;
  return number >= 10 ? '...' : String(number);
}

function ThreeDots() {
  return (
    <Row mainSize="min" gap={1.5}>
      {[0, 1, 2].map((index) => (
        <Box key={index} width={2} height={2} radius={1} color={Palette.white} />
      ))}
    </Row>
  );
}
