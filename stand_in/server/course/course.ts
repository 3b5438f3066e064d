/**
 * The sample course: milestones with units of lessons. The long variant has a thousand map nodes and repeats the same
 * lessons.
 */
import { type LessonTitle, preparation, titles, type UnitTitles } from './titles';

export interface Lesson {
  /** The id used in all messages. */
  id: bigint;
  english: string;
  chinese: string;
  milestone: Milestone;
  /** Undefined for preparation lessons, which have no units. */
  unit?: Unit;
  /** One-based, within the unit. */
  index: number;
}

export interface Unit {
  id: bigint;
  theme: string;
  /** One-based, within the milestone. */
  index: number;
  lessons: Lesson[];
}

export interface Milestone {
  id: bigint;
  /** Such as "A1". */
  level: string;
  /** Such as "初". */
  stage: string;
  units: Unit[];
  /** The lessons of all its units, in order. */
  lessons: Lesson[];
}

export interface Course {
  milestones: Milestone[];
}

const PREPARATION = 20000n;
const LEVELS = ['A1', 'A2', 'B1'];
const STAGES = ['初', '中', '高'];
const LONG_UNITS = 11;
const LONG_LESSONS = 8;

function makeCourse(titlesOf: (milestoneId: string) => readonly UnitTitles[], first: readonly LessonTitle[]): Course {
  const start = newMilestone(PREPARATION, 'A0', '预备');
  addLessons(start, first);
  const milestones = Object.keys(titles).map((id, place) => {
    const milestone = newMilestone(BigInt(id), LEVELS[Math.floor(place / 3)]!, STAGES[place % 3]!);
    for (const [theme, ...lessons] of titlesOf(id)) addUnit(milestone, theme, lessons);
    return milestone;
  });
  return { milestones: [start, ...milestones] };
}

function newMilestone(id: bigint, level: string, stage: string): Milestone {
  return { id, level, stage, units: [], lessons: [] };
}

function addUnit(milestone: Milestone, theme: string, lessons: readonly LessonTitle[]): void {
  const index = milestone.units.length + 1;
  const unit: Unit = { id: milestone.id * 100n + BigInt(index), theme, index, lessons: [] };
  milestone.units.push(unit);
  addLessons(milestone, lessons, unit);
}

function addLessons(milestone: Milestone, lessons: readonly LessonTitle[], unit?: Unit): void {
  const firstId = (unit?.id ?? milestone.id * 100n) * 100n;
  for (const [place, [english, chinese]] of lessons.entries()) {
    const index = place + 1;
    const lesson = { id: firstId + BigInt(index), english, chinese, milestone, unit, index };
    milestone.lessons.push(lesson);
    unit?.lessons.push(lesson);
  }
}

/** Cycles through `items` to return `count` of them. */
const repeated = <T>(items: readonly T[], count: number): T[] =>
  Array.from({ length: count }, (_, i) => items[i % items.length]!);

function longUnits(milestoneId: string): UnitTitles[] {
  const lessons = titles[milestoneId]!.flatMap(([, ...ofUnit]) => ofUnit);
  return repeated(titles[milestoneId]!, LONG_UNITS).map(([theme], i) => {
    return [theme, ...repeated([...lessons.slice(i), ...lessons.slice(0, i)], LONG_LESSONS)];
  });
}

export const sampleCourse = makeCourse((id) => titles[id]!, preparation);

/** Ten milestones, each with 99 nodes after its own. */
export const longCourse = makeCourse(longUnits, repeated(preparation, LONG_UNITS * (LONG_LESSONS + 1)));

/** The milestone's units. The preparation has none and counts as one. */
export function unitsOf({ id, units, lessons }: Milestone): Unit[] {
  return units.length ? units : [{ id: id * 100n, theme: '预备课', index: 1, lessons }];
}

export function findLesson(course: Course, id: bigint): Lesson | undefined {
  for (const { lessons } of course.milestones) {
    const found = lessons.find((lesson) => lesson.id === id);
    if (found) return found;
  }
  return undefined;
}
