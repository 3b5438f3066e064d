import { Account } from '@/packages/account';
import type { ConflictAccountInfo } from '@/protocol/common';

/** What the account SDK says about a conflict. Missing values are "". */
export interface ConflictData {
  /** Authorises the cancellation of either account. */
  ticket: string;
  /** The account that already holds the number. */
  conflictUserId: string;
  conflictPhone: string;
  /** The user who wants the number. */
  userId?: bigint;
}

/** After a change of user, a conflict must not be resolved at the expense of the new one. */
export function isOtherUser({ userId }: ConflictData): boolean {
  const { isLogin, userID } = Account.instance;
  return isLogin === true && userID !== userId;
}

/** One of the two accounts in a conflict. */
export class AcccountConflictModel {
  /** True for the logged-in account. */
  readonly current: boolean;
  canCancel: boolean;
  selected = false;
  canceled = false;

  constructor(
    readonly data: ConflictAccountInfo,
    { current = false } = {},
  ) {
    this.current = current;
    this.canCancel = data.canCancel;
  }

  /** Returns a copy that can't be chosen, for the cancellation page. */
  copyToReadyCancel(): AcccountConflictModel {
    const copy = new AcccountConflictModel(this.data, { current: this.current });
    copy.canCancel = false;
    return copy;
  }
}

/** Masks the fourth to the seventh digit. */
export function phoneFormat(phone: string): string {
  return phone.length < 7 ? phone : `${phone.slice(0, 3)}****${phone.slice(7)}`;
}
