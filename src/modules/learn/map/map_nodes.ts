/**
 * The learning map's view model: its nodes from top to bottom, the user's and companions' positions, and lock states.
 */
import {
  type HomeMapNode,
  type HomeMapNodeInfo,
  HomeMapNodeStatus,
  HomeMapNodeType,
  type LessonMapNodeId,
  type StudyCompanion,
} from '@/protocol/common';

const { HOME_MAP_NODE_STATUS_COMPLETED: COMPLETED, HOME_MAP_NODE_STATUS_LOCKED: LOCKED } = HomeMapNodeStatus;
const {
  HOME_MAP_NODE_TYPE_LESSON: LESSON,
  HOME_MAP_NODE_TYPE_UNIT: UNIT,
  HOME_MAP_NODE_TYPE_MILESTONE: MILESTONE,
  HOME_MAP_NODE_TYPE_STUDY_REPORT: STUDY_REPORT,
  HOME_MAP_NODE_TYPE_STUDY_PLAN: STUDY_PLAN,
  HOME_MAP_NODE_TYPE_END: END,
} = HomeMapNodeType;

/** Returns a node's unique key, used to look up its state and companions. */
export function getNodeIdKey(id: LessonMapNodeId | undefined): string | undefined {
  if (!id) return undefined;
  switch (id.nodeType) {
    case LESSON:
      return `${LESSON}-${id.lessonId}`;
    case UNIT:
      return `${UNIT}-${id.unitId}`;
    case MILESTONE:
      return `${MILESTONE}-${id.milestoneId}`;
    default:
      return String(id.nodeType);
  }
}

export class LearnNodeModel {
  nodeInfo?: HomeMapNodeInfo;
  nodeStatus = LOCKED;
  /** The companions at this node. */
  companions?: readonly StudyCompanion[];
  /** Number of people further up the map. */
  rank?: number;
  /** 1 if the user is already on the path above while companions are still at the node, otherwise 0. */
  rankOffset = 0;
  /** Overrides the count in `nodeInfo`. */
  private _reviewCount?: number;
  readonly nodeType: HomeMapNodeType;
  readonly key: string | undefined;

  constructor(
    readonly node: HomeMapNode,
    /** Ids of the milestone and unit that contain the node. */
    readonly parentMilestoneId?: bigint,
    readonly parentUnitId?: bigint,
  ) {
    this.nodeType = node.nodeId.nodeType;
    this.key = node.has('nodeId') ? getNodeIdKey(node.nodeId) : undefined;
  }

  get isLesson(): boolean {
    return this.nodeType === LESSON;
  }

  get isUnit(): boolean {
    return this.nodeType === UNIT;
  }

  get isMilestone(): boolean {
    return this.nodeType === MILESTONE;
  }

  get milestoneId(): bigint | undefined {
    if (!this.node.has('nodeId')) return undefined;
    return this.node.nodeId.has('milestoneId') ? this.node.nodeId.milestoneId : this.parentMilestoneId;
  }

  get unitId(): bigint | undefined {
    if (!this.node.has('nodeId')) return undefined;
    return this.node.nodeId.has('unitId') ? this.node.nodeId.unitId : this.parentUnitId;
  }

  get title(): string {
    return this.node.title;
  }

  get levelTitle(): string {
    return this.node.levelTitle;
  }

  get milestoneTitle(): string {
    return this.node.milestoneTitle;
  }

  /** Number of lessons pending review; always 0 for units. */
  get reviewCount(): number {
    if (this._reviewCount !== undefined) return this._reviewCount;
    if (this.isLesson) return this.nodeInfo?.lesson.reviewLessonCount ?? 0;
    return this.isMilestone ? (this.nodeInfo?.milestone.reviewLessonCount ?? 0) : 0;
  }

  set reviewCount(count: number) {
    this._reviewCount = count;
  }

  getNodeId(): LessonMapNodeId {
    return this.node.nodeId;
  }

  setupLearnInfo(info: HomeMapNodeInfo | undefined): void {
    this.nodeInfo = info;
    this.nodeStatus = info?.has('nodeStatus') ? info.nodeStatus : LOCKED;
  }

  isSameNode(id: LessonMapNodeId | undefined): boolean {
    return id !== undefined && this.key !== undefined && this.key === getNodeIdKey(id);
  }

  /** Nodes below the user count as unlocked and learned, whatever state the server last sent. */
  isLocked(currentNode: LearnNodeModel | undefined, info: LearnInfo): boolean {
    if ([STUDY_PLAN, STUDY_REPORT, END].includes(this.nodeType)) return false;
    return !this._isLower(currentNode, info) && this.nodeStatus === LOCKED;
  }

  isShowLearned(currentNode: LearnNodeModel | undefined, info: LearnInfo): boolean {
    return this.nodeStatus === COMPLETED || this._isLower(currentNode, info);
  }

  private _isLower(currentNode: LearnNodeModel | undefined, { nodeIndexMap }: LearnInfo): boolean {
    const current = currentNode && nodeIndexMap.get(currentNode);
    const own = nodeIndexMap.get(this);
    return current !== undefined && own !== undefined && own > current;
  }
}

export class LearnInfo {
  /** True if the user is on the path between the current node and the next. */
  isOnEdge = false;
  currentIndex?: number;
  /** Ordered from top to bottom. */
  nodes: readonly LearnNodeModel[] = [];
  nodeIndexMap: ReadonlyMap<LearnNodeModel, number> = new Map();
  /** Index of each milestone's own node. */
  milestoneIndexMap: ReadonlyMap<bigint, number> = new Map();
  /** By node key. */
  companionMap?: ReadonlyMap<string, readonly StudyCompanion[]>;
  /** True if the user moved so far that the map must scroll there. */
  needScrollToCurrent = false;
  isLogin = false;

  getCurrentNode(): LearnNodeModel | undefined {
    return this.currentIndex === undefined ? undefined : this.nodes[this.currentIndex];
  }

  getReviewCount(): number {
    return this.getCurrentNode()?.reviewCount ?? 0;
  }

  setNodes(nodes: readonly LearnNodeModel[]): void {
    this.nodes = nodes;
    this.nodeIndexMap = new Map(nodes.map((node, index) => [node, index]));
    const milestones = nodes.filter((node) => node.isMilestone).reverse();
    this.milestoneIndexMap = new Map(
      milestones.map((node) => [node.getNodeId().milestoneId, this.nodeIndexMap.get(node)!]),
    );
  }
}
