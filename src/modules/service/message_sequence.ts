/**
 * Processes numbered push messages once each, in order. The last id is persisted; a gap in the ids triggers a fetch of
 * everything after it.
 */

import { SpKeys } from '@/constants/sp_keys';
import { askServer } from '@/infra/util/ask_server';
import { SpUtil } from '@/infra/util/sp_util';
import { AsyncMutex } from '@/infra/util/timing/async_mutex';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { logHostFailure } from '@/platform';
import { ReqOfGetWsMsg, WsMessageType } from '@/protocol/common';

/** Receives the ids of the notice channels that have updates. */
type ChannelListHandler = (channels: unknown[]) => void;

export class MessageSequence {
  /** A message that arrives during a fetch waits for that fetch's result. */
  private _turns = new AsyncMutex();

  constructor(private readonly _processChannelList: ChannelListHandler) {}

  /** Handles one raw push message: {type, content, msg_id}. */
  async receiveWSMessage(message: Record<string, unknown>): Promise<void> {
    const { type, content, msg_id: id } = message;
    if (type !== WsMessageType.Channel || typeof content !== 'string') return;
    const number = new Value(id).int64 ?? 0n;
    const take = () => this._processChannelList(channelsIn(content));
    if (number <= 0n) take();
    else await this._inTurn((last) => this._takeNumbered(number, last, take));
  }

  /** Fetches whatever came after the last message. */
  pullAndProcessMessages(): Promise<void> {
    return this._inTurn((last) => this._pullAfter(last));
  }

  /** Clears the stored id, because message ids are per user. */
  async forget(): Promise<void> {
    this._turns = new AsyncMutex();
    await SpUtil.getInstance()
      .then((sp) => sp.remove(SpKeys.wsMsgId))
      .catch(logHostFailure);
  }

  private async _takeNumbered(number: bigint, last: bigint, take: () => void): Promise<bigint> {
    if (number <= last) return last;
    if (number > last + 1n) return this._pullAfter(last);
    take();
    return number;
  }

  /** Queues a step, and persists the id that it resolves with unless the user has changed meanwhile. */
  private _inTurn(step: (last: bigint) => Promise<bigint>): Promise<void> {
    const { session } = Account.instance;
    return this._turns
      .run(async () => {
        const sp = await SpUtil.getInstance();
        if (session !== Account.instance.session) return;
        const last = sp.getInt(SpKeys.wsMsgId, 0n);
        const next = await step(last);
        if (next !== last && session === Account.instance.session) await sp.putInt(SpKeys.wsMsgId, next);
      })
      .catch(logHostFailure);
  }

  /** Resolves with the highest id that the server returned. */
  private async _pullAfter(offset: bigint): Promise<bigint> {
    const response = await askServer((api) => api.GetWsMsg(ReqOfGetWsMsg.from({ offset })));
    const messages = response?.wsMessages.filter((message) => message.msgId > offset) ?? [];
    if (messages.length === 0) return offset;
    // Deduplicates channels named by several messages.
    this._processChannelList([...new Set(messages.flatMap((message) => channelsIn(message.content)))]);
    let largest = offset;
    for (const { msgId } of messages) if (msgId > largest) largest = msgId;
    return largest;
  }
}

/** Returns no channels for malformed content. */
function channelsIn(content: string): unknown[] {
  try {
    const channels = JSON.parse(content);
    return Array.isArray(channels) ? channels : [];
  } catch {
    return [];
  }
}
