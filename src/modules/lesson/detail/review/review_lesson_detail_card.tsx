/** The review view's body: the robot's banner, then one card for each lesson that the review draws on. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { latin, medium, regular } from '@/infra/widget/text/text_styles';
import type { KnowledgeSource, UserKnowledgePoint, UserLessonDetail } from '@/protocol/common';
import {
  Box,
  type Color,
  Column,
  Expanded,
  Hairline,
  MediaInfo,
  NamedAnimation,
  Padding,
  Picture,
  Row,
  SizedBox,
  Spacer,
  Stack,
  Text,
  Transform,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { BANNER_HEIGHT, CARD_SPACING, DECREASE_ICON, MASTERY_CHANGE_COLOR } from './review_look';

/** The width that the banner's artwork is drawn for. */
const BANNER_ART_WIDTH = 343;
/** What a mastery track leaves of the screen's width. */
const TRACK_MARGINS = 125;

const white = (opacity: number) => withOpacity(Palette.white, opacity);
const messageStyle = regular(14, Palette.white);
const sourceStyle = medium(16, Palette.white);
const pointStyle = latin(14, Palette.white);
const labelStyle = (color: Color) => latin(12, color);
const MASTERY_GRADIENT = { colors: [Palette.greenEnd, Palette.greenStart].map((color) => withOpacity(color, 0.6)) };

export function ReviewLessonDetailCard({ lesson, message }: { lesson: UserLessonDetail; message: string }) {
  const context = useBuildContext();
  const { width } = MediaInfo.of(context).size;
  const Mastery = lesson.isPreAdvanceTestReview ? CurrentMastery : MasteryChange;
  const card = (source: KnowledgeSource, position: number) => (
    <SourceCard key={position} source={source}>
      {(point) => <Mastery point={point} trackWidth={width - TRACK_MARGINS} />}
    </SourceCard>
  );
  return (
    <Padding padding={{ horizontal: 16, top: CARD_SPACING, bottom: 100 + UIUtil.getNotchBottomPadding(context) }}>
      <Column mainSize="min" cross="stretch" gap={CARD_SPACING}>
        <RobotBanner message={message} width={width - 32} />
        {lesson.kpSources.filter((source) => source.knowledgePoints.length > 0).map(card)}
      </Column>
    </Padding>
  );
}

function RobotBanner({ message, width }: { message: string; width: number }) {
  return (
    <Box height={BANNER_HEIGHT} radius={BANNER_HEIGHT / 2} clip>
      <Stack fit="expand">
        <Transform scaleX={Math.max(1, width / BANNER_ART_WIDTH)}>
          <Stack fit="expand">
            <Picture src="assets/images/lesson/review_ground.png" width={width} height={BANNER_HEIGHT} />
            <NamedAnimation path="assets/lottie/capsule/data.json" />
          </Stack>
        </Transform>
        <Row>
          <Spacer />
          <SizedBox width={54} height={54}>
            <NamedAnimation path="assets/lottie/robot/data.json" fit="cover" />
          </SizedBox>
          <Expanded flex={18}>
            <Padding padding={{ left: 14, right: 20 }}>
              <Text style={messageStyle} maxLines={2} overflow="ellipsis">
                {message}
              </Text>
            </Padding>
          </Expanded>
        </Row>
      </Stack>
    </Box>
  );
}

function SourceCard({ source, children }: { source: KnowledgeSource; children(point: UserKnowledgePoint): ReactNode }) {
  const row = (point: UserKnowledgePoint, position: number) => (
    <Column key={position} mainSize="min" cross="stretch">
      <Padding padding={{ top: 12, right: 45 }}>
        <Text style={pointStyle}>{point.kpText}</Text>
      </Padding>
      <SizedBox height={21}>{children(point)}</SizedBox>
    </Column>
  );
  return (
    <Box radius={16} color={withOpacity(0xff878ca5, 0.1)} padding={{ horizontal: 16, top: 16, bottom: 15 }}>
      <Column mainSize="min" cross="stretch">
        <Text style={sourceStyle} maxLines={2}>{`来自课程「${source.lessonTitle}」`}</Text>
        <SizedBox height={16} />
        <Hairline color={white(0.05)} />
        {source.knowledgePoints.map(row)}
      </Column>
    </Box>
  );
}

interface MasteryProps {
  point: UserKnowledgePoint;
  trackWidth: number;
}

function Track({ width, children }: { width: number; children: ReactNode }) {
  return (
    <Padding padding={{ right: 16 }}>
      <Stack alignment="centerLeft">
        <Box width={width} height={2} radius={1} color={white(0.1)} />
        {children}
      </Stack>
    </Padding>
  );
}

/** The stretch between the previous and the current mastery, in red whichever way it went. */
function MasteryChange({ point: { previousMastery, currMastery }, trackWidth }: MasteryProps) {
  const change = Math.abs(previousMastery - currMastery);
  const left = (Math.min(previousMastery, currMastery) / 100) * trackWidth;
  return (
    <Row>
      <Track width={trackWidth}>
        <Box
          margin={{ left }}
          width={(change / 100) * trackWidth}
          height={3}
          radius={1.5}
          color={MASTERY_CHANGE_COLOR}
        />
      </Track>
      <Expanded>
        <Text style={labelStyle(MASTERY_CHANGE_COLOR)} softWrap={false} overflow="visible">
          {`${currMastery < previousMastery ? '-' : '+'}${change}%`}
        </Text>
      </Expanded>
      <Picture src={DECREASE_ICON} width={12} height={12} fit="cover" />
    </Row>
  );
}

/** For the review before a level-up test. */
function CurrentMastery({ point, trackWidth }: MasteryProps) {
  const mastery = Math.abs(point.currMastery);
  return (
    <Row>
      <Track width={trackWidth}>
        <Box width={(mastery / 100) * trackWidth} height={3} radius={1.5} gradient={MASTERY_GRADIENT} />
      </Track>
      <Text style={labelStyle(white(0.6))}>{`${mastery}%`}</Text>
    </Row>
  );
}
