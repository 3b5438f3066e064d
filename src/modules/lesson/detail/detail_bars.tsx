/** The app bar and the bottom bar that the normal and the review view lay over their scrolling content. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { VTAppBar, VTAppBarBackButton } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  type Color,
  Column,
  clamp,
  Hairline,
  Picture,
  Positioned,
  Row,
  type ScrollController,
  Text,
  useBuildContext,
  withOpacity,
} from '@/toolkit';

/** The scroll distance over which the app bar fades in. */
const FADE_DISTANCE = 100;

export interface ScrollingAppBarProps {
  title: string;
  controller: ScrollController;
  onSwitchLesson?: () => void;
}

export function appBarAlpha({ offset }: ScrollController): number {
  return clamp(offset / FADE_DISTANCE, 0, 1);
}

interface DetailAppBarProps extends ScrollingAppBarProps {
  /** These three fade in with the scroll offset. */
  background: Color;
  titleColor: Color;
  lineColor: Color;
  /** These two are drawn as given. */
  iconColor: Color;
  pillColor: Color;
}

export function DetailAppBar(props: DetailAppBarProps) {
  const { title, controller, onSwitchLesson, iconColor, pillColor } = props;
  const fade = (color: Color) => withOpacity(color, appBarAlpha(controller));
  const titleStyle = semibold(16, fade(props.titleColor));
  const pillStyle = new VTTextStyle({
    fontSize: 12,
    lineHeight: 18,
    font: TextFont.PingFangSCMedium,
    color: iconColor,
  });
  const switchPill = onSwitchLesson && (
    <VTGestureDetector onTap={onSwitchLesson}>
      <Box width={62} height={28} margin={{ right: 16 }} radius={14} color={pillColor}>
        <Row main="center" gap={2}>
          <Picture src="assets/images/lesson/lesson_switch.png" width={16} height={16} color={iconColor} />
          <Text style={pillStyle}>换课</Text>
        </Row>
      </Box>
    </VTGestureDetector>
  );
  return (
    <Positioned left={0} top={0} right={0}>
      <Column mainSize="min">
        <VTAppBar
          backgroundColor={fade(props.background)}
          leftAction={<VTAppBarBackButton.white color={iconColor} />}
          title={
            <Text style={titleStyle} maxLines={1} overflow="ellipsis">
              {title}
            </Text>
          }
          rightAction={switchPill}
        />
        <Hairline color={fade(props.lineColor)} />
      </Column>
    </Positioned>
  );
}

export function DetailBottomBar({
  color,
  lineColor,
  children,
}: {
  color: Color;
  lineColor: Color;
  children: ReactNode;
}) {
  const bottom = 16 + UIUtil.getNotchBottomPadding(useBuildContext());
  return (
    <Positioned left={0} right={0} bottom={0}>
      <Box
        color={color}
        border={{ top: { color: lineColor, width: UIUtil.pixel } }}
        padding={{ horizontal: 16, top: 16, bottom }}
      >
        {children}
      </Box>
    </Positioned>
  );
}
