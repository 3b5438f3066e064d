import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import type { Message } from '@/protocol/message';

export const serialize = (request: Message) => btoa(String.fromCharCode(...request.encode()));

const bytesOf = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** A list of requests in the preferences. It belongs to the user who was logged in when this object was created. */
export class StoredRequests<T extends Message> {
  private readonly _key: string;

  constructor(
    keyPrefix: string,
    private readonly _decode: (bytes: Uint8Array) => T,
  ) {
    this._key = `${keyPrefix}${Account.instance.userID ?? 0}`;
  }

  /** Resolves with an empty list if the store cannot be used. */
  async read(): Promise<T[]> {
    return (await this.update((requests) => requests)) ?? [];
  }

  /** Resolves with the list after the change, or with `undefined` if the store cannot be used. */
  async update(change: (requests: T[]) => T[]): Promise<T[] | undefined> {
    try {
      const sp = await SpUtil.getInstance();
      const stored = sp.getStringList(this._key) ?? [];
      const requests = change(stored.map((text) => this._decode(bytesOf(text))));
      const texts = requests.map(serialize);
      if (texts.join() !== stored.join()) sp.putStringList(this._key, texts).catch(debugPrint);
      return requests;
    } catch (error) {
      debugPrint(error);
      return undefined;
    }
  }
}
