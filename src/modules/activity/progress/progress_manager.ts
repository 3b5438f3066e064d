import { ActivityType } from '@/protocol/common';
import type { ActivityDataWrapper } from '../data/activity_data_wrapper';

/** Leaves the end of the bar for the conclusion video that follows the last answer. */
const SHARE_BEFORE_CONCLUSION = 0.95;

/** Turns the cursor's position into the fraction that the stage bar draws. */
export class ProgressManager {
  constructor(readonly data: ActivityDataWrapper) {}

  /** From 0 to 1, within the current module. */
  moduleProgress(): number {
    const entries = this.data.moduleDataMap.get(this.data.currentModuleIndex);
    if (!entries) return 1;
    const reached = (this.data.currentActivityIndex + 1) / entries.length;
    const last = entries.at(-1)!.activity;
    if (last.type === ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE && last.oralDialogueActivity.has('conclusionVideo')) {
      return reached * SHARE_BEFORE_CONCLUSION;
    }
    return entries.length === 1 ? 0.5 : reached;
  }
}
