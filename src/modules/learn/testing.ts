/** Course fixtures for tests, benchmarks and the map's gallery page. */
import {
  HomeMapNode,
  HomeMapNodeInfo,
  HomeMapNodeStatus,
  HomeMapNodeType,
  HomeMilestoneMap,
  HomeMilestoneNodeInfo,
  LessonMapNode,
  LessonMapNodeId,
  MapCompanions,
  MapCompanionsPos,
  MilestoneMapNode,
  StudyCompanion,
} from '@/protocol/common';

const { HOME_MAP_NODE_TYPE_LESSON, HOME_MAP_NODE_TYPE_MILESTONE, HOME_MAP_NODE_TYPE_UNIT } = HomeMapNodeType;

const levels: [id: bigint, level: string, stage: string][] = [
  [20000n, 'A1', '预备'],
  [21010n, 'A1', '初'],
  [21020n, 'A1', '中'],
  [21030n, 'A1', '高'],
  [22010n, 'A2', '初'],
  [22020n, 'A2', '中'],
  [22030n, 'A2', '高'],
  [23010n, 'B1', '初'],
  [23020n, 'B1', '中'],
  [23030n, 'B1', '高'],
];

/**
 * Returns the nodes in server order: each milestone followed by its lessons, grouped into units if `unitLength` is
 * given.
 */
export function courseNodes(lessonsOfMilestones: readonly number[], unitLength?: number): HomeMapNode[] {
  return lessonsOfMilestones.flatMap((lessons, m) => {
    const [milestoneId, levelTitle, milestoneTitle] = levels[m]!;
    const nodeId = LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_MILESTONE, milestoneId });
    const nodes = [HomeMapNode.from({ nodeId, levelTitle, milestoneTitle })];
    for (let i = 0; i < lessons; i++) {
      const unit = unitLength ? Math.floor(i / unitLength) + 1 : 0;
      if (unitLength && i % unitLength === 0) nodes.push(unitNode(milestoneId * 100n + BigInt(unit), `U${unit}`));
      const title = unitLength ? `${unit}-${(i % unitLength) + 1}` : String(i + 1);
      nodes.push(lessonNode(milestoneId * 1000n + BigInt(i + 1), title));
    }
    return nodes;
  });
}

const lessonNode = (lessonId: bigint, title: string) =>
  HomeMapNode.from({ title, nodeId: LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_LESSON, lessonId }) });

const unitNode = (unitId: bigint, title: string) =>
  HomeMapNode.from({ title, nodeId: LessonMapNodeId.from({ nodeType: HOME_MAP_NODE_TYPE_UNIT, unitId }) });

export interface CoursePlace {
  /** Index of the user's node. */
  at: number;
  isOnEdge?: boolean;
  /** Pending review counts by node index. */
  reviews?: Record<number, number>;
  /** Sends the states of these milestones only. */
  statesOf?: readonly bigint[];
}

/** Returns the map of a user who has completed everything below their position. */
export function courseMap(mapNodes: readonly HomeMapNode[], place: CoursePlace): HomeMilestoneMap {
  const { at, isOnEdge = false, reviews = {}, statesOf } = place;
  const milestoneNodeInfos = new Map<bigint, HomeMilestoneNodeInfo>();
  let milestoneId = 0n;
  for (const [i, { nodeId }] of mapNodes.entries()) {
    if (nodeId.nodeType === HOME_MAP_NODE_TYPE_MILESTONE) {
      milestoneId = nodeId.milestoneId;
      milestoneNodeInfos.set(milestoneId, HomeMilestoneNodeInfo.from({ milestoneId }));
    }
    const info = HomeMapNodeInfo.from({ nodeId, nodeStatus: statusAt(i - at, isOnEdge) });
    const waiting = { reviewLessonCount: reviews[i] ?? 0 };
    if (nodeId.nodeType === HOME_MAP_NODE_TYPE_MILESTONE) info.milestone = MilestoneMapNode.from(waiting);
    else info.lesson = LessonMapNode.from(waiting);
    milestoneNodeInfos.get(milestoneId)!.nodeInfos.push(info);
  }
  for (const id of milestoneNodeInfos.keys()) if (statesOf && !statesOf.includes(id)) milestoneNodeInfos.delete(id);
  return HomeMilestoneMap.from({
    mapNodes: [...mapNodes],
    userPosition: mapNodes[at]?.nodeId,
    isOnEdge,
    milestoneNodeInfos,
    homeMapHash: String(mapNodes.length),
  });
}

function statusAt(ahead: number, isOnEdge: boolean): HomeMapNodeStatus {
  if (ahead < 0 || (ahead === 0 && isOnEdge)) return HomeMapNodeStatus.HOME_MAP_NODE_STATUS_COMPLETED;
  if (ahead === 0) return HomeMapNodeStatus.HOME_MAP_NODE_STATUS_UNLOCKED;
  return HomeMapNodeStatus.HOME_MAP_NODE_STATUS_LOCKED;
}

/** Builds companions from avatar URLs by node index. */
export function companionsAt(
  mapNodes: readonly HomeMapNode[],
  avatars: Record<number, readonly string[]>,
): MapCompanions {
  const companionPoss = Object.entries(avatars).map(([at, urls]) =>
    MapCompanionsPos.from({
      mapPos: mapNodes[Number(at)]!.nodeId,
      companion: urls.map((avatarUrl, i) => StudyCompanion.from({ userId: BigInt(at) * 100n + BigInt(i), avatarUrl })),
    }),
  );
  return MapCompanions.from({ companionPoss });
}
