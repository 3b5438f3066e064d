/** A recommended lesson: its cover with title and match degree, above its knowledge points. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { IMLessonType, type LessonSummary } from '@/protocol/common';
import { Box, Column, Expanded, MediaInfo, Row, SizedBox, Stack, Text, useBuildContext } from '@/toolkit';
import { Badge, badgeTextStyle, LessonTag } from '../detail/lesson_tag';
import { TagType } from '../lesson_entry';

const titleStyle = semibold(16, Palette.white);
const descriptionStyle = regular(12, Palette.white);
const headingStyle = titleStyle.copyWith({ color: Palette.text });
const pointStyle = regular(14, Palette.textSecondary);

export function LessonListItem({ data, onTap }: { data: LessonSummary; onTap(): void }) {
  const { knowledgePoints } = data;
  const point = (text: string, position: number) => (
    <Row key={position} cross="start" gap={4}>
      {knowledgePoints.length > 1 && <Text style={pointStyle}>·</Text>}
      <Expanded>
        <Text style={pointStyle}>{text}</Text>
      </Expanded>
    </Row>
  );
  return (
    <VTGestureDetector onTap={onTap}>
      <Box radius={16} clip>
        <Column mainSize="min" cross="stretch">
          <Cover data={data} />
          <Box color={Palette.white} padding={16}>
            <Column mainSize="min" cross="stretch">
              <Text style={headingStyle}>本节课将学习的知识点</Text>
              <SizedBox height={4} />
              {knowledgePoints.map(point)}
            </Column>
          </Box>
        </Column>
      </Box>
    </VTGestureDetector>
  );
}

function Cover({ data: { id, title, description, matchDegree, converImage } }: { data: LessonSummary }) {
  const width = MediaInfo.of(useBuildContext()).size.width - 32;
  const height = description ? 124 : 100;
  return (
    <SizedBox height={height}>
      <Stack fit="expand">
        <VTImage url={converImage.url} width={width} height={height} />
        <Box color={Palette.scrim} padding={{ horizontal: 16, top: 32 }}>
          <Column cross="start">
            <Row gap={8}>
              <LessonTag tagType={id.type === IMLessonType.LESSON_TYPE_REVIEW ? TagType.REVIEW : TagType.NEW_LESSON} />
              <MatchBadge degree={matchDegree} />
            </Row>
            <SizedBox height={8} />
            <Text style={titleStyle} maxLines={1} overflow="ellipsis">
              {title}
            </Text>
            <SizedBox height={4} />
            {description && (
              <Text style={descriptionStyle} maxLines={1} overflow="ellipsis">
                {description}
              </Text>
            )}
          </Column>
        </Box>
      </Stack>
    </SizedBox>
  );
}

function MatchBadge({ degree }: { degree: number }) {
  const text = `匹配度${degree}%`;
  const { width } = UIUtil.getTextWidth({ text, textStyle: badgeTextStyle(Palette.white) });
  return <Badge text={text} width={width + 23} color={Palette.white} icon="assets/images/lesson/ic_lesson_match.png" />;
}
