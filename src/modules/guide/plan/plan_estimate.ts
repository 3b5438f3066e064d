/** How many lessons lie between the learner and a target, and how long they take. */
import type { PlanSettingLevelIntro, RespOfGetLevelInfo } from '@/protocol/common';

const DEFAULT_DAYS = 5;

/** A level, or one of its milestones. */
export interface CoursePosition {
  levelId: number;
  /** 0 for a level without milestones. */
  stoneId: number;
}

/**
 * Counts the unfinished lessons from the current position up to, but not including, the target. A target that doesn't
 * lie ahead counts to the end of the course, and a learner without a position counts from its start.
 */
export function calculateLesson(
  current: CoursePosition,
  target: CoursePosition,
  levelIntro: readonly PlanSettingLevelIntro[],
): number {
  let isCounting = current.levelId === 0 && current.stoneId === 0;
  let total = 0;
  for (const level of levelIntro) {
    for (const stone of level.mileStone.length ? level.mileStone : [undefined]) {
      const isAt = ({ levelId, stoneId }: CoursePosition) =>
        levelId === level.levelId && (!stone || stoneId === stone.stoneId);
      if (isAt(current)) isCounting = true;
      else if (isAt(target)) isCounting = false;
      if (isCounting) total += (stone ?? level).unFinishLessonCnt;
    }
  }
  return total;
}

/** Study days per week: those of the selected mode, else of the stored plan, else of the recommended mode. */
export function aimDaysOf({ aimLevel, aimDays, studyMode }: RespOfGetLevelInfo): number {
  const selected = studyMode.findLast((mode) => mode.selected)?.days;
  const recommended = studyMode.findLast((mode) => mode.modeTagUrl)?.days;
  const days = selected ?? (aimLevel ? aimDays : recommended) ?? 0;
  return days > 0 ? days : DEFAULT_DAYS;
}

/** At one lesson per study day. */
export function estimateDuration(lessons: number, daysPerWeek: number): { value: number; unit: string } {
  const weeks = Math.ceil(lessons / daysPerWeek);
  return weeks < 5 ? { value: weeks, unit: '周' } : { value: Math.round(weeks / 4), unit: '个月' };
}
