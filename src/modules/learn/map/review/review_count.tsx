/**
 * Marks lessons pending review on the path above their node: dots at the user's node, otherwise a pill with a count.
 */

import { Palette } from '@/constants/palette';
import { latinBold, semibold } from '@/infra/widget/text/text_styles';
import { Box, Center, Opacity, Positioned, Row, Stack, Text, Transform } from '@/toolkit';
import { getNodeColor } from '../background/map_look';
import { BADGE_SIZE, type LearnRow } from '../path/learn_row';
import { placeOnPath } from '../path/row_places';

const MOST_DOTS = 3;
const DOT_STEP = 16;
const PILL_WIDTH = 58;
const MOST_SHOWN = 9;

const strutStyle = { fontSize: 10, leading: 0.1, forceStrutHeight: true };
const chinese = semibold(10, Palette.white);
const digits = latinBold(10, Palette.white);
const times = latinBold(12, Palette.white);

export function ReviewCount({ row }: { row: LearnRow }) {
  const count = row.nextNode?.reviewCount ?? 0;
  const place = count > 0 ? placeOnPath(row, 'review') : undefined;
  if (!place) return null;
  const color = getNodeColor(row.nextNode!.milestoneId);
  if (row.isRightAbove(row.currentNode)) {
    const dots = Math.min(count, MOST_DOTS);
    const width = BADGE_SIZE + (dots - 1) * DOT_STEP;
    return (
      <Positioned left={place.x - (dots - 1) * (DOT_STEP / 2)} top={place.y} width={width} height={BADGE_SIZE}>
        <Dots row={row} count={dots} color={color} />
      </Positioned>
    );
  }
  return (
    <Positioned left={place.x + BADGE_SIZE / 2 - PILL_WIDTH / 2} top={place.y} width={PILL_WIDTH} height={BADGE_SIZE}>
      <Pill row={row} count={Math.min(count, MOST_SHOWN)} color={color} />
    </Positioned>
  );
}

/** The dots fade with the departing avatar and grow with the arriving one. */
function Dots({ row, count, color }: { row: LearnRow; count: number; color: number }) {
  const { ani } = row;
  const isNew = row.isRightAbove(row.endNode);
  const opacity = (isNew ? ani?.opacityForLearnReview : ani?.prevHeaderOpacityValue) ?? 1;
  const shade = Palette.shadow;
  return (
    <Opacity opacity={opacity}>
      <Transform scale={isNew ? ani?.reviewSizeValue : 1}>
        <Box color={shade} radius={10} shadow={{ color: shade, y: 3, blur: 12 }}>
          <Stack>
            {Array.from({ length: count }, (_, i) => i * DOT_STEP).map((left) => (
              <Positioned key={left} left={left} top={0} width={BADGE_SIZE} height={BADGE_SIZE}>
                <Box color={color} border={{ color: Palette.white, width: 2 }} shape="circle" />
              </Positioned>
            ))}
          </Stack>
        </Box>
      </Transform>
    </Opacity>
  );
}

function Pill({ row, count, color }: { row: LearnRow; count: number; color: number }) {
  const appears =
    row.isAt(row.endNode) && row.beginNode !== undefined && !row.beginNode.isSameNode(row.endNode?.getNodeId());
  return (
    <Opacity opacity={(appears ? row.ani?.opacityForFinishReview : 1) ?? 1}>
      <Box
        color={color}
        border={{ color: Palette.backgroundLight, width: 1.7 }}
        radius={10}
        shadow={{ color: Palette.shadow, y: 1, blur: 3 }}
      >
        <Center>
          <Row mainSize="min" gap={1} cross="baseline">
            <Text style={chinese} strutStyle={strutStyle}>
              复习课
            </Text>
            <Text style={times} strutStyle={strutStyle}>
              ×
            </Text>
            <Text style={digits} strutStyle={strutStyle}>
              {count}
            </Text>
          </Row>
        </Center>
      </Box>
    </Opacity>
  );
}
