/**
 * Turns push messages into notices. A message only names the channels with updates; their notices are pulled from the
 * server if an observer can show them now, and acknowledged once shown. The mine tab's pop-ups show one at a time:
 * messages that arrive meanwhile trigger one more pull after the acknowledgement.
 */

import { askServer } from '@/infra/util/ask_server';
import { Account } from '@/packages/account';
import { ReqOfNoticeShowAck, ReqOfPullNotice, WSChannel, type WSNotice } from '@/protocol/common';
import { MessageSequence } from './message_sequence';

/** Call for each notice that was shown, or with `supported` false for one that can't be shown. */
export type AckCallback = (notice: WSNotice | undefined, supported?: boolean) => void;

export interface WSChannelObserver {
  readonly observedChannels: readonly WSChannel[];
  /** Whether the observer can show that channel's notices now. */
  canProcess(channel: WSChannel): boolean;
  setupChannelMessage(channel: WSChannel, notices: WSNotice[]): void;
  registerAckCallback(callback: AckCallback): void;
}

enum PullState {
  /** A notice is being pulled or shown. */
  pulling,
  /** Like `pulling`, but another message has arrived since. */
  again,
}

const supportedChannels: ReadonlySet<unknown> = new Set([
  WSChannel.CHANNEL_MY_TAB_POP_UP,
  WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT,
  WSChannel.CHANNEL_COUPON_RED_DOT,
  WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT,
  WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT,
]);
/** Channels whose notices are shown one at a time. */
const ackChannels: ReadonlySet<WSChannel> = new Set([WSChannel.CHANNEL_MY_TAB_POP_UP]);

export class WSChannelManager {
  static readonly instance = new WSChannelManager();

  static addChannelObserver(observer: WSChannelObserver): void {
    const manager = WSChannelManager.instance;
    manager._observers.add(observer);
    observer.registerAckCallback((notice, supported) => {
      if (notice) void manager._ackChannelAndPull(notice, supported);
    });
  }

  static removeChannelObserver(observer: WSChannelObserver): void {
    WSChannelManager.instance._observers.delete(observer);
  }

  readonly messages = new MessageSequence((channels) => this._processChannelList(channels));
  private readonly _observers = new Set<WSChannelObserver>();
  private readonly _channelPullStates = new Map<WSChannel, PullState>();
  /** The `supported` flags of acknowledged notices. If the server repeats one, only its acknowledgement is resent. */
  private readonly _acknowledged = new Map<string, boolean | undefined>();
  /** Channels with a pull in flight, and the session that each is for. */
  private readonly _pullingChannels = new Map<WSChannel, number>();

  /**
   * Pulls the channels' notices and dispatches them to the observers. With `removeFailedChannel`, a channel without new
   * notices is reset for the next message.
   */
  async pullChannel(channelList: readonly WSChannel[], { removeFailedChannel = false } = {}): Promise<void> {
    const failed = await this._pullChannelInner(channelList);
    if (!removeFailedChannel) return;
    for (const channel of failed) if (ackChannels.has(channel)) this._channelPullStates.delete(channel);
  }

  private _processChannelList(channels: unknown[]): void {
    const wanted = new Set<WSChannel>();
    for (const channel of channels) {
      if (!isSupported(channel)) continue;
      const oneAtATime = ackChannels.has(channel);
      if (oneAtATime && this._channelPullStates.has(channel)) {
        this._channelPullStates.set(channel, PullState.again);
      } else if ([...this._observers].some((observer) => observer.canProcess(channel))) {
        wanted.add(channel);
        if (oneAtATime) this._channelPullStates.set(channel, PullState.pulling);
      }
    }
    if (wanted.size > 0) void this.pullChannel([...wanted], { removeFailedChannel: true });
  }

  /** Resolves with the channels that had no new notices. */
  private async _pullChannelInner(channelList: readonly WSChannel[]): Promise<WSChannel[]> {
    if (Account.instance.isLogin !== true) return [...channelList];
    const notices = await this._pullChannelMessage(channelList);
    const news = new Map<WSChannel, WSNotice[]>();
    for (const notice of notices) {
      const { channel, noticeKey } = notice;
      const identity = identityOf(notice);
      if (this._acknowledged.has(identity)) {
        void this._ackChannelMessage(noticeKey, this._acknowledged.get(identity));
      } else {
        news.set(channel, [...(news.get(channel) ?? []), notice]);
      }
    }
    for (const observer of [...this._observers]) this._deliver(observer, news);
    return channelList.filter((channel) => !news.has(channel));
  }

  private _deliver(observer: WSChannelObserver, news: ReadonlyMap<WSChannel, WSNotice[]>): void {
    for (const channel of observer.observedChannels) {
      const notices = news.get(channel);
      if (notices && observer.canProcess(channel)) observer.setupChannelMessage(channel, notices);
    }
  }

  /** Skips channels that already have a pull in flight. */
  private async _pullChannelMessage(channelList: readonly WSChannel[]): Promise<readonly WSNotice[]> {
    const { session } = Account.instance;
    const isPulling = (channel: WSChannel) => this._pullingChannels.get(channel) === session;
    const channels = [...new Set(channelList)].filter((channel) => !isPulling(channel));
    if (channels.length === 0) return [];
    for (const channel of channels) this._pullingChannels.set(channel, session);
    const response = await askServer((api) => api.PullNotice(ReqOfPullNotice.from({ channels })));
    for (const channel of channels.filter(isPulling)) this._pullingChannels.delete(channel);
    return response?.notices ?? [];
  }

  private async _ackChannelAndPull(notice: WSNotice, supported?: boolean): Promise<void> {
    const { channel, noticeKey, commonPopUp } = notice;
    // A red dot without a key is a count that may change.
    if (noticeKey || commonPopUp.id) this._acknowledged.set(identityOf(notice), supported);
    await this._ackChannelMessage(noticeKey, supported);
    if (!ackChannels.has(channel)) return;
    if (this._channelPullStates.get(channel) === PullState.again) {
      this._channelPullStates.set(channel, PullState.pulling);
      await this.pullChannel([channel], { removeFailedChannel: true });
    } else {
      this._channelPullStates.delete(channel);
    }
  }

  /** A lost acknowledgement is sent again when the same notice comes back. */
  private async _ackChannelMessage(noticeKey: string, supported = true): Promise<void> {
    const request = ReqOfNoticeShowAck.from({ noticeKey, unsupported: !supported });
    await askServer((api) => api.NoticeShowAck(request));
  }
}

/** A pop-up is recognised by its id, because one without a key, or with a new one, would open again and again. */
function identityOf({ noticeKey, commonPopUp }: WSNotice): string {
  return `${Account.instance.userID} ${commonPopUp.id || noticeKey}`;
}

function isSupported(channel: unknown): channel is WSChannel {
  return supportedChannels.has(channel);
}
