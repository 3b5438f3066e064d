/** Builds the home page's map messages from the course and a user's progress. */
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
  UnitMapNode,
} from '@/protocol/common';
import type { Course, Lesson, Milestone, Unit } from './course';
import type { Progress, Stop } from './progress';

const {
  HOME_MAP_NODE_TYPE_LESSON: LESSON,
  HOME_MAP_NODE_TYPE_UNIT: UNIT,
  HOME_MAP_NODE_TYPE_MILESTONE: MILESTONE,
} = HomeMapNodeType;
const {
  HOME_MAP_NODE_STATUS_COMPLETED: COMPLETED,
  HOME_MAP_NODE_STATUS_UNLOCKED: UNLOCKED,
  HOME_MAP_NODE_STATUS_LOCKED: LOCKED,
} = HomeMapNodeStatus;

const lessonNodeId = ({ id }: Lesson) => LessonMapNodeId.from({ nodeType: LESSON, lessonId: id });
const unitNodeId = ({ id }: Unit) => LessonMapNodeId.from({ nodeType: UNIT, unitId: id });
const milestoneNodeId = ({ id }: Milestone) => LessonMapNodeId.from({ nodeType: MILESTONE, milestoneId: id });

/**
 * A test has no lesson of its own, so a user at a test stands on the milestone's node.
 */
export function nodeIdOf({ lesson, milestone }: Stop): LessonMapNodeId {
  return lesson ? lessonNodeId(lesson) : milestoneNodeId(milestone);
}

/**
 * Built once per course and shared by all users on it, so nobody may change these messages for a
 * single user. User-specific states go into milestoneInfo instead.
 */
const nodes = new Map<Course, HomeMapNode[]>();

/** Returns the nodes in course order: a milestone before its units, a unit before its lessons. */
function nodesOf(course: Course): HomeMapNode[] {
  let known = nodes.get(course);
  if (!known) {
    known = course.milestones.flatMap((milestone) => [
      milestoneNode(milestone),
      ...milestone.lessons.flatMap(lessonNodes),
    ]);
    nodes.set(course, known);
  }
  return known;
}

function milestoneNode(milestone: Milestone): HomeMapNode {
  const { level, stage } = milestone;
  return HomeMapNode.from({ nodeId: milestoneNodeId(milestone), levelTitle: level, milestoneTitle: stage });
}

/** Returns the lesson's node, preceded by the unit's node if it is the unit's first lesson. */
function lessonNodes(lesson: Lesson): HomeMapNode[] {
  // The third lesson of unit 2 is titled "2-3"; a preparation lesson shows just its index.
  const { unit, index } = lesson;
  const node = HomeMapNode.from({ nodeId: lessonNodeId(lesson), title: unit ? `${unit.index}-${index}` : `${index}` });
  if (!unit || index > 1) return [node];
  return [HomeMapNode.from({ nodeId: unitNodeId(unit), title: `U${unit.index}` }), node];
}

/** Returns the user's position and these milestones' node states. Omits the node list if the client's hash matches. */
export function mapOf(state: Progress, milestoneIds: readonly bigint[], knownHash: string): HomeMilestoneMap {
  const mapNodes = nodesOf(state.course);
  // The node count tells the two variants apart: the sample course has 4 + 9 * 16 = 148 nodes, the
  // long one 1000. A client that switches between them therefore gets the full list again.
  const homeMapHash = `course-${mapNodes.length}`;
  // Ids that the course lacks are ignored, and repeated ids make one entry.
  const infos = state.course.milestones
    .filter(({ id }) => milestoneIds.includes(id))
    .map((milestone) => [milestone.id, milestoneInfo(state, milestone)] as const);
  return HomeMilestoneMap.from({
    mapNodes: knownHash === homeMapHash ? [] : mapNodes,
    userPosition: nodeIdOf(state.stops[state.at]!),
    isOnEdge: state.isOnEdge,
    milestoneNodeInfos: new Map(infos),
    homeMapHash,
  });
}

function milestoneInfo(state: Progress, milestone: Milestone): HomeMilestoneNodeInfo {
  const { stops, at, isOnEdge, reviews } = state;
  // The milestone's test if it has one, otherwise its first lesson.
  const first = stops.findIndex((stop) => stop.milestone === milestone);
  // With the user at stop 21, stop 20 is completed and 22 is locked. Stop 21 is unlocked, or
  // completed once only its reviews are pending.
  const statusOf = (place: number) => {
    if (place === at) return isOnEdge ? COMPLETED : UNLOCKED;
    return place < at ? COMPLETED : LOCKED;
  };
  // The milestone has no progress of its own and takes the state of its first stop. A test exists
  // exactly when that stop has no lesson, which is not so for the first two milestones.
  const own = HomeMapNodeInfo.from({
    nodeId: milestoneNodeId(milestone),
    nodeStatus: statusOf(first),
    milestone: MilestoneMapNode.from({ milestoneId: milestone.id, existTest: !stops[first]!.lesson }),
  });
  // Runs over all stops, not just the milestone's lessons, because statusOf needs the place in the
  // whole course. The test drops out here, as `own` already stands for it.
  const lessons = stops.flatMap(({ lesson }, place) => {
    if (lesson?.milestone !== milestone) return [];
    const node = LessonMapNode.from({
      lessonId: String(lesson.id),
      reviewLessonCount: reviews.get(lesson) ?? 0,
      unitId: lesson.unit?.id ?? 0n,
      milestoneId: milestone.id,
    });
    const info = HomeMapNodeInfo.from({ nodeId: lessonNodeId(lesson), nodeStatus: statusOf(place), lesson: node });
    // The unit's node precedes its first lesson, as in nodesOf, and shares that lesson's state.
    // With the user at the second lesson of a unit, the unit is thus already completed.
    return lesson.unit && lesson.index === 1 ? [unitInfo(lesson.unit, info.nodeStatus), info] : [info];
  });
  return HomeMilestoneNodeInfo.from({ milestoneId: milestone.id, nodeInfos: [own, ...lessons] });
}

function unitInfo(unit: Unit, nodeStatus: HomeMapNodeStatus): HomeMapNodeInfo {
  const node = UnitMapNode.from({ unitId: unit.id, title: unit.theme });
  return HomeMapNodeInfo.from({ nodeId: unitNodeId(unit), nodeStatus, unit: node });
}

/**
 * Companions are tied to stops chosen when the course began, so they stay put while the user moves
 * on. Guests have none.
 */
export function companionsOf({ companions }: Progress): MapCompanions {
  const companionPoss = [...companions].map(([stop, companion]) => {
    return MapCompanionsPos.from({ mapPos: nodeIdOf(stop), companion });
  });
  return MapCompanions.from({ companionPoss });
}
