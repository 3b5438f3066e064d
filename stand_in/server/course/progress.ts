/** Each user's progress through the course, and their companions. */
import { StudyCompanion } from '@/protocol/common';
import { pictureUrl } from '../addresses';
import type { User } from '../world';
import { type Course, type Lesson, longCourse, type Milestone, sampleCourse } from './course';

/** A position in the course: a lesson, or the test that leads to a milestone. */
export interface Stop {
  milestone: Milestone;
  lesson?: Lesson;
}

export interface Progress {
  course: Course;
  stops: Stop[];
  /** Index of the user's stop. */
  at: number;
  /** True if the lesson is done and its reviews are pending before the next stop. */
  isOnEdge: boolean;
  /** Pending review counts, by the lesson that they follow. */
  reviews: Map<Lesson, number>;
  companions: Map<Stop, StudyCompanion[]>;
}

interface Start {
  milestoneId: bigint;
  /** One-based. */
  unit: number;
  lesson: number;
  isOnEdge?: boolean;
}

const UNIT_REVIEWS = 2;

/** Start positions of the two preset accounts. All other users start at the beginning. */
const starts: Record<string, Start> = {
  '13800000001': { milestoneId: 21020n, unit: 2, lesson: 2 },
  '13800000002': { milestoneId: 22020n, unit: 1, lesson: 4, isOnEdge: true },
};

/** Companion counts by their distance in stops, ahead or behind. */
const companionGroups = [
  [5, 1],
  [2, 2],
  [1, 1],
  [0, 1],
  [-2, 4],
] as const;
const NAMES = ['小雨', '阿哲', 'Lily', '大山', '思思', 'Kevin', '晓晨', '小北', 'Mia'];

export function progress(user: User): Progress {
  return user.part(newProgress);
}

/** A new user who logs in starts where the placement test has put them as a guest on this device. */
function newProgress(user: User): Progress {
  const guest = user.account.isNew && user !== user.guest ? progress(user.guest) : undefined;
  return begin(sampleCourse, user, guest?.course === sampleCourse ? guest.at : 0);
}

/** Restarts the course in its sample or long variant. */
export function beginCourse(user: User, isLong: boolean): void {
  Object.assign(progress(user), begin(isLong ? longCourse : sampleCourse, user));
}

function begin(course: Course, user: User, placedAt = 0): Progress {
  const stops = course.milestones.flatMap(stopsOf);
  const start = starts[user.account.phone];
  const at = start ? stops.findIndex((stop) => isStart(stop, start)) : placedAt;
  const reviews = new Map<Lesson, number>();
  const { lesson } = stops[at]!;
  if (start?.isOnEdge && lesson) reviews.set(lesson, UNIT_REVIEWS);
  const before = stops[at - 3]?.lesson;
  if (start && before) reviews.set(before, 3);
  return {
    course,
    stops,
    at,
    isOnEdge: start?.isOnEdge ?? false,
    reviews,
    companions: user === user.guest ? new Map() : placeCompanions(stops, at),
  };
}

/** Every milestone but the preparation and the first one begins with a test. */
function stopsOf(milestone: Milestone, place: number): Stop[] {
  const lessons = milestone.lessons.map((lesson) => ({ milestone, lesson }));
  return place < 2 ? lessons : [{ milestone }, ...lessons];
}

function isStart({ lesson }: Stop, start: Start): boolean {
  return (
    lesson?.milestone.id === start.milestoneId && lesson.unit?.index === start.unit && lesson.index === start.lesson
  );
}

function placeCompanions(stops: Stop[], at: number): Map<Stop, StudyCompanion[]> {
  let count = 0;
  const next = () => {
    const name = NAMES[count++]!;
    return StudyCompanion.from({ userId: BigInt(900 + count), name, avatarUrl: pictureUrl(`avatar-${name}`) });
  };
  const groups = companionGroups.map(
    ([ahead, size]) => [stops[at + ahead], Array.from({ length: size }, next)] as const,
  );
  return new Map(groups.filter((group): group is [Stop, StudyCompanion[]] => group[0] !== undefined));
}

/**
 * Completes the stop: advances to the reviews at the end of a unit, otherwise to the next stop. The course ends on the
 * path after its last stop.
 */
export function moveOn(state: Progress): void {
  if (state.isOnEdge && state.at === state.stops.length - 1) return;
  const { lesson } = state.stops[state.at]!;
  if (lesson && !state.isOnEdge && lesson === lesson.unit?.lessons.at(-1)) {
    state.isOnEdge = true;
    state.reviews.set(lesson, UNIT_REVIEWS);
    return;
  }
  if (lesson) state.reviews.delete(lesson);
  state.isOnEdge = false;
  state.at = Math.min(state.at + 1, state.stops.length - 1);
}

export function isLearned({ stops, at, isOnEdge }: Progress, lesson: Lesson): boolean {
  const place = stops.findIndex((stop) => stop.lesson === lesson);
  return place < at || (place === at && isOnEdge);
}

export function learnedLessons({ stops, at, isOnEdge }: Progress): number {
  return stops.slice(0, isOnEdge ? at + 1 : at).filter((stop) => stop.lesson).length;
}
