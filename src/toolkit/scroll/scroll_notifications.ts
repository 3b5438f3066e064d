/** What a scroll view tells the views above it. */
import { Notification } from '../core/context';
import type { ScrollPosition } from './scroll_position';

export class ScrollNotification extends Notification {
  constructor(readonly position: ScrollPosition) {
    super();
  }
}

export class ScrollUpdateNotification extends ScrollNotification {}

/** The content has come to rest; said once for each movement. */
export class ScrollEndNotification extends ScrollNotification {}
