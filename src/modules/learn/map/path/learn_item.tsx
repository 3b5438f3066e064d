/** Draws one row of the learning map, with the path down to the next node. */

import { Palette } from '@/constants/palette';
import { AnswerCorrectAnimation } from '@/infra/widget/animation/answer_correct_animation';
import { latinBold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  AnimatedBuilder,
  Box,
  type GlobalKey,
  MediaInfo,
  Positioned,
  Stack,
  Text,
  Transform,
  useBuildContext,
} from '@/toolkit';
import { learnMapEvents } from '../../learn_notification';
import type { LearnLessonAni } from '../avatar/learn_lesson_ani';
import { UserOnMap } from '../avatar/user_on_map';
import { MapBackImg } from '../background/map_back_views';
import { getBackImgNameList, getMilestoneColor } from '../background/map_look';
import { getItemHeight, PREPARE_MILESTONE_ID } from '../map_geometry';
import type { LearnInfo } from '../map_nodes';
import { ReviewCount } from '../review/review_count';
import { studyInfoOf } from '../study_strip/learn_study_info';
import { LearnStudyLevel } from '../study_strip/learn_study_level';
import { LearnRow, NODE_AREA_SIZE, NODE_Y } from './learn_row';
import { LessonPainter } from './lesson_painter';
import { tapNode } from './map_taps';
import { MilestoneNode } from './milestone_node';
import { unlitHeight } from './row_places';

export interface LearnItemProps {
  mapInfo: LearnInfo;
  /** The post-lesson model, while `mapInfo` is still the previous one. */
  endMapInfo: LearnInfo;
  index: number;
  /** Attached to the user's avatar. */
  avatarKey: GlobalKey;
  lessonAni: LearnLessonAni | undefined;
}

const PATH_WIDTH = 9;
const LIT = 0xb3ffffff;

export function LearnItem({ mapInfo, endMapInfo, index, avatarKey, lessonAni }: LearnItemProps) {
  const context = useBuildContext();
  const { width } = MediaInfo.read(context).size;
  const rowNow = () => new LearnRow(mapInfo, endMapInfo, index, lessonAni, width, getItemHeight(context));
  const row = rowNow();
  const height = row.isLast ? row.height / 2 : row.height;
  return (
    <Stack>
      <Positioned left={0} bottom={0} width={width} height={height + NODE_Y}>
        <Stack clip>
          <Backgrounds row={row} />
          <AnimatedBuilder by={row.isOnWalk ? lessonAni : undefined}>
            {() => <Foreground row={rowNow()} avatarKey={avatarKey} />}
          </AnimatedBuilder>
        </Stack>
      </Positioned>
    </Stack>
  );
}

/** Everything that a walk can change; on the walk's rows it renders on each frame. */
function Foreground({ row, avatarKey }: { row: LearnRow; avatarKey: GlobalKey }) {
  return (
    <>
      <Path row={row} />
      {row.node.isMilestone ? <MilestoneNode row={row} avatarKey={avatarKey} /> : <CircleNode row={row} />}
      <UserOnMap row={row} avatarKey={avatarKey} />
      {!row.node.isMilestone && <StudyInfo row={row} />}
      <ReviewCount row={row} />
    </>
  );
}

/** The halves, and adjacent rows, overlap slightly so that no seam shows at any pixel ratio. */
function Backgrounds({ row }: { row: LearnRow }) {
  const { mapInfo, index, node, nextNode } = row;
  const top = NODE_Y - 1;
  // Plain ground lies below the start of the course.
  if (!nextNode) {
    return (
      <Positioned left={0} right={0} top={top} bottom={0}>
        <Box color={getMilestoneColor(node.milestoneId, false)} />
      </Positioned>
    );
  }
  const placeOf = (id = -1n) => mapInfo.milestoneIndexMap.get(id) ?? -1;
  const [upper, lower] = getBackImgNameList(
    index,
    node.milestoneId,
    placeOf(node.milestoneId),
    nextNode.milestoneId,
    placeOf(nextNode.milestoneId),
    mapInfo.milestoneIndexMap.get(PREPARE_MILESTONE_ID) ?? mapInfo.nodes.length - 1,
  );
  const half = row.height / 2;
  const look = { milestoneId: node.milestoneId, usePrevious: node.isMilestone };
  return (
    <>
      <MapBackImg {...look} top={top + half} bottom={0} imageName={lower} />
      <MapBackImg {...look} top={top} bottom={half} imageName={upper} />
    </>
  );
}

function Path({ row }: { row: LearnRow }) {
  const left = row.column - NODE_AREA_SIZE;
  const width = 2 * NODE_AREA_SIZE;
  const unlit = unlitHeight(row);
  return (
    <>
      <Positioned left={left} top={NODE_Y} width={width} height={row.height}>
        <LessonPainter points={row.linePoints} color={row.getPathColor()} width={PATH_WIDTH} />
      </Positioned>
      {unlit !== undefined && (
        <Positioned left={left} top={NODE_Y + unlit} width={width} height={row.height - unlit}>
          <LessonPainter points={row.getLinePoints(unlit)} color={LIT} width={PATH_WIDTH} />
        </Positioned>
      )}
    </>
  );
}

/** A lesson, a unit or another round node. */
function CircleNode({ row }: { row: LearnRow }) {
  const { width, height } = row.size;
  const style = latinBold(16, row.getNodeTextColor());
  const circle = (
    <Box
      width={width}
      height={height}
      color={row.getNodeBackColor()}
      border={{ color: Palette.white, width: 3 }}
      radius={height / 2}
      shadow={{ color: Palette.shadow, y: 3, blur: 12 }}
      alignment="center"
    >
      <Text style={style} textAlign="center">
        {row.node.title}
      </Text>
    </Box>
  );
  return (
    <Positioned left={row.column - width / 2} top={NODE_Y - height / 2} width={width} height={height}>
      <VTGestureDetector onTap={() => tapNode(row)}>{moved(row, circle)}</VTGestureDetector>
    </Positioned>
  );
}

/** Bounces a tapped node once, and scales the nodes that the avatar leaves and reaches. */
function moved(row: LearnRow, circle: React.ReactElement) {
  const tapped = learnMapEvents.mapTapNodeInfo;
  if (tapped?.index === row.index && !tapped.isOnEdge) return <AnswerCorrectAnimation>{circle}</AnswerCorrectAnimation>;
  const { ani } = row;
  if (!ani || row.isCurrentOnEdge) return circle;
  if (row.isAt(row.beginNode)) return <Transform scale={ani.prevLessonScaleValue}>{circle}</Transform>;
  return row.isAt(row.endNode) ? <Transform scale={ani.currentLessonScaleValue}>{circle}</Transform> : circle;
}

function StudyInfo({ row }: { row: LearnRow }) {
  const study = studyInfoOf(row);
  if (!study) return null;
  return (
    <Positioned left={row.column - 110} top={row.size.height + 2} width={220} height={24}>
      <LearnStudyLevel fromInfo={study.from} info={study.info} />
    </Positioned>
  );
}
