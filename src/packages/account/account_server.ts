/** The server operations that the account client needs. The network set-up assigns `Account.server`. */
import type { UserInfo } from '@/protocol/common';

/** A per-user flag stored on the server. */
type SpecialStatus = 'UserNameModified' | 'UserAvatarModified';

export interface AccountServer {
  /** Resolves with the `keys` that are set for this user, or `undefined` if the request failed. */
  getSpecialStatus(keys: SpecialStatus[]): Promise<Set<string> | undefined>;
  /** Resolves with whether the server accepted it. */
  setSpecialStatus(key: SpecialStatus): Promise<boolean>;
  getUserInfo(): Promise<UserInfo | undefined>;
}
