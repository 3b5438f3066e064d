// Generated from proto/home_map.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { CouponPrototype } from './common';
import { HomeMapNodeStatus, HomeMapNodeType } from './home_enums';
import { StudyCompanion } from './pop_up';

/** The map or what changed in it: equal `homeMapHash` mean an equal list of nodes, which is then left out. */
export class HomeMilestoneMap extends Message {
  /**
   * `declare` gives the type and emits no code, so the value has to be put on the class from
   * outside this body.
   */
  declare static readonly empty: HomeMilestoneMap;
  /**
   * Lists and maps get an initializer so that a new message owns its own container. One array
   * shared by way of the prototype would let a push on one message show up in another.
   */
  mapNodes: HomeMapNode[] = [];
  /**
   * Without `declare`, standard class-field semantics would create an own property set to
   * undefined on a new instance, hiding any default held by the prototype.
   */
  declare userPosition: LessonMapNodeId;
  /** The learner is between `userPosition` and the next node. */
  declare isOnEdge: boolean;
  /** By milestone; a milestone that is left out keeps what it had. */
  milestoneNodeInfos: Map<bigint, HomeMilestoneNodeInfo> = new Map();
  /**
   * Goes back to the server in `ReqOfGetHomeMilestoneMap.homeMapHash`. When the reply's hash
   * equals the one at hand, an empty `mapNodes` means "unchanged", so the old list has to be kept
   * and not overwritten with the empty one.
   */
  declare homeMapHash: string;
}

export class HomeMapNode extends Message {
  declare static readonly empty: HomeMapNode;
  /**
   * Ties the node to its HomeMapNodeInfo, which has a `nodeId` of the same type. Two decoded ids
   * are separate objects, so `===` on them fails even for the same node; compare `nodeType` and
   * the id that it selects.
   */
  declare nodeId: LessonMapNodeId;
  declare title: string;
  declare coupon: CouponPrototype;
  declare levelTitle: string;
  declare milestoneTitle: string;
}

/** `nodeType` tells which id names the node. */
export class LessonMapNodeId extends Message {
  declare static readonly empty: LessonMapNodeId;
  /**
   * Read this before the ids. With HOME_MAP_NODE_TYPE_UNIT (2) and `unitId` 7n, the node is unit
   * 7, whatever the other two fields hold.
   */
  declare nodeType: HomeMapNodeType;
  /** The number in `LessonID.id`. */
  declare lessonId: bigint;
  /**
   * An int64 can exceed 2^53, beyond which a number loses exactness, hence bigint. Mind the
   * literals: `7n === 7` is false, and a Map keyed by 7n finds nothing for 7.
   */
  declare unitId: bigint;
  declare milestoneId: bigint;
}

export class HomeMilestoneNodeInfo extends Message {
  declare static readonly empty: HomeMilestoneNodeInfo;
  declare milestoneId: bigint;
  nodeInfos: HomeMapNodeInfo[] = [];
}

export class HomeMapNodeInfo extends Message {
  declare static readonly empty: HomeMapNodeInfo;
  declare nodeId: LessonMapNodeId;
  /** Unset means locked. */
  declare nodeStatus: HomeMapNodeStatus;
  /**
   * The table gives `lesson`, `unit` and `milestone` three separate field numbers with nothing
   * that makes them exclude one another. Choose by `nodeId.nodeType` instead of by which one
   * happens to be set.
   */
  declare lesson: LessonMapNode;
  declare unit: UnitMapNode;
  declare milestone: MilestoneMapNode;
}

export class LessonMapNode extends Message {
  declare static readonly empty: LessonMapNode;
  /**
   * Text here, but a bigint in LessonMapNodeId, so the two are never strictly equal without a
   * conversion.
   */
  declare lessonId: string;
  declare reviewLessonCount: number;
  declare unitId: bigint;
  declare milestoneId: bigint;
}

export class UnitMapNode extends Message {
  declare static readonly empty: UnitMapNode;
  declare unitId: bigint;
  declare title: string;
  declare reviewLessonCount: number;
}

export class MilestoneMapNode extends Message {
  declare static readonly empty: MilestoneMapNode;
  declare milestoneId: bigint;
  declare existTest: boolean;
  declare existTestReview: boolean;
  declare reviewLessonCount: number;
}

export class MapCompanions extends Message {
  declare static readonly empty: MapCompanions;
  companionPoss: MapCompanionsPos[] = [];
  /** Where they stood before. */
  preCompanionPoss: MapCompanionsPos[] = [];
}

export class MapCompanionsPos extends Message {
  declare static readonly empty: MapCompanionsPos;
  declare mapPos: LessonMapNodeId;
  companion: StudyCompanion[] = [];
}

export class ReqOfGetHomeMilestoneMap extends Message {
  declare static readonly empty: ReqOfGetHomeMilestoneMap;
  milestoneIds: bigint[] = [];
  /** That of the map at hand; "" for none. */
  declare homeMapHash: string;
}

export class RespOfGetHomeMilestoneMap extends Message {
  declare static readonly empty: RespOfGetHomeMilestoneMap;
  declare errNo: number;
  declare errTips: string;
  declare homeMilestoneMap: HomeMilestoneMap;
}

export class ReqOfStudyCompanionSwitch extends Message {
  declare static readonly empty: ReqOfStudyCompanionSwitch;
  declare open: boolean;
}

export class RespOfStudyCompanionSwitch extends Message {
  declare static readonly empty: RespOfStudyCompanionSwitch;
  declare errNo: number;
  declare errTips: string;
}

// The calls stand below the classes because the tables use the classes as values: naming
// HomeMapNode before its declaration has run would throw a ReferenceError. A row holds field
// number, property name and type. The number identifies the field in the encoded bytes, so
// changing it breaks the exchange with a peer that still uses the old one, and the row's position
// has no such meaning.
defineMessage(HomeMilestoneMap, 'HomeMilestoneMap', [
  [3, 'mapNodes', [HomeMapNode]],
  [4, 'userPosition', LessonMapNodeId],
  [5, 'isOnEdge', 'bool'],
  [6, 'milestoneNodeInfos', ['int64', HomeMilestoneNodeInfo]],
  [7, 'homeMapHash', 'string'],
]);
defineMessage(HomeMapNode, 'HomeMapNode', [
  [1, 'nodeId', LessonMapNodeId],
  [2, 'title', 'string'],
  [3, 'coupon', CouponPrototype],
  [4, 'levelTitle', 'string'],
  [5, 'milestoneTitle', 'string'],
]);
// An enum field passes the enum object itself as its type, where a scalar field passes a name such
// as 'int64'.
defineMessage(LessonMapNodeId, 'LessonMapNodeId', [
  [1, 'nodeType', HomeMapNodeType],
  [2, 'lessonId', 'int64'],
  [3, 'unitId', 'int64'],
  [4, 'milestoneId', 'int64'],
]);
defineMessage(HomeMilestoneNodeInfo, 'HomeMilestoneNodeInfo', [
  [1, 'milestoneId', 'int64'],
  [2, 'nodeInfos', [HomeMapNodeInfo]],
]);
defineMessage(HomeMapNodeInfo, 'HomeMapNodeInfo', [
  [1, 'nodeId', LessonMapNodeId],
  [2, 'nodeStatus', HomeMapNodeStatus],
  [3, 'lesson', LessonMapNode],
  [4, 'unit', UnitMapNode],
  [5, 'milestone', MilestoneMapNode],
]);
defineMessage(LessonMapNode, 'LessonMapNode', [
  [1, 'lessonId', 'string'],
  [2, 'reviewLessonCount', 'int32'],
  [3, 'unitId', 'int64'],
  [4, 'milestoneId', 'int64'],
]);
defineMessage(UnitMapNode, 'UnitMapNode', [
  [1, 'unitId', 'int64'],
  [2, 'title', 'string'],
  [3, 'reviewLessonCount', 'int32'],
]);
// The numbers go from 1 to 4. Closing that gap would make existing data decode into the wrong
// fields.
defineMessage(MilestoneMapNode, 'MilestoneMapNode', [
  [1, 'milestoneId', 'int64'],
  [4, 'existTest', 'bool'],
  [5, 'existTestReview', 'bool'],
  [6, 'reviewLessonCount', 'int32'],
]);
defineMessage(MapCompanions, 'MapCompanions', [
  [1, 'companionPoss', [MapCompanionsPos]],
  [2, 'preCompanionPoss', [MapCompanionsPos]],
]);
defineMessage(MapCompanionsPos, 'MapCompanionsPos', [
  [1, 'mapPos', LessonMapNodeId],
  [2, 'companion', [StudyCompanion]],
]);
// One element in the brackets means a list of that type; two, as in `milestoneNodeInfos`, mean a
// map from key type to value type.
defineMessage(ReqOfGetHomeMilestoneMap, 'ReqOfGetHomeMilestoneMap', [
  [1, 'milestoneIds', ['int64']],
  [2, 'homeMapHash', 'string'],
]);
defineMessage(RespOfGetHomeMilestoneMap, 'RespOfGetHomeMilestoneMap', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'homeMilestoneMap', HomeMilestoneMap],
]);
defineMessage(ReqOfStudyCompanionSwitch, 'ReqOfStudyCompanionSwitch', [
  [1, 'open', 'bool'],
]);
defineMessage(RespOfStudyCompanionSwitch, 'RespOfStudyCompanionSwitch', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
