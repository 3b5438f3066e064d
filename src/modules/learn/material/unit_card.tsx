/** A unit of the course material: its cover and one row for each lesson. */
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { twoDigits } from '@/infra/util/string_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { latinBold, regular, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { navigatorToLessonDetail } from '@/modules/lesson/lesson_entry';
import { type UserCourseLessonSummary, type UserCourseUnit, UserLessonStatus } from '@/protocol/common';
import {
  Box,
  Column,
  Expanded,
  MediaInfo,
  Padding,
  Picture,
  RichText,
  Row,
  SizedBox,
  Stack,
  Text,
  TextSpan,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { DirectionWidget, FoldTile } from './fold_tile';

const HEADER_HEIGHT = 72;

const STATUS_ICONS: Partial<Record<UserLessonStatus, string>> = {
  [UserLessonStatus.USER_LESSON_STATUS_UNLOCKED]: 'assets/images/learn/learn_material_unlock.png',
  [UserLessonStatus.USER_LESSON_STATUS_LEARNING]: 'assets/images/learn/learn_material_last_unlocked.png',
  [UserLessonStatus.USER_LESSON_STATUS_LAST_UNLOCKED]: 'assets/images/learn/learn_material_last_unlocked.png',
  [UserLessonStatus.USER_LESSON_STATUS_LOCKED]: 'assets/images/learn/learn_material_lock.png',
};

const numberStyle = latinBold(16, Palette.white);
const titleStyle = semibold(16, Palette.white);
const rowStyle = regular(14);

export function UnitCard({ unit, number }: { unit: UserCourseUnit; number: number }) {
  const width = MediaInfo.of(useBuildContext()).size.width - 32;
  const heading = new TextSpan({
    text: `Unit ${twoDigits(number)}. `,
    style: numberStyle,
    children: [new TextSpan({ text: unit.title, style: titleStyle })],
  });
  const row = (lesson: UserCourseLessonSummary, position: number) => <LessonRow key={position} lesson={lesson} />;
  return (
    <Box color={Palette.white} radius={16} padding={{ bottom: 10 }} clip>
      <Column mainSize="min" cross="stretch">
        <Box height={HEADER_HEIGHT} margin={{ bottom: 10 }}>
          <Stack fit="expand">
            <VTImage url={unit.coverImage} width={width} height={HEADER_HEIGHT} />
            <Box color={withOpacity(Palette.text, 0.4)} padding={{ horizontal: 16, top: 32 }}>
              <RichText text={heading} maxLines={1} overflow="ellipsis" />
            </Box>
          </Stack>
        </Box>
        {unit.lessons.map(row)}
      </Column>
    </Box>
  );
}

/** A lesson with a handout folds open to offer both; any other opens its detail page, even if it is locked. */
function LessonRow({ lesson: { lessonId, title, status, showLessonProfile } }: { lesson: UserCourseLessonSummary }) {
  const context = useBuildContext();
  const openDetail = () => {
    void TallyoUtil.onEventV3('click', { content: 'enter_lesson' });
    void navigatorToLessonDetail(context, lessonId, 'textbook');
  };
  const openHandout = () => {
    const params = { lesson_id: lessonId, log_enter_from: 'lesson_list' };
    void RouterUtil().navigator(context, '//lesson_profile', { params });
  };
  const icon = STATUS_ICONS[status];
  const header = (
    <SizedBox height={40}>
      <Row gap={10}>
        {icon && <Picture src={icon} width={20} height={20} />}
        <Expanded>
          <Text style={rowStyle} maxLines={1} overflow="ellipsis">
            {title}
          </Text>
        </Expanded>
        {showLessonProfile && <DirectionWidget />}
      </Row>
    </SizedBox>
  );
  if (!showLessonProfile) {
    return (
      <VTGestureDetector behavior="opaque" onTap={openDetail}>
        <Padding padding={{ horizontal: 16 }}>{header}</Padding>
      </VTGestureDetector>
    );
  }
  return (
    <FoldTile child={header}>
      <Box height={48} padding={{ horizontal: 16 }} radius={12} color={Palette.backgroundLight}>
        <Row>
          <Action icon="assets/images/learn/learn_material_point.png" label="查看讲义" onTap={openHandout} />
          <Box width={1} height={16} color={Palette.divider} />
          <Action icon="assets/images/learn/learn_material_play.png" label="去学习" onTap={openDetail} />
        </Row>
      </Box>
    </FoldTile>
  );
}

function Action({ icon, label, onTap }: { icon: string; label: string; onTap(): void }) {
  return (
    <Expanded>
      <VTGestureDetector behavior="opaque" onTap={onTap}>
        <SizedBox height={Infinity}>
          <Row main="center" gap={8}>
            <Picture src={icon} width={20} height={20} />
            <Text style={rowStyle}>{label}</Text>
          </Row>
        </SizedBox>
      </VTGestureDetector>
    </Expanded>
  );
}
