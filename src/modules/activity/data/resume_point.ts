/** Finds where a run through a lesson starts, from how the lesson was entered and the learner's progress. */
import type { Activity, UserLessonDetail, UserLessonModule } from '@/protocol/common';
import { isOralFilterActivity } from '../extension/activity_type';

export enum StudyType {
  /** From the first activity. */
  startStudy,
  /** After the last completed activity. */
  continueStudy,
  /** Inside one chosen module, and on through the following ones. */
  moduleStudy,
}

/** The run starts after this position in the lesson's full lists; -1 stands before the first. */
export interface LastCompletedIndex {
  readonly moduleIndex: number;
  readonly activityIndex: number;
}

const BEGINNING: LastCompletedIndex = { moduleIndex: -1, activityIndex: -1 };

export function findLastCompletedIndex(
  data: UserLessonDetail,
  studyType: StudyType,
  moduleIndex: number | undefined,
  skipOral: boolean,
): LastCompletedIndex {
  switch (studyType) {
    case StudyType.continueStudy:
      return continueStudyIndex(data.modules, skipOral);
    case StudyType.moduleStudy:
      return moduleStudyIndex(data.modules, moduleIndex ?? 0);
    case StudyType.startStudy:
      return BEGINNING;
  }
}

/** Whether nothing is left to play in a module after its last completed activity. */
function activityIsLatest(
  activities: readonly Activity[],
  lastCompletedActivityId: string,
  skipOral: boolean,
): boolean {
  if (activities.length === 0) return true;
  if (!lastCompletedActivityId) return false;
  if (!skipOral) return activities.at(-1)!.id === lastCompletedActivityId;
  const position = activities.findIndex(({ id }) => id === lastCompletedActivityId);
  return position >= 0 && activities.slice(position + 1).every(isOralFilterActivity);
}

function continueStudyIndex(modules: readonly UserLessonModule[], skipOral: boolean): LastCompletedIndex {
  let last = BEGINNING;
  for (const [moduleIndex, module] of modules.entries()) {
    if (!module.lastCompletedActivityId) break;
    const activityIndex = lastCompletedActivityIndex(module);
    if (activityIndex < 0) continue;
    last = { moduleIndex, activityIndex };
    if (!activityIsLatest(module.activities, module.lastCompletedActivityId, skipOral)) break;
  }
  const lastModule = modules.at(-1);
  const isFinished =
    lastModule && last.moduleIndex === modules.length - 1 && last.activityIndex === lastModule.activities.length - 1;
  return isFinished ? BEGINNING : last;
}

function moduleStudyIndex(modules: readonly UserLessonModule[], moduleIndex: number): LastCompletedIndex {
  const module = modules[moduleIndex]!;
  const completed = lastCompletedActivityIndex(module);
  return { moduleIndex, activityIndex: completed + 1 === module.activities.length ? -1 : completed };
}

function lastCompletedActivityIndex({ activities, lastCompletedActivityId }: UserLessonModule): number {
  return activities.findIndex(({ id }) => id === lastCompletedActivityId);
}
