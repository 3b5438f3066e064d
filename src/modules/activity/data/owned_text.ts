import { SpUtil } from '@/infra/util/sp_util';
import { Learner } from '@/packages/account';

/** Stored by a guest, or by a version that kept no user. */
const NOBODY = '0';

/** A text in the preferences that only its user reads; that of a guest is anybody's. */
export class OwnedText {
  constructor(
    private readonly _key: string,
    private readonly _userKey: string,
  ) {}

  /** The learner defaults to the current user, as for `write`. */
  async read({ userID = 0n } = new Learner()): Promise<string | undefined> {
    const sp = await SpUtil.getInstance();
    const owner = sp.getString(this._userKey) ?? NOBODY;
    return [NOBODY, String(userID)].includes(owner) ? sp.getString(this._key) : undefined;
  }

  async write(text: string, { userID = 0n } = new Learner()): Promise<void> {
    const sp = await SpUtil.getInstance();
    await Promise.all([sp.putString(this._userKey, String(userID)), sp.putString(this._key, text)]);
  }
}
