/** What the account client asks of the app's own server. The network set-up puts the server in `Account.server`. */
import type { UserInfo } from '@/protocol/common';

/** Something that the server remembers for a user. */
export type SpecialStatus = 'UserNameModified' | 'UserAvatarModified';

export interface AccountServer {
  /** Those of the given that are set for this user; nothing when the server gave no answer. */
  getSpecialStatus(keys: SpecialStatus[]): Promise<Set<string> | undefined>;
  /** Whether the server took it. */
  setSpecialStatus(key: SpecialStatus): Promise<boolean>;
  getUserInfo(): Promise<UserInfo | undefined>;
}
