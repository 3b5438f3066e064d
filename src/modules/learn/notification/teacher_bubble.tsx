/** The teacher's message beside the map. It is still to be built and shows nothing so far. */
import type { IMNotice } from '@/protocol/common';

export interface TeacherBubbleProps {
  imNotice: IMNotice | null;
  isFromHomeReq: boolean;
}

export function TeacherBubble(_: TeacherBubbleProps) {
  return null;
}
