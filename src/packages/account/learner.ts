import { Account } from './account';

/**
 * The user whose work something is: the one who was logged in when this object was created. Sessions come and go, the
 * user id stays. A guest's work belongs to the first user who logs in after that, as does that of a user whose id isn't
 * known yet because the host is slow.
 */
export class Learner {
  private _userID = Account.instance.userID;

  get userID(): bigint | undefined {
    this._userID ??= Account.instance.userID;
    return this._userID;
  }

  /** Whether this user is logged in now. */
  get isCurrent(): boolean {
    return this.userID === Account.instance.userID;
  }
}
