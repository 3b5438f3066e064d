/**
 * Geometry of the learning map. Its list holds the cap (half a row high), one row per node from top to bottom, and room
 * for the card that overlaps its end.
 */

import { UIUtil } from '@/infra/util/ui_util';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import type { LessonMapNodeId } from '@/protocol/common';
import { type BuildContext, type GlobalKey, MediaInfo, type Point, type ScrollController } from '@/toolkit';
import type { LearnMapSpeedInfo } from '../learn_notification';
import { LearnMapDataCenter } from './learn_map_data_center';
import type { LearnInfo } from './map_nodes';

export const PREPARE_MILESTONE_ID = 20000n;
/** Gap between the card and content that it must not cover. */
const CARD_MARGIN = 16;

/** Returns the row height. It follows the screen's width, like the background's pictures. */
export function getItemHeight(context: BuildContext | null): number {
  return Math.floor((300 * MediaInfo.read(context).size.width) / 375);
}

const currentInfo = (): LearnInfo | undefined => LearnMapDataCenter.instance.curInfo;

/** Returns 0 while there is no card. */
export function getCardHeight(cardKey: GlobalKey): number {
  return cardKey.box?.height ?? 0;
}

function getCardAndMarginHeight(cardKey: GlobalKey): number {
  const height = getCardHeight(cardKey);
  return height > 0 ? height + CARD_MARGIN : 0;
}

/** Returns how far down the screen the map shows the node that it scrolls to: two thirds of its visible part. */
export function getFocusHeight(context: BuildContext | null, cardKey: GlobalKey): number {
  const covered = tabBarHeight(context) + UIUtil.getNotchTopPadding(context) + getCardAndMarginHeight(cardKey);
  return ((MediaInfo.read(context).size.height - covered) * 2) / 3;
}

/** Returns the scroll offset that brings the node into focus. */
export function getItemOffset(index: number, context: BuildContext | null, cardKey: GlobalKey): number {
  if (!currentInfo()?.nodes[index]) return 0;
  return Math.max(0, (index + 0.5) * getItemHeight(context) - getFocusHeight(context, cardKey));
}

/**
 * Like `getItemOffset`, but clamped to the scroll range, and half a row higher for a user on the path above the node.
 */
export function getIndexOffset(
  index: number,
  context: BuildContext | null,
  controller: ScrollController,
  cardKey: GlobalKey,
  isOnEdge: boolean,
): number {
  if (!controller.hasClients) return 0;
  const offset = Math.min(getItemOffset(index, context, cardKey), controller.maxExtent);
  return isOnEdge ? offset - getItemHeight(context) / 2 : offset;
}

/** Returns the index of the node at the top of the viewport; negative above the first one. */
function getMapDataIndex(offset: number, context: BuildContext | null): number {
  const height = getItemHeight(context);
  return Math.floor((offset - height / 2) / height);
}

export function getCurrentNodeIndex(): number {
  const info = currentInfo();
  return info?.currentIndex ?? (info?.nodes.length ?? 0) - 1;
}

/** Returns the milestone id of the course's last node. */
export function getLastMilestoneId(): bigint | undefined {
  return currentInfo()?.nodes[1]?.milestoneId;
}

/** Returns the milestones to request at this scroll offset. */
export function getNeedLoadIdList(offset: number, context: BuildContext | null): bigint[] {
  const id = currentInfo()?.nodes[getMapDataIndex(offset, context)]?.milestoneId;
  return LearnMapDataCenter.instance.needLoadIds(id === undefined ? [] : [id]);
}

/** Returns the map's lowest lesson and its index, if it is a preparation lesson. */
export function getFirstPrepareLessonNodeId(): [id: LessonMapNodeId, index: number] | undefined {
  const nodes = currentInfo()?.nodes ?? [];
  const index = nodes.findLastIndex((node) => node.isLesson);
  return nodes[index]?.milestoneId === PREPARE_MILESTONE_ID ? [nodes[index].getNodeId(), index] : undefined;
}

/** Whether the user's avatar is on screen, above the tab bar and optionally the card. */
export function isAvatarVisible(
  context: BuildContext | null,
  withCard: boolean,
  avatarKey: GlobalKey,
  cardKey: GlobalKey,
): boolean {
  return isInSight(context, avatarKey.box?.top, withCard ? getCardAndMarginHeight(cardKey) : 0);
}

/** Whether the strip is on screen, above the tab bar and the card. */
export function isStudyInfoVisible(
  context: BuildContext | null,
  stripKey: GlobalKey,
  speedInfo: LearnMapSpeedInfo | null,
): boolean {
  return speedInfo !== null && isInSight(context, stripKey.box?.top, speedInfo.cardHeight);
}

function isInSight(context: BuildContext | null, top: number | undefined, covered: number): boolean {
  if (!context || top === undefined || top < 0) return false;
  return top < MediaInfo.read(context).size.height - tabBarHeight(context) - covered;
}

/**
 * Returns the cubic Bézier points of a row's path, from the node below up to its own, with vertical tangents at both
 * ends. The lowest row has no path.
 */
export function getLinePoints(
  shift: number,
  index: number,
  count: number,
  rowHeight: number,
  step: number,
  centerX: number,
): Point[] {
  const below = count - index - 1;
  if (below === 0) return [];
  const nextX = centerX + (below % 2 === 0 ? 2 : -2) * step;
  return [
    { x: nextX, y: rowHeight - shift },
    { x: nextX, y: (rowHeight * 2) / 3 - shift },
    { x: centerX, y: rowHeight / 3 - shift },
    { x: centerX, y: -shift },
  ];
}

export function getThreeBezierPos(t: number, [p0, p1, p2, p3]: readonly Point[]): Point {
  const u = 1 - t;
  const at = (axis: 'x' | 'y') =>
    u ** 3 * p0![axis] + 3 * t * u ** 2 * p1![axis] + 3 * t ** 2 * u * p2![axis] + t ** 3 * p3![axis];
  return { x: at('x'), y: at('y') };
}
