/** Notifications that a scroll view dispatches to its ancestors. */
import { Notification } from '../core/context';
import type { ScrollPosition } from './scroll_position';

class ScrollNotification extends Notification {
  constructor(readonly position: ScrollPosition) {
    super();
  }
}

export class ScrollUpdateNotification extends ScrollNotification {}

/** Dispatched once per scroll, when the content stops. */
export class ScrollEndNotification extends ScrollNotification {}
