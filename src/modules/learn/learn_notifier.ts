/**
 * Process-wide notifiers shared by the learn page's views, cards and pop-ups. Events are counters, incremented so that
 * each one notifies listeners.
 */
import { type IMNotice, LessonMapNodeId } from '@/protocol/common';
import { ValueNotifier } from '@/toolkit';
import type { LearnLessonAni } from './map/avatar/learn_lesson_ani';

/** Sentinel for the user's current position in `LessonTapInfo`. */
export const currentPosNode = new LessonMapNodeId();

export class LessonTapInfo {
  constructor(
    readonly tapNodeId: LessonMapNodeId,
    /** True for a tap on the map, false if a pop-up selected the node. */
    readonly isFromMap: boolean,
  ) {}
}

/** The node whose card is shown; null for the home card. */
export const learnNodeTapNotifier = new ValueNotifier<LessonTapInfo | null>(null);

/** Incremented to open the selected node's lesson. */
export const learnEnterLessonDetail = new ValueNotifier(0);

/** Incremented to scroll the map to `scrollPrepareLessonIndex`. */
export const learnScrollPrepareLesson = new ValueNotifier(0);

/** Incremented whenever the card under the map changes. */
export const learnMapCardChangedNotifier = new ValueNotifier(0);

/** The avatar's walk after a lesson; null when there is none. */
export const learnLessonAni = new ValueNotifier<LearnLessonAni | null>(null);

/** 0 shows the map. A picture replaces it for 1 (a level test) and 2 (a level above the course). */
export const learnMapLevelNotifier = new ValueNotifier(0);

/** True while the user's avatar is off screen. */
export const learnMapPosVisibleNotifier = new ValueNotifier<boolean | null>(null);

/** Changes whenever a level-up page returns home. */
export const learnMapLevelUpdateNotifier = new ValueNotifier(0);

/** Incremented to reload the card. */
export const learnRefreshCard = new ValueNotifier(0);

/** The teacher's message over the map. */
export const learnMapTeacherBubbleNotifier = new ValueNotifier<IMNotice | null>(null);
