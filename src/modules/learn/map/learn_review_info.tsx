/** The bubble under the user's avatar on the path: reviews wait here. */
import { TextFont } from '@/constants/fonts';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Center, type LinearGradient, Picture, Positioned, Row, Stack, Text } from '@/toolkit';

export interface LearnReviewInfoProps {
  /** 0 shows the label alone. */
  reviewCount: number;
  /** Grows out of its icon when it appears. */
  needExpand: boolean;
}

const gradient: LinearGradient = {
  colors: [0xff3aacff, 0xff3fcefb, 0xff6236ff],
  stops: [0, 0.33, 1],
  begin: 'topRight',
  end: 'bottomLeft',
};
/**
 * The gradient spreads over this fixed rectangle, not over the measured text, so `width` has to
 * fit the text: 30 for the label's three characters at size 10, and 10 for the count.
 */
const style = (font: TextFont, width: number) =>
  new VTTextStyle({ font, fontSize: 10, foreground: { gradient, rect: { left: 0, top: 0, width, height: 20 } } });
const labelStyle = style(TextFont.PingFangSCSemibold, 30);
const countStyle = style(TextFont.AvenirNextDemiBold, 10);

export function LearnReviewInfo({ reviewCount }: LearnReviewInfoProps) {
  // The extra 8 make room for the count: of 70, the inset of 1, the padding of 2 on both sides and
  // the 17 kept free for the icon leave 48 for text, and 62 leaves 40.
  const width = reviewCount > 0 ? 70 : 62;
  // The white box covers all but a ring 2 wide of the gradient; its radius is 10 - 2 = 8, which
  // keeps the ring even round the corners.
  return (
    <Center>
      <Box width={width} height={20}>
        <Stack>
          <Positioned left={1} top={0} right={0} height={20}>
            <Box gradient={gradient} radius={10} padding={2}>
              <Box color={0xffffffff} radius={8} padding={{ left: 17 }}>
                <Row main="center" gap={2}>
                  <Text style={labelStyle}>复习课</Text>
                  {reviewCount > 0 && <Text style={countStyle}>{`-${reviewCount}`}</Text>}
                </Row>
              </Box>
            </Box>
          </Positioned>
          <Positioned left={0} top={0}>
            <Picture src="assets/images/lesson/reivew_avatar.png" width={20} height={20} />
          </Positioned>
        </Stack>
      </Box>
    </Center>
  );
}
