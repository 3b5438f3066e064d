/** What the learning map tells while it is scrolled, tapped and walked on, and the details that outlast an event. */
import { Notification, ValueNotifier } from '@/toolkit';

/** Told upwards by a card of the learn page. */
export class LearnNodeNotification extends Notification {
  /** @param scrollToCurrent the map is to go back to the user's place */
  constructor(readonly scrollToCurrent = false) {
    super();
  }
}

export class LearnMapSpeedInfo {
  constructor(
    /** Logical pixels a millisecond. */
    readonly speed: number,
    readonly cardHeight: number,
  ) {}
}

export const learnMapSpeedNotifier = new ValueNotifier<LearnMapSpeedInfo | null>(null);

export class LearnMapTapInfo {
  constructor(
    readonly index: number,
    /** The user's avatar was hit while it stands on the path above a node. */
    readonly isOnEdge: boolean,
    readonly isLocked: boolean,
    /** The user's avatar was hit. */
    readonly isCurrent: boolean,
  ) {}
}

export const learnMapTapNotifier = new ValueNotifier<LearnMapTapInfo | null>(null);

export class LearnMapFinishAni {
  constructor(readonly studyCount: number) {}
}

/** The walk after a lesson has ended. */
export const learnMapFinishAniNotifier = new ValueNotifier<LearnMapFinishAni | null>(null);

/** The same, once nothing else wants the user's attention: time to ask for a rating. */
export const learnMapFinishAniForCommentNotifier = new ValueNotifier<LearnMapFinishAni | null>(null);

export const learnMapEvents = {
  /** The last tap on the map, while it shows its effect. */
  mapTapNodeInfo: null as LearnMapTapInfo | null,
  /** Where the first preparation lesson stands on the map, for `learnScrollPrepareLesson`. */
  scrollPrepareLessonIndex: -1,
  /** A change of `learnMapPosVisibleNotifier` may explain the button that leads back. */
  showLearnMapAnchorIntro: true,
};
