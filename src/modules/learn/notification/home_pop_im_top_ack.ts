/** Acknowledges the learn page's shown notices to the server. */
import { askServer } from '@/infra/util/ask_server';
import { ReqOfPopUpAck, type RespOfPopUpAck } from '@/protocol/common';

export interface ShownNotices {
  popKey?: string;
  imKey?: string;
  topKey?: string;
}

/** Sends nothing if all keys are empty. */
export async function homePopIMTopACK({
  popKey = '',
  imKey = '',
  topKey = '',
}: ShownNotices): Promise<RespOfPopUpAck | undefined> {
  if (!popKey && !imKey && !topKey) return undefined;
  const request = ReqOfPopUpAck.from({ popKey, imKey, topNoticeKey: topKey });
  return askServer((api) => api.PopUpAck(request));
}
