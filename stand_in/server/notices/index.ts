/** The mine tab's notices, and the push messages that announce them. */
import {
  RedDotData,
  RespOfGetWsMsg,
  RespOfNoticeShowAck,
  RespOfPullNotice,
  WSChannel,
  WSNotice,
  WSNoticeType,
  WsMessage,
  WsMessageType,
} from '@/protocol/common';
import { studyGroupInvitation } from '../home_notices/pop_ups';
import type { Answers } from '../operations';
import type { User } from '../world';

interface Notices {
  /** Notices not yet shown, by channel. */
  waiting: Map<WSChannel, WSNotice>;
  messages: WsMessage[];
  /** Ids are seeded from the clock, so that an app with an id from an earlier server run still accepts new messages. */
  lastId: bigint;
}

const CHANNELS = [1, 2, 3, 4, 5] as WSChannel[];
const notices = (user: User) => user.part(newNotices);

function newNotices(): Notices {
  const state: Notices = { waiting: new Map(), messages: [], lastId: BigInt(Math.floor(Date.now() / 1000)) };
  for (const channel of CHANNELS) state.waiting.set(channel, newNotice(channel, state.lastId));
  return state;
}

function newNotice(channel: WSChannel, id: bigint): WSNotice {
  const notice = WSNotice.from({ channel, noticeId: id, noticeKey: `notice-${channel}-${id}`, templateCode: 'sample' });
  if (channel === WSChannel.CHANNEL_MY_TAB_POP_UP) {
    notice.noticeType = WSNoticeType.WS_NOTICE_TYPE_COMMON_POP_UP;
    notice.commonPopUp = studyGroupInvitation(id);
  } else {
    notice.noticeType = WSNoticeType.WS_NOTICE_TYPE_RED_DOT;
    notice.redDotData = RedDotData.from({ redDotNum: 3n });
  }
  return notice;
}

/** Adds notices on these channels and returns the id of the push message that announces them. */
export function notify(user: User, channels: number[]): bigint {
  const state = notices(user);
  state.lastId += 1n;
  for (const channel of channels) state.waiting.set(channel, newNotice(channel, state.lastId));
  const content = JSON.stringify(channels);
  state.messages.push(WsMessage.from({ msgId: state.lastId, type: WsMessageType.Channel, content }));
  return state.lastId;
}

export const answers: Answers = {
  GetWsMsg({ offset, limit }, user) {
    const later = notices(user).messages.filter(({ msgId }) => msgId > offset);
    return RespOfGetWsMsg.from({ errNo: 0, wsMessages: limit > 0 ? later.slice(0, limit) : later });
  },

  PullNotice({ channels }, user) {
    // A notice without a key clears a red dot.
    const waiting = channels.map((channel) => notices(user).waiting.get(channel) ?? WSNotice.from({ channel }));
    const shown = waiting.filter(({ channel, noticeKey }) => noticeKey || channel !== WSChannel.CHANNEL_MY_TAB_POP_UP);
    return RespOfPullNotice.from({ errNo: 0, notices: shown });
  },

  NoticeShowAck({ noticeKey }, user) {
    const { waiting } = notices(user);
    for (const [channel, notice] of waiting) if (notice.noticeKey === noticeKey) waiting.delete(channel);
    return RespOfNoticeShowAck.from({ errNo: 0 });
  },
};
