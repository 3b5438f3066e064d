import { type Activity, AdaptiveModel, type UserLessonDetail } from '@/protocol/common';
import { isOralFilterActivity } from '../extension/activity_type';
import { findLastCompletedIndex, type StudyType } from './resume_point';

/** One entry of the sequence. Entries are compared by identity and are never re-created. */
export interface ModuleActivity {
  readonly activity: Activity;
  /** Index into the lesson's `modules`. */
  readonly moduleIndex: number;
  /** False for an adaptive exercise that was inserted during the run. */
  readonly isNormal: boolean;
}

/**
 * A lesson's modules as one flat sequence with a cursor. The list and the current entry are the only state; the module
 * map and all indices are derived from them, so they cannot drift apart when entries are inserted or removed.
 */
export class ActivityDataWrapper {
  private _entries: ModuleActivity[] = [];
  private _current: ModuleActivity | undefined;

  /** Fills the sequence with the whole lesson and puts the cursor on the first entry after the resume point. */
  init(data: UserLessonDetail, studyType: StudyType, moduleIndex: number | undefined, skipOral: boolean): this {
    const resume = findLastCompletedIndex(data, studyType, moduleIndex, skipOral);
    this._entries = [];
    this._current = undefined;
    for (const [index, module] of data.modules.entries()) {
      for (const [position, activity] of module.activities.entries()) {
        if (skipOral && isOralFilterActivity(activity)) continue;
        const entry = { activity, moduleIndex: index, isNormal: true };
        this._entries.push(entry);
        const isAhead = index > resume.moduleIndex || (index === resume.moduleIndex && position > resume.activityIndex);
        if (isAhead) this._current ??= entry;
      }
    }
    // With nothing left after the resume point, the first module starts over if it has anything to play.
    this._current ??= this._entries.find((entry) => entry.moduleIndex === 0);
    return this;
  }

  get activityList(): readonly ModuleActivity[] {
    return this._entries;
  }

  /** Module index to its entries, in lesson order. Modules without entries are absent. */
  get moduleDataMap(): ReadonlyMap<number, readonly ModuleActivity[]> {
    const map = new Map<number, ModuleActivity[]>();
    for (const entry of this._entries) {
      const entries = map.get(entry.moduleIndex);
      if (entries) entries.push(entry);
      else map.set(entry.moduleIndex, [entry]);
    }
    return map;
  }

  /** The cursor's position in `activityList`. */
  get currentIndex(): number {
    return this._current ? this._entries.indexOf(this._current) : 0;
  }

  get currentModuleIndex(): number {
    return this._current?.moduleIndex ?? 0;
  }

  /** The cursor's position inside its module. */
  get currentActivityIndex(): number {
    return this._current ? this.moduleDataMap.get(this._current.moduleIndex)!.indexOf(this._current) : 0;
  }

  currentActivity(): ModuleActivity | undefined {
    return this._current;
  }

  /** The entry after the cursor. */
  nextActivity(): ModuleActivity | undefined {
    return this._current && this._entries[this.currentIndex + 1];
  }

  nextModuleIndex(): number | undefined {
    return this._current && this._entries.find((entry) => entry.moduleIndex > this.currentModuleIndex)?.moduleIndex;
  }

  isLast(): boolean {
    return !this.nextActivity();
  }

  /** Whether the lesson's own activities end at the cursor: only inserted exercises may follow. */
  isLastNormal(): boolean {
    return this._entries.slice(this.currentIndex + 1).every(({ isNormal }) => !isNormal);
  }

  /** Whether the cursor is on the last entry of a module that another one follows. */
  isNonFinalModuleEnd(): boolean {
    const next = this.nextActivity();
    return next !== undefined && next.moduleIndex !== this.currentModuleIndex;
  }

  /** Does nothing on the last entry. */
  next(): void {
    this._current = this.nextActivity() ?? this._current;
  }

  /** Ignores an entry that is not in the sequence. */
  switchActivity(entry: ModuleActivity): void {
    if (this._entries.includes(entry)) this._current = entry;
  }

  /** Removes the oral activities, except those up to the cursor in its own module. */
  skipOral(): void {
    const { currentIndex, currentModuleIndex } = this;
    this._entries = this._entries.filter(
      ({ activity, moduleIndex }, index) =>
        !isOralFilterActivity(activity) || (moduleIndex === currentModuleIndex && index <= currentIndex),
    );
  }

  /** Inserts adaptive exercises right after the cursor, or at the end of the last module. */
  trySelfAdaption(activities: readonly Activity[], model: AdaptiveModel): void {
    const after = model === AdaptiveModel.ADAPTIVE_MODEL_END ? this._entries.length - 1 : this.currentIndex;
    const { moduleIndex } = this._entries[after]!;
    this._entries.splice(after + 1, 0, ...activities.map((activity) => ({ activity, moduleIndex, isNormal: false })));
  }
}
