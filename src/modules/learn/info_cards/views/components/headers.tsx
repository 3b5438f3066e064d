/** The texts at the top of a card. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  type Color,
  Column,
  Expanded,
  Flexible,
  Padding,
  Picture,
  Positioned,
  RichText,
  Row,
  Stack,
  Text,
  TextSpan,
} from '@/toolkit';

const style = (font: TextFont, fontSize: number, color: Color, lineHeight?: number) =>
  new VTTextStyle({ font, fontSize, color, lineHeight, nullHeight: lineHeight === undefined });

const titleStyle = style(TextFont.PingFangSCSemibold, 20, Palette.text);
const coordinateStyle = style(TextFont.AvenirNextBold, 20, Palette.text);
const descStyle = style(TextFont.PingFangSCRegular, 12, Palette.textSecondary, 20);
const noticeTitleStyle = style(TextFont.PingFangSCMedium, 14, Palette.green);
const noticeDescStyle = style(TextFont.PingFangSCRegular, 12, Palette.textSecondary);
const congratulationStyle = style(TextFont.PingFangSCSemibold, 14, 0xff663f00, 21);

export interface HeaderProps {
  text: string;
  isAIReview?: boolean;
  isLevelTest?: boolean;
  /** In seconds. */
  duration?: number;
  lessonCoordinate?: string;
}

/** The title takes the room that its tags leave. */
export function LearnInfoComponentsHeader(props: HeaderProps) {
  const { text, isAIReview, isLevelTest, duration = 0, lessonCoordinate } = props;
  const children = [new TextSpan({ text: lessonCoordinate, style: coordinateStyle }), new TextSpan({ text })];
  return (
    <Row gap={8}>
      <Flexible>
        <RichText text={new TextSpan({ children, style: titleStyle })} maxLines={1} overflow="ellipsis" />
      </Flexible>
      {isAIReview && <Picture src="assets/images/learn/home_card_aireview.png" width={60} height={20} />}
      {isLevelTest && (
        <LearnInfoTag
          text="等级测试"
          color={Palette.amber}
          icon="assets/images/learn/learn_info_sign.png"
          font={TextFont.PingFangSCSemibold}
          fontSize={10}
        />
      )}
      {duration > 0 && (
        <LearnInfoTag
          text={`${Math.floor(duration / 60)}min`}
          color={Palette.green}
          icon="assets/images/learn/learn_info_clock.png"
          font={TextFont.AvenirNextDemiBold}
          fontSize={11}
        />
      )}
    </Row>
  );
}

interface TagProps {
  text: string;
  color: Color;
  icon: string;
  font: TextFont;
  fontSize: number;
}

/** A filled round icon and a text inside a thin outline. */
function LearnInfoTag({ text, color, icon, font, fontSize }: TagProps) {
  return (
    <Stack>
      <Positioned left={5} top={1} right={0} bottom={1}>
        <Box radius={9} border={{ color, width: UIUtil.pixel }} />
      </Positioned>
      <Padding padding={{ right: 6 }}>
        <Row mainSize="min" gap={4}>
          <Box width={20} height={20} shape="circle" color={color} alignment="center">
            <Picture src={icon} width={12} height={12} />
          </Box>
          <Text style={style(font, fontSize, color)} strutStyle={{ fontSize, forceStrutHeight: true }} maxLines={1}>
            {text}
          </Text>
        </Row>
      </Padding>
    </Stack>
  );
}

export function LearnInfoComponentsDesc({ text }: { text: string }) {
  if (!text) return null;
  return (
    <Padding padding={{ top: 4 }}>
      <Text style={descStyle}>{text}</Text>
    </Padding>
  );
}

/** The pale green strip above a first lesson. */
export function LearnInfoComponentsNoticeHeader({ title, desc }: { title: string; desc?: string }) {
  return (
    <Box gradient={{ colors: [0xffe1f8ef, 0xfffcfffe] }}>
      <Column mainSize="min" cross="stretch">
        <Padding padding={{ left: 14, right: 16, top: desc ? 10 : 12, bottom: desc ? 4 : 12 }}>
          <Row gap={4}>
            <Picture src="assets/images/learn/home_card_position.png" width={20} height={20} />
            <Expanded>
              <Text style={noticeTitleStyle} maxLines={1} overflow="ellipsis">
                {title}
              </Text>
            </Expanded>
          </Row>
        </Padding>
        {desc && (
          <Padding padding={{ horizontal: 16, bottom: 14 }}>
            <Text style={noticeDescStyle}>{desc}</Text>
          </Padding>
        )}
      </Column>
    </Box>
  );
}

export function LearnInfoComponentsCongratulation({ text }: { text: string }) {
  if (!text) return null;
  return (
    <Box gradient={{ colors: [0xfffff5e7, 0xfffffefc] }} padding={{ horizontal: 16, vertical: 12 }}>
      <Row gap={8}>
        <Picture src="assets/images/learn/learn_info_congratulation.png" width={24} height={24} />
        <Expanded>
          <Text style={congratulationStyle} maxLines={1} overflow="ellipsis">
            {text}
          </Text>
        </Expanded>
      </Row>
    </Box>
  );
}
