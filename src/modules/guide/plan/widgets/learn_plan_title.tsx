/** The heading of the plan pages: a small and a large title, and a list of check-marked lines. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import { Box, Column, Expanded, Padding, Picture, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';

/** The pages' space on either side of the heading. */
export const PLAN_MARGIN = 24;
const TITLE_IMAGE_SIZE = 90;

const IMAGE_RIGHT = 25;
const CHECK_SIZE = 14;
const CHECK_GAP = 8;
const ITEM_FONT_SIZE = 14;
const ITEM_LINE_HEIGHT = 22;

export const planTitleStyle = regular(16);
export const planBoldStyle = semibold(28);
const boldEnglishStyle = styleIn(TextFont.AvenirNextBold, 28);
const itemStyle = regular(ITEM_FONT_SIZE);

export interface LearnPlanTitleProps {
  title: string;
  titleBold: string;
  itemList: readonly string[];
  /** Shown at the top right; the two titles wrap before it. */
  imgWidget?: ReactNode;
  /** Narrows a last item that needs several lines, which would run into the level selector's top. */
  controlLastItemWidth?: boolean;
}

export function LearnPlanTitle({ title, titleBold, itemList, imgWidget, controlLastItemWidth }: LearnPlanTitleProps) {
  return (
    <Stack>
      <Column mainSize="min" cross="start">
        <Padding padding={{ right: imgWidget ? TITLE_IMAGE_SIZE + IMAGE_RIGHT : 0 }}>
          <Column mainSize="min" cross="stretch" gap={2}>
            <Text style={planTitleStyle}>{title}</Text>
            <LanguageText text={titleBold} style={planBoldStyle} englishStyle={boldEnglishStyle} />
          </Column>
        </Padding>
        <Box width={20} height={3} radius={1.5} color={Palette.text} margin={{ top: 14, bottom: 12 }} />
        {itemList.map((text, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines have no ids and no state
          <Item key={index} text={text} controlWidth={controlLastItemWidth && index === itemList.length - 1} />
        ))}
      </Column>
      {imgWidget && (
        <Positioned top={1} right={IMAGE_RIGHT} width={TITLE_IMAGE_SIZE} height={TITLE_IMAGE_SIZE}>
          {imgWidget}
        </Positioned>
      )}
    </Stack>
  );
}

function Item({ text, controlWidth }: { text: string; controlWidth?: boolean }) {
  return (
    <Padding padding={{ top: 6, right: controlWidth && wraps(text) ? 48 : 0 }}>
      <Row cross="start" gap={CHECK_GAP}>
        <SizedBox width={CHECK_SIZE} height={ITEM_LINE_HEIGHT}>
          <Picture src="assets/images/icon_check_light.png" fit="contain" />
        </SizedBox>
        <Expanded>
          <Text style={itemStyle}>{text}</Text>
        </Expanded>
      </Row>
    </Padding>
  );
}

function wraps(text: string): boolean {
  const maxWidth = UIUtil.getScreenSizeWidth() - 2 * PLAN_MARGIN - CHECK_SIZE - CHECK_GAP;
  // Measuring forces a layout, which a drag can't afford for a text that is plainly short.
  if (text.length * ITEM_FONT_SIZE <= maxWidth) return false;
  return UIUtil.getTextWidth({ text, textStyle: itemStyle, maxWidth }).height > ITEM_LINE_HEIGHT;
}
