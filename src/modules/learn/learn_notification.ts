/** Scroll, tap and walk events of the learning map, and the state that outlives them. */
import { Notification, ValueNotifier } from '@/toolkit';

/** Dispatched up the tree by a card of the learn page. */
export class LearnNodeNotification extends Notification {
  /** @param scrollToCurrent asks the map to scroll back to the user's position */
  constructor(readonly scrollToCurrent = false) {
    super();
  }
}

export class LearnMapSpeedInfo {
  constructor(
    /** In logical pixels per millisecond. */
    readonly speed: number,
    readonly cardHeight: number,
  ) {}
}

export const learnMapSpeedNotifier = new ValueNotifier<LearnMapSpeedInfo | null>(null);

export class LearnMapTapInfo {
  constructor(
    readonly index: number,
    /** The tap hit the user's avatar while it is on the path above a node. */
    readonly isOnEdge: boolean,
    readonly isLocked: boolean,
    /** The tap hit the user's avatar. */
    readonly isCurrent: boolean,
  ) {}
}

export const learnMapTapNotifier = new ValueNotifier<LearnMapTapInfo | null>(null);

export class LearnMapFinishAni {
  constructor(readonly studyCount: number) {}
}

/** Fires when the walk after a lesson ends. */
export const learnMapFinishAniNotifier = new ValueNotifier<LearnMapFinishAni | null>(null);

/** Fires when the walk ends with no notice pending; triggers the rating prompt. */
export const learnMapFinishAniForCommentNotifier = new ValueNotifier<LearnMapFinishAni | null>(null);

export const learnMapEvents = {
  /** The last tap on the map, while its effect is playing. */
  mapTapNodeInfo: null as LearnMapTapInfo | null,
  /** Map index of the first preparation lesson, for `learnScrollPrepareLesson`. */
  scrollPrepareLessonIndex: -1,
};
