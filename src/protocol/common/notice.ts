// Generated from proto/notice.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { WSChannel, WSNoticeType, WsMessageType } from './home_enums';
import { CommonPopUp } from './pop_up';

/**
 * Declares the messages for fetching messages by offset, pulling notices by channel and
 * acknowledging a notice. The classes carry field types and a fresh array for each list; the
 * `defineMessage` calls at the end give the fields their numbers and wire types. The exchanges
 * feed each other: the numbers in a channel message's `content` are of the enum that
 * `ReqOfPullNotice.channels` takes, and the `noticeKey` of a pulled `WSNotice` goes back in
 * `ReqOfNoticeShowAck`. The calls must stay below the classes, since a class can't be read before
 * its declaration has run.
 */
export class WsMessage extends Message {
  declare static readonly empty: WsMessage;
  /** Rises by one from message to message. */
  declare msgId: bigint;
  declare type: WsMessageType;
  /** For a channel message a JSON array of `WSChannel` numbers. */
  declare content: string;
}

/**
 * After messages 41, 42 and 43 have been dealt with, `offset` is 43n: an id, not a count of
 * messages.
 */
export class ReqOfGetWsMsg extends Message {
  declare static readonly empty: ReqOfGetWsMsg;
  /** The last message that the app has dealt with. */
  declare offset: bigint;
  declare limit: number;
}

export class RespOfGetWsMsg extends Message {
  declare static readonly empty: RespOfGetWsMsg;
  declare errNo: number;
  declare errTips: string;
  wsMessages: WsMessage[] = [];
}

export class ReqOfPullNotice extends Message {
  declare static readonly empty: ReqOfPullNotice;
  channels: WSChannel[] = [];
  /**
   * In seconds, so a clock reading of 1700000000123 ms becomes 1700000000n. Round down before
   * calling `BigInt()`, which throws on a fraction.
   */
  declare noticeTimeUtcSec: bigint;
}

export class RespOfPullNotice extends Message {
  declare static readonly empty: RespOfPullNotice;
  declare errNo: number;
  declare errTips: string;
  notices: WSNotice[] = [];
}

export class WSNotice extends Message {
  declare static readonly empty: WSNotice;
  declare channel: WSChannel;
  declare noticeId: bigint;
  declare templateCode: string;
  /** Sent back when the notice has been shown. */
  declare noticeKey: string;
  declare noticeType: WSNoticeType;
  declare commonPopUp: CommonPopUp;
  declare redDotData: RedDotData;
}

export class RedDotData extends Message {
  declare static readonly empty: RedDotData;
  /**
   * Compare this with `0n`, because `0n === 0` is false.
   */
  declare redDotNum: bigint;
}

export class ReqOfNoticeShowAck extends Message {
  declare static readonly empty: ReqOfNoticeShowAck;
  declare noticeKey: string;
  /** The app couldn't show it. */
  declare unsupported: boolean;
}

export class RespOfNoticeShowAck extends Message {
  declare static readonly empty: RespOfNoticeShowAck;
  declare errNo: number;
  declare errTips: string;
}

defineMessage(WsMessage, 'WsMessage', [
  [1, 'msgId', 'int64'],
  [2, 'type', WsMessageType],
  [3, 'content', 'string'],
]);
defineMessage(ReqOfGetWsMsg, 'ReqOfGetWsMsg', [
  [1, 'offset', 'int64'],
  [2, 'limit', 'int32'],
]);
defineMessage(RespOfGetWsMsg, 'RespOfGetWsMsg', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'wsMessages', [WsMessage]],
]);
defineMessage(ReqOfPullNotice, 'ReqOfPullNotice', [
  [1, 'channels', [WSChannel]],
  [2, 'noticeTimeUtcSec', 'int64'],
]);
// `WSNotice` is declared further down than `RespOfPullNotice`, which works because this call runs
// after both class declarations.
defineMessage(RespOfPullNotice, 'RespOfPullNotice', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'notices', [WSNotice]],
]);
defineMessage(WSNotice, 'WSNotice', [
  [1, 'channel', WSChannel],
  [2, 'noticeId', 'int64'],
  [3, 'templateCode', 'string'],
  [4, 'noticeKey', 'string'],
  [5, 'noticeType', WSNoticeType],
  [6, 'commonPopUp', CommonPopUp],
  [7, 'redDotData', RedDotData],
]);
defineMessage(RedDotData, 'RedDotData', [
  [1, 'redDotNum', 'int64'],
]);
defineMessage(ReqOfNoticeShowAck, 'ReqOfNoticeShowAck', [
  [1, 'noticeKey', 'string'],
  [2, 'unsupported', 'bool'],
]);
defineMessage(RespOfNoticeShowAck, 'RespOfNoticeShowAck', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
