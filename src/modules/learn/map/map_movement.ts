/** Scrolls the learning map to a node, and turns a tap on a node into a selection or an opened lesson. */
import { smoothCurve } from '@/constants/movements';
import type { LessonMapNodeId } from '@/protocol/common';
import type { BuildContext, GlobalKey, ScrollController } from '@/toolkit';
import { clamp } from '@/toolkit';
import { currentPosNode, LessonTapInfo, learnEnterLessonDetail, learnNodeTapNotifier } from '../learn_notifier';
import { LearnMapDataCenter } from './learn_map_data_center';
import { getCurrentNodeIndex, getItemHeight, getItemOffset } from './map_geometry';

/** Returns the scroll duration in milliseconds, 0 for a jump. */
export function scrollToIndex(
  index: number,
  animate: boolean,
  context: BuildContext | null,
  controller: ScrollController,
  cardKey: GlobalKey,
  isOnEdge: boolean,
): number {
  if (!controller.hasClients) return 0;
  const target = getItemOffset(index, context, cardKey) - (isOnEdge ? getItemHeight(context) / 2 : 0);
  if (!animate || controller.safeOffset === undefined) {
    controller.jumpTo(target);
    return 0;
  }
  const way = Math.abs(controller.safeOffset - target);
  const duration = clamp(Math.floor(way * 0.3), 10, 3000);
  void controller.animateTo(target, { duration, curve: smoothCurve });
  return duration;
}

export function scrollToCurrent(
  context: BuildContext | null,
  controller: ScrollController,
  cardKey: GlobalKey,
): number {
  const isOnEdge = LearnMapDataCenter.instance.curInfo?.isOnEdge ?? false;
  return scrollToIndex(getCurrentNodeIndex(), true, context, controller, cardKey, isOnEdge);
}

/**
 * The first tap on a node selects it and the second opens its lesson. The user's node is selected initially; the
 * back-to-position button only selects.
 */
export function setupTapMapNode(
  isTapCurrent: boolean,
  tapNodeId?: LessonMapNodeId,
  { isFromIndicator = false } = {},
): void {
  const tapped = isTapCurrent || !tapNodeId ? currentPosNode : tapNodeId;
  const selected = learnNodeTapNotifier.value?.tapNodeId ?? currentPosNode;
  if (!isFromIndicator && selected.equals(tapped)) learnEnterLessonDetail.value++;
  learnNodeTapNotifier.value = new LessonTapInfo(tapped, true);
}
