/**
 * Takes each numbered push message once and in order. The number of the last one is remembered; a message that leaves a
 * gap makes the app fetch everything after that number from the server.
 */
import { SpKeys } from '@/constants/sp_keys';
import { askServer } from '@/infra/util/ask_server';
import { AsyncMutex } from '@/infra/util/async_mutex';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { ReqOfGetWsMsg, WsMessageType } from '@/protocol/common';

/** Gets the numbers of the notice channels that have something new. */
type ChannelListHandler = (channels: unknown[]) => void;

export class MessageSequence {
  /** A message that comes during a fetch waits to see what the fetch brought. */
  private _turns = new AsyncMutex();

  constructor(private readonly _processChannelList: ChannelListHandler) {}

  /** Takes one push message as it came: {type, content, msg_id}. */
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

  /** The next user's messages are numbered anew. */
  async forget(): Promise<void> {
    this._turns = new AsyncMutex();
    const sp = await SpUtil.getInstance();
    await sp.remove(SpKeys.wsMsgId);
  }

  private async _takeNumbered(number: bigint, last: bigint, take: () => void): Promise<bigint> {
    if (number <= last) return last;
    if (number > last + 1n) return this._pullAfter(last);
    take();
    return number;
  }

  /** Runs a step after those before it, and remembers the number it yields unless the user has changed meanwhile. */
  private _inTurn(step: (last: bigint) => Promise<bigint>): Promise<void> {
    const { session } = Account.instance;
    return this._turns.run(async () => {
      const sp = await SpUtil.getInstance();
      if (session !== Account.instance.session) return;
      const last = sp.getInt(SpKeys.wsMsgId, 0n);
      const next = await step(last);
      if (next !== last && session === Account.instance.session) await sp.putInt(SpKeys.wsMsgId, next);
    });
  }

  /** Yields the largest number that the server sent. */
  private async _pullAfter(offset: bigint): Promise<bigint> {
    const response = await askServer((api) => api.GetWsMsg(ReqOfGetWsMsg.from({ offset })));
    const messages = response?.wsMessages.filter((message) => message.msgId > offset) ?? [];
    if (messages.length === 0) return offset;
    // Several messages that name one channel ask for it once.
    this._processChannelList([...new Set(messages.flatMap((message) => channelsIn(message.content)))]);
    let largest = offset;
    for (const { msgId } of messages) if (msgId > largest) largest = msgId;
    return largest;
  }
}

/** A content that cannot be read names no channel. */
function channelsIn(content: string): unknown[] {
  try {
    const channels = JSON.parse(content);
    return Array.isArray(channels) ? channels : [];
  } catch {
    return [];
  }
}
