/**
 * One row of the learning map: a node and the path down to the next one. It is drawn from the map before a lesson; while
 * the avatar walks on, the clock of the walk says how far the new state has come.
 *
 * Places are counted from 46 above the row's own box, so the node's middle is at y = 46 and the next one's a row lower.
 */
import { Palette } from '@/constants/palette';
import type { Point } from '@/toolkit';
import { LearnLessonAni } from '../avatar/learn_lesson_ani';
import { getMilestoneTextColor, getNodeColor } from '../background/map_look';
import type { LearnInfo, LearnNodeModel } from '../learn_info';
import { getLinePoints } from '../map_geometry';

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** The band in which a node sits; the box of the path is twice as wide. */
export const NODE_AREA_SIZE = 92;
export const NODE_Y = NODE_AREA_SIZE / 2;
export const AVATAR_SIZE = 56;
export const BADGE_SIZE = 20;

const CIRCLE: Size = { width: 56, height: 56 };
const MILESTONE: Size = { width: 300, height: 56 };
const WALKED = 0xccffffff;
const AHEAD = 0x33ffffff;

export class LearnRow {
  readonly node: LearnNodeModel;
  /** The node below; the last row has none. */
  readonly nextNode: LearnNodeModel | undefined;
  /** Where the user stood before the lesson, where they stand after it, and what the avatar has reached between them. */
  readonly beginNode: LearnNodeModel | undefined;
  readonly endNode: LearnNodeModel | undefined;
  readonly currentNode: LearnNodeModel | undefined;
  /** The user is on the path above the current node. */
  readonly isCurrentOnEdge: boolean;
  /** The path through the row, from the node below up to its own. */
  readonly linePoints: readonly Point[];

  constructor(
    readonly mapInfo: LearnInfo,
    readonly endMapInfo: LearnInfo,
    readonly index: number,
    readonly ani: LearnLessonAni | undefined,
    readonly screenWidth: number,
    readonly height: number,
  ) {
    this.node = mapInfo.nodes[index]!;
    this.nextNode = mapInfo.nodes[index + 1];
    this.beginNode = mapInfo.getCurrentNode();
    this.endNode = endMapInfo.getCurrentNode();
    this.currentNode = LearnLessonAni.getAniCurrentNode(ani, mapInfo);
    this.isCurrentOnEdge = (this.currentNode === this.beginNode ? mapInfo : endMapInfo).isOnEdge;
    this.linePoints = this.getLinePoints();
  }

  get isLast(): boolean {
    return this.nextNode === undefined;
  }

  get isEndOnEdge(): boolean {
    return this.endMapInfo.isOnEdge;
  }

  /** The row's own node after the lesson, and the one below it. */
  get endMapNode(): LearnNodeModel | undefined {
    return this.endMapInfo.nodes[this.index];
  }

  get endPrevNode(): LearnNodeModel | undefined {
    return this.endMapInfo.nodes[this.index + 1];
  }

  get size(): Size {
    return this.node.isMilestone ? MILESTONE : CIRCLE;
  }

  get nextSize(): Size | undefined {
    return this.nextNode && (this.nextNode.isMilestone ? MILESTONE : CIRCLE);
  }

  /** The nodes stand left and right of the middle in turns, the lowest one left. */
  get column(): number {
    const step = this._step;
    const isLeft = (this.mapInfo.nodes.length - 1 - this.index) % 2 === 0;
    return this.screenWidth / 2 + (isLeft ? -step : step);
  }

  isAt(node: LearnNodeModel | undefined): boolean {
    return this.node.isSameNode(node?.getNodeId());
  }

  isRightAbove(node: LearnNodeModel | undefined): boolean {
    return this.nextNode?.isSameNode(node?.getNodeId()) ?? false;
  }

  get isLocked(): boolean {
    return this.node.isLocked(this.currentNode, this.mapInfo);
  }

  isLearned(node = this.node): boolean {
    return node.isShowLearned(this.currentNode, this.mapInfo);
  }

  getLinePoints(shift = 0): Point[] {
    return getLinePoints(shift, this.index, this.mapInfo.nodes.length, this.height, this._step, NODE_AREA_SIZE);
  }

  getPathColor(): number {
    const { nextNode } = this;
    if (!nextNode) return WALKED;
    if (this.isCurrentOnEdge) return this.isLearned() ? WALKED : AHEAD;
    const isReached = this.isAt(this.currentNode) && this.isAt(this.endNode);
    return isReached || this.isLearned(nextNode) ? WALKED : AHEAD;
  }

  getNodeBackColor(): number {
    return this.isLocked ? Palette.background : getNodeColor(this.node.milestoneId);
  }

  getNodeTextColor(): number {
    if (this.isLocked) return Palette.textHint;
    return this.node.isMilestone ? getMilestoneTextColor(this.node.milestoneId) : Palette.white;
  }

  private get _step(): number {
    return Math.floor((24 * this.screenWidth) / 375);
  }
}
