/** Listens to notifications from descendants. Returning true stops the bubbling. */
import type { ReactNode } from 'react';
import type { Notification, StateClass } from './context';
import { State } from './state';
import { view } from './view';

export interface NotificationListenerProps {
  /** Filters notifications by class. */
  type: StateClass<Notification>;
  /**
   * Only `true` itself stops the bubbling; any other result lets the notification travel on to the
   * ancestors.
   */
  onNotification(notification: any): boolean | void;
  children?: ReactNode;
}

class NotificationListenerState extends State<NotificationListenerProps> {
  override initState() {
    // Reads `widget` on each call, so props from a later rebuild apply without registering again.
    // A notification of another class yields false and passes by.
    this.context.ownListener = (notification) =>
      notification instanceof this.widget.type && this.widget.onNotification(notification);
  }

  build() {
    return this.widget.children;
  }
}

export const NotificationListener = view(NotificationListenerState);
