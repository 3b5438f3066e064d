/** A milestone on the learning map: a pill with its badge, its name and the companions there. */

import { Palette } from '@/constants/palette';
import { RoundAvatar } from '@/infra/widget/image/round_avatar';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account } from '@/packages/account';
import { Box, Center, type GlobalKey, Opacity, Picture, Positioned, Row, SizedBox, Text } from '@/toolkit';
import { B1Label } from '../background/map_back_views';
import { getMilestoneImg } from '../background/map_look';
import { END_MILESTONE_ID } from '../learn_map_data_center';
import { PREPARE_MILESTONE_ID } from '../map_geometry';
import type { LearnNodeModel } from '../map_nodes';
import { studyInfoOf } from '../study_strip/learn_study_info';
import { LearnStudyLevel } from '../study_strip/learn_study_level';
import { type LearnRow, NODE_Y } from './learn_row';
import { tapNode } from './map_taps';

const BADGE = 32;
const BORDER = 3;

export function MilestoneNode({ row, avatarKey }: { row: LearnRow; avatarKey: GlobalKey }) {
  const { width, height } = row.size;
  const isEnd = row.node.milestoneId === END_MILESTONE_ID;
  const inner = height - 2 * BORDER;
  return (
    <Positioned left={row.column - width / 2} top={NODE_Y - height / 2} width={width} height={height}>
      <VTGestureDetector behavior="opaque" onTap={() => tapNode(row)}>
        <Row main="center">
          <Box
            height={height}
            border={{ color: 0x99ffffff, width: BORDER }}
            radius={height / 2}
            shadow={{ color: Palette.shadow, y: 3, blur: 12 }}
          >
            {isEnd ? (
              <B1Label height={inner} text={row.node.milestoneTitle} />
            ) : (
              <Content row={row} height={inner} avatarKey={avatarKey} />
            )}
          </Box>
        </Row>
      </VTGestureDetector>
    </Positioned>
  );
}

function Content({ row, height, avatarKey }: { row: LearnRow; height: number; avatarKey: GlobalKey }) {
  const badge = badgeOf(row);
  const isLocked = row.isLocked && !badge.hasArrived;
  const style = semibold(16, row.getNodeTextColor());
  const study = studyInfoOf(row);
  return (
    <Box
      height={height}
      radius={height / 2}
      color={isLocked ? Palette.background : Palette.white}
      padding={{ left: 9, right: 13 }}
    >
      <Row mainSize="min">
        <SizedBox width={BADGE} height={BADGE} globalKey={badge.isUser ? avatarKey : undefined}>
          <Center>
            <Opacity opacity={badge.opacity}>
              {badge.isUser ? (
                <RoundAvatar url={Account.instance.avatar} size={badge.size} />
              ) : (
                <Picture
                  src={getMilestoneImg(row.node.milestoneId, row.isLocked)}
                  width={badge.size}
                  height={badge.size}
                />
              )}
            </Opacity>
          </Center>
        </SizedBox>
        <SizedBox width={8} />
        <Text style={style}>{nameOf(row.node)}</Text>
        <Text style={style}>{testOf(row.node.milestoneId)}</Text>
        {study && !study.info.isEmpty && (
          <>
            <Box
              width={0.5}
              height={8}
              color={isLocked ? Palette.white : Palette.background}
              margin={{ left: 8, right: 2 }}
            />
            <LearnStudyLevel fromInfo={study.from} info={study.info} hasDecoration={false} />
          </>
        )}
      </Row>
    </Box>
  );
}

interface Badge {
  /** True if the user's avatar replaces the badge. */
  isUser: boolean;
  size: number;
  opacity: number;
  hasArrived: boolean;
}

/** When the avatar lands here, the badge shrinks away and the avatar grows in its place. */
function badgeOf(row: LearnRow): Badge {
  const { ani } = row;
  const still = { size: BADGE, opacity: 1, hasArrived: false };
  if (!ani) return { ...still, isUser: row.isAt(row.currentNode) && !row.isCurrentOnEdge };
  if (!row.isAt(row.endNode) || row.isEndOnEdge) return { ...still, isUser: false };
  const opacity = ani.milestoneLockValue ?? 0;
  if (opacity > 0) return { isUser: true, size: BADGE * (ani.milestoneSizeValue ?? 1), opacity, hasArrived: true };
  return { ...still, isUser: false, size: BADGE * (1 - (ani.milestoneSmallValue ?? 0)) };
}

function nameOf({ levelTitle, milestoneTitle, milestoneId }: LearnNodeModel): string {
  if (!milestoneTitle) return levelTitle;
  return `${levelTitle}·${milestoneTitle}${milestoneId === PREPARE_MILESTONE_ID ? '' : '级'}`;
}

function testOf(milestoneId: bigint | undefined): string {
  if (milestoneId === PREPARE_MILESTONE_ID) return '热身';
  return milestoneId === 21010n ? '启程' : '测试';
}
