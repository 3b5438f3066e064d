/** A short notice with a button that comes down over the learn page. It is still to be built and shows nothing so far. */
import type { TopNotice } from '@/protocol/common';

export interface TopNotificationProps {
  notice: TopNotice | undefined;
  isFromHomeReq: boolean;
}

export function TopNotification(_: TopNotificationProps) {
  return null;
}
