// Generated from proto/home_notice.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Button, ImageStruct } from './common';
import { HomePopUp } from './pop_up';

/**
 * The notices are kept or removed independently, by their own ids. A reply with `imNotice.id` 0n
 * and `topNotice.id` -1n takes the teacher's message away and leaves the top notice as it stands.
 */
export class HomeNotice extends Message {
  declare static readonly empty: HomeNotice;
  declare imNotice: IMNotice;
  declare topNotice: TopNotice;
  declare popUp: HomePopUp;
}

/** A message from the teacher, beside the map. */
export class IMNotice extends Message {
  declare static readonly empty: IMNotice;
  /** 0 takes the message away, a negative id leaves it. */
  declare id: bigint;
  declare text: string;
  declare schema: string;
  /** Unix time in seconds. */
  declare expiredTimeUtc: number;
  declare imIcon: string;
  declare templateCode: string;
  /**
   * Goes back in `ReqOfPopUpAck.imKey` once the message has been shown. It is a different value
   * from `id`, which drives showing and removing.
   */
  declare imKey: string;
}

export class TopNotice extends Message {
  declare static readonly empty: TopNotice;
  /** 0 takes the notice away, a negative id leaves it. */
  declare id: bigint;
  declare text: string;
  declare icon: ImageStruct;
  declare button: Button;
  /** Unix time in seconds. */
  declare expiredTimeUtc: number;
  declare templateCode: string;
  declare topNoticeKey: string;
}

/**
 * Has no fields, so the body does not say which learner is asking; that has to come from outside
 * the message.
 */
export class ReqOfGetHomeNotice extends Message {
  declare static readonly empty: ReqOfGetHomeNotice;
}

export class RespOfGetHomeNotice extends Message {
  declare static readonly empty: RespOfGetHomeNotice;
  declare errNo: number;
  declare errTips: string;
  declare notice: HomeNotice;
}

/** What has been shown; one of the three keys. */
export class ReqOfPopUpAck extends Message {
  declare static readonly empty: ReqOfPopUpAck;
  /**
   * Fill in the key that matches what was shown and leave the other two unset.
   */
  declare popKey: string;
  declare imKey: string;
  declare topNoticeKey: string;
}

export class RespOfPopUpAck extends Message {
  declare static readonly empty: RespOfPopUpAck;
  declare errNo: number;
  declare errTips: string;
}

export class ReqOfHandlePopUp extends Message {
  declare static readonly empty: ReqOfHandlePopUp;
  /**
   * The same kind of key as in ReqOfPopUpAck, but for another event: that request reports that the
   * pop-up was seen, this one what the learner did with it. Declining is a request of its own with
   * `enter` false.
   */
  declare popKey: string;
  /** The learner took the pop-up's offer. */
  declare enter: boolean;
}

export class RespOfHandlePopUp extends Message {
  declare static readonly empty: RespOfHandlePopUp;
  declare errNo: number;
  declare errTips: string;
}

defineMessage(HomeNotice, 'HomeNotice', [
  [1, 'imNotice', IMNotice],
  [2, 'topNotice', TopNotice],
  [3, 'popUp', HomePopUp],
]);
// An int32 of seconds reaches 2147483647, which falls in January 2038. `Date.now()` counts
// milliseconds, so divide it by 1000 before comparing: 1700000000000 becomes 1700000000.
defineMessage(IMNotice, 'IMNotice', [
  [1, 'id', 'int64'],
  [2, 'text', 'string'],
  [3, 'schema', 'string'],
  [4, 'expiredTimeUtc', 'int32'],
  [5, 'imIcon', 'string'],
  [6, 'templateCode', 'string'],
  [7, 'imKey', 'string'],
]);
defineMessage(TopNotice, 'TopNotice', [
  [1, 'id', 'int64'],
  [2, 'text', 'string'],
  [3, 'icon', ImageStruct],
  [4, 'button', Button],
  [5, 'expiredTimeUtc', 'int32'],
  [6, 'templateCode', 'string'],
  [7, 'topNoticeKey', 'string'],
]);
// An empty table still registers the class as a message; with no fields to write, its protobuf
// encoding is zero bytes long.
defineMessage(ReqOfGetHomeNotice, 'ReqOfGetHomeNotice', []);
defineMessage(RespOfGetHomeNotice, 'RespOfGetHomeNotice', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'notice', HomeNotice],
]);
defineMessage(ReqOfPopUpAck, 'ReqOfPopUpAck', [
  [1, 'popKey', 'string'],
  [2, 'imKey', 'string'],
  [3, 'topNoticeKey', 'string'],
]);
defineMessage(RespOfPopUpAck, 'RespOfPopUpAck', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
defineMessage(ReqOfHandlePopUp, 'ReqOfHandlePopUp', [
  [1, 'popKey', 'string'],
  [2, 'enter', 'bool'],
]);
defineMessage(RespOfHandlePopUp, 'RespOfHandlePopUp', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
]);
