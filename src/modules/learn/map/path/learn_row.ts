/**
 * One row of the learning map: a node and the path down to the next one. It renders from the pre-lesson model; during a
 * walk, the walk's timeline determines how much of the new state shows.
 * Coordinates start 46 px above the row's box, so the node's centre is at y = 46 and the next one's is a row lower.
 */
import { Palette } from '@/constants/palette';
import type { Point } from '@/toolkit';
import { LearnLessonAni } from '../avatar/learn_lesson_ani';
import { getMilestoneTextColor, getNodeColor } from '../background/map_look';
import { getLinePoints } from '../map_geometry';
import type { LearnInfo, LearnNodeModel } from '../map_nodes';

export interface Size {
  readonly width: number;
  readonly height: number;
}

/** Size of the node's area; the path's box is twice as wide. */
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
  /** The node below; undefined for the last row. */
  readonly nextNode: LearnNodeModel | undefined;
  /** The user's node before the lesson, after it, and the one that the walking avatar has reached. */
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

  /** Nodes alternate left and right of centre; the lowest is on the left. */
  get column(): number {
    const step = this._step;
    const isLeft = (this.mapInfo.nodes.length - 1 - this.index) % 2 === 0;
    return this.screenWidth / 2 + (isLeft ? -step : step);
  }

  /** A walk changes the rows from the old node up to the path above the new one. */
  get isOnWalk(): boolean {
    const { index, mapInfo, endMapInfo } = this;
    return index <= (mapInfo.currentIndex ?? 0) && index >= (endMapInfo.currentIndex ?? 0) - 1;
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
