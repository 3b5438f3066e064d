/** The card that shows how much study a plan takes. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { medium } from '@/infra/widget/text/text_styles';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Column, Expanded, Picture, Positioned, Row, Stack, Text } from '@/toolkit';

export const ESTIMATE_CARD_HEIGHT = 117;

const valueStyle = new VTTextStyle({
  fontSize: 20,
  font: TextFont.AvenirNextBold,
  color: Palette.green,
  letterSpacing: -1,
});
const unitStyle = new VTTextStyle({ fontSize: 12, color: Palette.text });
const captionStyle = unitStyle.copyWith({ color: Palette.textHint });
const chipStyle = medium(11, Palette.white);

export interface EstimateCardProps {
  minutesPerDay: string;
  daysPerWeek: string;
  duration: { value: number; unit: string };
}

export function EstimateCard({ minutesPerDay, daysPerWeek, duration }: EstimateCardProps) {
  return (
    <Box height={ESTIMATE_CARD_HEIGHT} padding={{ horizontal: 24 }}>
      <Stack>
        <Positioned left={0} right={0} bottom={0} height={106}>
          <Box
            picture={{ src: 'assets/images/guide/choose_learn_plan_ai_background.png', fit: 'fill' }}
            padding={{ top: 18 }}
          >
            <Row>
              <Figure value={minutesPerDay} unit="分钟" caption="每天学习" />
              <Figure value={daysPerWeek} unit="天" caption="每周学习" />
              <Figure {...duration} caption="完成目标时长" />
            </Row>
          </Box>
        </Positioned>
        <Positioned left={18} top={11}>
          <Box color={Palette.green} radius={11} padding={{ left: 24, right: 10, vertical: 1.5 }}>
            <Text style={chipStyle}>AI学习引擎根据大数据计算</Text>
          </Box>
        </Positioned>
        <Positioned left={0} top={0}>
          <Picture src="assets/images/guide/ic_ai_guide_eye_square.png" width={38} height={37} />
        </Positioned>
      </Stack>
    </Box>
  );
}

function Figure({ value, unit, caption }: { value: string | number; unit: string; caption: string }) {
  return (
    <Expanded>
      <Column mainSize="min">
        <Row mainSize="min" cross="baseline" gap={3}>
          <Text style={valueStyle}>{value}</Text>
          <Text style={unitStyle}>{unit}</Text>
        </Row>
        <Text style={captionStyle}>{caption}</Text>
      </Column>
    </Expanded>
  );
}
