/**
 * How the views of the learn page, its cards and its pop-ups tell each other what happens. These live as long as the
 * app; a counter is raised so that each event is a new value.
 */
import { type IMNotice, LessonMapNodeId } from '@/protocol/common';
import { ValueNotifier } from '@/toolkit';
import type { LearnLessonAni } from './map/avatar/learn_lesson_ani';

/** Stands for the user's own place in `LessonTapInfo`. */
export const currentPosNode = new LessonMapNodeId();

export class LessonTapInfo {
  constructor(
    readonly tapNodeId: LessonMapNodeId,
    /** The user tapped the map; else a pop-up chose the node. */
    readonly isFromMap: boolean,
  ) {}
}

/** The node whose card is shown; none for the home card. */
export const learnNodeTapNotifier = new ValueNotifier<LessonTapInfo | null>(null);

/** Raised when the lesson of the selected node is to be opened. */
export const learnEnterLessonDetail = new ValueNotifier(0);

/** Raised when the map is to go to the node `scrollPrepareLessonIndex`. */
export const learnScrollPrepareLesson = new ValueNotifier(0);

/** Raised at every change of the card under the map. */
export const learnMapCardChangedNotifier = new ValueNotifier(0);

/** The walk that is shown after a lesson. */
export const learnLessonAni = new ValueNotifier<LearnLessonAni | null>(null);

/** What the home card leaves of the map: 0 all; a picture in its place for 1 a level test, 2 a level above the course. */
export const learnMapLevelNotifier = new ValueNotifier(0);

/** The user's avatar is out of sight. */
export const learnMapPosVisibleNotifier = new ValueNotifier<boolean | null>(null);

/** Another number whenever a page about a new level goes back home. */
export const learnMapLevelUpdateNotifier = new ValueNotifier(0);

/** Raised when the card must be loaded again. */
export const learnRefreshCard = new ValueNotifier(0);

/** The teacher's message over the map. */
export const learnMapTeacherBubbleNotifier = new ValueNotifier<IMNotice | null>(null);
