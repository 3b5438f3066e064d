import { Learner } from '@/packages/account';
import { SpUtil } from './sp_util';

/** Stored by a guest, or by a version that kept no user. */
const NOBODY = '0';

/** A text in the preferences that only its user reads. That of a guest goes to the first user who reads it. */
export class OwnedText {
  constructor(
    private readonly _key: string,
    private readonly _userKey: string,
  ) {}

  /** The learner defaults to the current user, as for `write`. */
  async read({ userID = 0n } = new Learner()): Promise<string | undefined> {
    const sp = await SpUtil.getInstance();
    const text = sp.getString(this._key);
    const owner = sp.getString(this._userKey) ?? NOBODY;
    if (text && owner === NOBODY) await this._setOwner(userID);
    return [NOBODY, String(userID)].includes(owner) ? text : undefined;
  }

  async write(text: string, { userID = 0n } = new Learner()): Promise<void> {
    const sp = await SpUtil.getInstance();
    await Promise.all([this._setOwner(userID), sp.putString(this._key, text)]);
  }

  private async _setOwner(userID: bigint): Promise<void> {
    const sp = await SpUtil.getInstance();
    const owner = sp.getString(this._userKey) ?? NOBODY;
    if (owner !== String(userID)) await sp.putString(this._userKey, String(userID));
  }
}
