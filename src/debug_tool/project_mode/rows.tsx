/** The boxes and rows of the project-mode page. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { latinBold, medium } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Checkbox, Column, Expanded, GestureDetector, Padding, Picture, Row, SizedBox, Text } from '@/toolkit';
import { copyText } from '../tool_page';

const ROW_HEIGHT = 36;

export const rowStyle = new VTTextStyle({
  font: TextFont.PingFangSCSemibold,
  fontSize: 15,
  color: Palette.text,
  nullHeight: true,
});
const sectionStyle = medium(18);
const subtitleStyle = latinBold(17, Palette.redStrong);

export function SectionTitle({ text, isFirst }: { text: string; isFirst?: boolean }) {
  return (
    <Padding padding={{ left: 10, top: isFirst ? 0 : 14 }}>
      <Text style={sectionStyle}>{text}</Text>
    </Padding>
  );
}

export function Group({ children }: { children: ReactNode }) {
  return (
    <Box margin={6} padding={10} radius={10} color={Palette.background}>
      <Column mainSize="min" cross="stretch">
        {children}
      </Column>
    </Box>
  );
}

export function InfoTapItem({ title, subTitle, onTap }: { title: string; subTitle?: string; onTap(): void }) {
  return (
    <Box height={ROW_HEIGHT + 16} padding={{ vertical: 2 }}>
      <VTGestureDetector behavior="opaque" onTap={onTap}>
        <Box color={Palette.white} radius={10} padding={{ horizontal: 8 }}>
          <Row>
            <Text style={rowStyle}>{title}</Text>
            <Expanded>
              <Text style={subtitleStyle} maxLines={1} overflow="ellipsis">
                {subTitle}
              </Text>
            </Expanded>
            <Picture src="assets/images/ic_arrow_right_small.png" width={16} height={16} color={Palette.textHint} />
          </Row>
        </Box>
      </VTGestureDetector>
    </Box>
  );
}

export function CheckBoxItem(props: { title: string; value: boolean; onChanged(value: boolean): void }) {
  const { title, value, onChanged } = props;
  return (
    <SizedBox height={ROW_HEIGHT}>
      <Row>
        <Expanded>
          <Text style={rowStyle}>{title}</Text>
        </Expanded>
        <Checkbox value={value} semanticsLabel={title} onChanged={onChanged} />
      </Row>
    </SizedBox>
  );
}

/** Grows beyond one row's height where a long key or value wraps. */
export function InfoCopyItem({ title, value }: { title: string; value: string }) {
  return (
    <Row>
      <Expanded flex={11}>
        <Text style={rowStyle}>{title}</Text>
      </Expanded>
      <Box width={2} height={ROW_HEIGHT} margin={{ right: 10 }} color={Palette.textDisabled} />
      <Expanded flex={20}>
        <GestureDetector behavior="opaque" onLongPress={() => void copyText(value, `${title} 已复制`)}>
          <Padding padding={{ vertical: 6 }}>
            <Text style={rowStyle}>{value}</Text>
          </Padding>
        </GestureDetector>
      </Expanded>
    </Row>
  );
}

export function RowButton(props: { text: string; width: number; onTap(): void }) {
  return (
    <VTButton.custom
      {...props}
      height={ROW_HEIGHT}
      radius={2}
      fontSize={15}
      textColor={Palette.black}
      backgroundColor={Palette.white}
    />
  );
}
