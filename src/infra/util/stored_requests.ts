import { SpUtil } from '@/infra/util/sp_util';
import type { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import type { Message } from '@/protocol/message';

const DAY_MS = 24 * 60 * 60 * 1000;

export const serialize = (request: Message) => btoa(String.fromCharCode(...request.encode()));

const bytesOf = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/**
 * A list of a learner's requests in the preferences, each stored as "<base64>@<time>". Requests that are too old or
 * can't be read are dropped.
 */
export class StoredRequests<T extends Message> {
  constructor(
    private readonly _keyPrefix: string,
    private readonly _decode: (bytes: Uint8Array) => T,
    private readonly _learner: Learner,
    private readonly _keptDays = 7,
  ) {}

  /** Resolves with an empty list if the store cannot be used. */
  async read(): Promise<T[]> {
    return (await this.update((requests) => requests)) ?? [];
  }

  /** Resolves with the list after the change, or with `undefined` if the store cannot be used. */
  async update(change: (requests: T[]) => T[]): Promise<T[] | undefined> {
    try {
      const sp = await SpUtil.getInstance();
      const key = `${this._keyPrefix}${this._learner.userID ?? 0}`;
      const value = sp.get(key) ?? [];
      const stored = new Map((Array.isArray(value) ? value : []).flatMap((text) => this._parse(text)));
      const requests = change([...stored.keys()]);
      const texts = requests.map((request) => stored.get(request) ?? `${serialize(request)}@${Date.now()}`);
      if (texts.join() !== String(value)) sp.putStringList(key, texts).catch(debugPrint);
      return requests;
    } catch (error) {
      debugPrint(error);
      return undefined;
    }
  }

  private _parse(text: string): [T, string][] {
    try {
      const [body = '', time = Date.now()] = text.split('@');
      const isTooOld = Date.now() - Number(time) > this._keptDays * DAY_MS;
      return isTooOld ? [] : [[this._decode(bytesOf(body)), `${body}@${time}`]];
    } catch (error) {
      debugPrint(error);
      return [];
    }
  }
}
