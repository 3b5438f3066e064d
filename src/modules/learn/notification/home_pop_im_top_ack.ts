/** Tells the server which notices of the learn page were shown. */
import { apiClient } from '@/protocol/client';
import { ReqOfPopUpAck, type RespOfPopUpAck } from '@/protocol/common';

export interface ShownNotices {
  popKey?: string;
  imKey?: string;
  topKey?: string;
}

/** Without any key nothing is sent. */
export async function homePopIMTopACK({
  popKey = '',
  imKey = '',
  topKey = '',
}: ShownNotices): Promise<RespOfPopUpAck | undefined> {
  if (!popKey && !imKey && !topKey) return undefined;
  const request = ReqOfPopUpAck.from({ popKey, imKey, topNoticeKey: topKey });
  return (await apiClient())?.PopUpAck(request);
}
