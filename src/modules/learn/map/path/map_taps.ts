/** Tap handlers for the learning map's nodes and the user's avatar. */
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { LearnMapTapInfo, learnMapEvents, learnMapTapNotifier } from '../../learn_notification';
import { END_MILESTONE_ID } from '../learn_map_data_center';
import { setupTapMapNode } from '../map_movement';
import type { LearnRow } from './learn_row';

/** The last milestone that has no test. */
const LAST_WITHOUT_TEST = 21010n;

export function tapNode(row: LearnRow): void {
  if (!row.node.isMilestone) showTap(new LearnMapTapInfo(row.index, false, row.isLocked, false));
  const isUsersPlace = row.index === row.mapInfo.currentIndex && !row.mapInfo.isOnEdge;
  if (isUsersPlace) setupTapMapNode(true);
  else if (row.node.isMilestone) selectMilestone(row);
  else if (row.node.isUnit) ToastUtil.showShortToast('请点击其它课程节点');
  else setupTapMapNode(false, row.node.getNodeId());
}

export function tapAvatar(row: LearnRow, isOnEdge: boolean): void {
  showTap(new LearnMapTapInfo(row.index, isOnEdge, row.isLocked, true));
  setupTapMapNode(true);
}

/** Publishes the tap after the selection's listeners have run. */
function showTap(info: LearnMapTapInfo): void {
  queueMicrotask(() => {
    learnMapEvents.mapTapNodeInfo = info;
    learnMapTapNotifier.value = info;
  });
}

function selectMilestone(row: LearnRow): void {
  const id = row.node.getNodeId().milestoneId;
  if (id === END_MILESTONE_ID) return;
  if (id <= LAST_WITHOUT_TEST) ToastUtil.showShortToast('该等级不需要测试哦');
  else if (row.isLocked) ToastUtil.showShortToast('先学完本级别所有课程才能测试哦');
  else if (row.isLearned()) ToastUtil.showShortToast('您已通过该测试');
  else setupTapMapNode(false, row.node.getNodeId());
}
