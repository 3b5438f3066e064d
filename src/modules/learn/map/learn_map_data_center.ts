/**
 * Stores the learning map: the data received so far, the user's position now and before the last lesson, and the
 * milestones that still need loading.
 */
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import {
  HomeMapNode,
  type HomeMapNodeInfo,
  HomeMapNodeType,
  type HomeMilestoneMap,
  LessonMapNodeId,
  type MapCompanions,
  type StudyCompanion,
} from '@/protocol/common';
import { getNodeIdKey, LearnInfo, LearnNodeModel } from './map_nodes';

/** By milestone, then by node key. */
type NodeInfoMap = Map<bigint, ReadonlyMap<string | undefined, HomeMapNodeInfo>>;

/** The synthetic milestone at the top of the map, which represents the part of the course still to come. */
export const END_MILESTONE_ID = 24000n;
/** A move of more nodes than this jumps instead of walking. */
const LONGEST_WALK = 10;
const LOADED_AT_ONCE = 2;

export class LearnMapDataCenter {
  private static _instance?: LearnMapDataCenter;

  static get instance(): LearnMapDataCenter {
    if (!LearnMapDataCenter._instance) {
      const center = new LearnMapDataCenter();
      LearnMapDataCenter._instance = center;
      LoginService.onLoginStatus(center, () => center.cleanPrevInfo());
    }
    return LearnMapDataCenter._instance;
  }

  /** Resets the singleton, for tests. */
  static forget(): void {
    LearnMapDataCenter._instance = undefined;
  }

  /** The map before the last home response; the avatar's walk starts from it. */
  prevInfo?: LearnInfo;
  curInfo?: LearnInfo;
  nodeInfoMap: NodeInfoMap = new Map();
  prevNodeInfoMap?: NodeInfoMap;
  /** Milestones whose node states are missing, from the bottom of the map up. */
  needLoadIdList: readonly bigint[] = [];
  private _session = 0;

  private constructor() {}

  /** The current user's position, if the map has it. */
  get userPosition(): LessonMapNodeId | undefined {
    const { isLogin, session } = Account.instance;
    if (!isLogin || session !== this._session || !this.curInfo?.isLogin) return undefined;
    return this.curInfo.getCurrentNode()?.getNodeId();
  }

  /** @param isFromHomeReq true for a home response, false for a milestone response */
  buildLearnInfo(
    map: HomeMilestoneMap | undefined,
    companions: MapCompanions | undefined,
    isFromHomeReq: boolean,
  ): void {
    const { isLogin = false, session } = Account.instance;
    if (!isLogin || session !== this._session) this._reset(session);
    if (!map) return;

    if (isFromHomeReq) {
      this.prevInfo = this.curInfo;
      this.prevNodeInfoMap = new Map(this.nodeInfoMap);
    }
    const placeBefore = this.prevInfo?.getCurrentNode();
    this._keepNodeInfos(map);

    const info = new LearnInfo();
    info.isLogin = isLogin;
    info.isOnEdge = map.isOnEdge;
    info.companionMap = isFromHomeReq ? companions && byPlace(companions) : this.curInfo?.companionMap;
    info.setNodes(modelsOf(map.mapNodes));
    info.currentIndex = map.has('userPosition') ? indexOf(info, map.userPosition) : undefined;
    for (const model of info.nodes) setupNodeLearnInfo(this.nodeInfoMap, model);
    placeCompanions(info);
    this.curInfo = info;

    if (this.prevInfo) this._rebuildPrevInfo(this.prevInfo, info, map, placeBefore);
    this.needLoadIdList = this._findMissing(info, isFromHomeReq ? placeBefore?.milestoneId : undefined, map);
    if (info.companionMap?.size) {
      setupRanks(info);
      if (this.prevInfo) setupRanks(this.prevInfo);
    }
    this._dropUselessPrevInfo(info);
  }

  /** Returns up to two pending milestone ids: from `ids` if any of them is pending, otherwise the first ones. */
  needLoadIds(ids: readonly bigint[]): bigint[] {
    const wanted = ids.filter((id) => this.needLoadIdList.includes(id));
    return (wanted.length > 0 ? wanted : this.needLoadIdList).slice(0, LOADED_AT_ONCE);
  }

  /** Returns true if none of `ids` is still pending. */
  hasLoadIds(ids: readonly bigint[]): boolean {
    return ids.length > 0 && !ids.some((id) => this.needLoadIdList.includes(id));
  }

  cleanPrevInfo(): void {
    this.prevInfo = undefined;
    this.prevNodeInfoMap = undefined;
  }

  /** Clears everything, so that one user's data never shows on the next user's map. */
  private _reset(session: number): void {
    this._session = session;
    this.cleanPrevInfo();
    this.curInfo = new LearnInfo();
    this.nodeInfoMap = new Map();
    this.needLoadIdList = [];
  }

  /** Merges the node states; milestones missing from `map` keep theirs. */
  private _keepNodeInfos(map: HomeMilestoneMap): void {
    for (const [milestoneId, { nodeInfos }] of map.milestoneNodeInfos) {
      const known = nodeInfos.filter((info) => info.has('nodeId'));
      this.nodeInfoMap.set(milestoneId, new Map(known.map((info) => [getNodeIdKey(info.nodeId), info])));
    }
  }

  /** Rebuilds the previous model on the new node list, so that the two can be compared row by row. */
  private _rebuildPrevInfo(
    prevInfo: LearnInfo,
    info: LearnInfo,
    map: HomeMilestoneMap,
    placeBefore: LearnNodeModel | undefined,
  ): void {
    prevInfo.setNodes(modelsOf(map.mapNodes));
    prevInfo.currentIndex = indexOf(prevInfo, placeBefore?.getNodeId()) ?? 0;
    for (const [index, model] of prevInfo.nodes.entries()) {
      setupNodeLearnInfo(this.prevNodeInfoMap, model, info.nodes[index]!.reviewCount);
    }
    placeCompanions(prevInfo);
    const stayed = prevInfo.isOnEdge === info.isOnEdge && prevInfo.currentIndex === info.currentIndex;
    if (stayed) return;
    prevInfo.companionMap = info.companionMap;
    if (info.companionMap?.size) placeCompanions(prevInfo);
  }

  private _findMissing(info: LearnInfo, milestoneBefore: bigint | undefined, map: HomeMilestoneMap): bigint[] {
    const missing = new Set<bigint>();
    if (milestoneBefore !== undefined && !map.milestoneNodeInfos.has(milestoneBefore)) missing.add(milestoneBefore);
    const current = info.getCurrentNode()?.milestoneId;
    if (current === undefined) return [...missing];
    for (let index = info.nodes.length - 1; index >= 0; index--) {
      const id = info.nodes[index]!.milestoneId;
      if (id !== undefined && id <= current && !this.nodeInfoMap.has(id)) missing.add(id);
    }
    return [...missing];
  }

  private _dropUselessPrevInfo(info: LearnInfo): void {
    if (!info.isLogin || !this.prevInfo?.isLogin) this.cleanPrevInfo();
    const before = this.prevInfo?.currentIndex;
    if (before === undefined || info.currentIndex === undefined || before - info.currentIndex <= LONGEST_WALK) return;
    this.cleanPrevInfo();
    info.needScrollToCurrent = true;
  }
}

const endNode = HomeMapNode.from({
  nodeId: LessonMapNodeId.from({
    nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_MILESTONE,
    milestoneId: END_MILESTONE_ID,
  }),
  milestoneTitle: '后续课程即将上线',
});

/** The server lists the course from its start; the map shows its end at the top. */
function modelsOf(mapNodes: readonly HomeMapNode[]): LearnNodeModel[] {
  if (mapNodes.length === 0) return [];
  let milestoneId: bigint | undefined;
  let unitId: bigint | undefined;
  const models = [...mapNodes, endNode].map((node) => {
    switch (node.nodeId.nodeType) {
      case HomeMapNodeType.HOME_MAP_NODE_TYPE_MILESTONE:
        milestoneId = node.nodeId.milestoneId;
        return new LearnNodeModel(node);
      case HomeMapNodeType.HOME_MAP_NODE_TYPE_UNIT:
        unitId = node.nodeId.unitId;
        return new LearnNodeModel(node, milestoneId);
      default:
        return new LearnNodeModel(node, milestoneId, unitId);
    }
  });
  return models.reverse();
}

/** Returns the index of the topmost match. */
function indexOf(info: LearnInfo, id: LessonMapNodeId | undefined): number | undefined {
  const key = getNodeIdKey(id);
  const index = key === undefined ? -1 : info.nodes.findIndex((node) => node.key === key);
  return index < 0 ? undefined : index;
}

function byPlace({ companionPoss }: MapCompanions): Map<string, readonly StudyCompanion[]> {
  return new Map(companionPoss.map(({ mapPos, companion }) => [getNodeIdKey(mapPos)!, companion]));
}

function placeCompanions({ nodes, companionMap }: LearnInfo): void {
  for (const node of nodes) node.companions = node.key === undefined ? undefined : companionMap?.get(node.key);
}

function setupNodeLearnInfo(infoMap: NodeInfoMap | undefined, model: LearnNodeModel, reviewCount?: number): void {
  if (!infoMap) return;
  if (model.milestoneId !== undefined) {
    const infos = infoMap.get(model.milestoneId);
    if (!infos) return;
    model.setupLearnInfo(infos.get(model.key));
  }
  if (reviewCount !== undefined) model.reviewCount = reviewCount;
}

/** Assigns ranks from the top of the map down. */
function setupRanks({ nodes, currentIndex, isOnEdge }: LearnInfo): void {
  if (currentIndex === undefined) return;
  let ahead = 0;
  for (const [index, node] of nodes.entries()) {
    const isCurrent = index === currentIndex;
    const companions = node.companions?.length ?? 0;
    if (isCurrent || companions > 0) node.rank = ahead;
    if (isCurrent) ahead++;
    if (isCurrent && isOnEdge && companions > 0) {
      node.rankOffset = 1;
      ahead++;
    }
    ahead += companions;
  }
}
