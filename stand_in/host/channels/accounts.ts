/** The account service's stored accounts, and the one that is logged in on this device. */
import type { RequestAccount } from '../../contract';
import { SAMPLE_ACCOUNTS, SAMPLE_PASSWORD } from '../../sample_accounts';
import { pictureUrl } from '../../server/addresses';
import { Stored } from '../stored';
import type { SwitchValues } from '../switches';

/** A WeChat or Apple identity that an account is bound to. */
export interface Connection {
  platform: 'weixin' | 'apple';
  platformScreenName: string;
  profileImageURL: string;
}

export interface Account {
  userID: bigint;
  sessionKey: string;
  /** Without the calling code; empty when none is bound. */
  mobile: string;
  email: string;
  password: string;
  name: string;
  avatarURL: string;
  gender: number;
  birthday: string;
  newUser: boolean;
  connects: Connection[];
}

/**
 * `currentId` is null when nobody is logged in. `lastId` is the highest id given out and does not
 * go down on removal, so ids are not used twice.
 */
interface Registry {
  accounts: Account[];
  currentId: bigint | null;
  lastId: bigint;
}

/**
 * Beyond 2^53, where a JavaScript number can no longer hold every integer; hence bigint.
 */
const FIRST_ID = 7251234567890123456n;

/**
 * Sample accounts get consecutive ids: three of them would end in 456, 457 and 458, and `lastId`
 * in 458. A 'learner' starts logged in to the first.
 */
const firstRegistry = (owner: SwitchValues['owner']): Registry => ({
  accounts: SAMPLE_ACCOUNTS.map(({ name, mobile, email = '', avatar }, index) =>
    newAccount(FIRST_ID + BigInt(index), { name, mobile, email, avatarURL: pictureUrl(avatar), newUser: false }),
  ),
  currentId: owner === 'learner' ? FIRST_ID : null,
  lastId: FIRST_ID + BigInt(SAMPLE_ACCOUNTS.length - 1),
});

export class Accounts {
  private readonly _stored: Stored<Registry>;

  constructor(owner: SwitchValues['owner']) {
    this._stored = new Stored('accounts', firstRegistry(owner));
  }

  /**
   * Callers change the returned account in place and then have to call `save`.
   */
  get current(): Account | undefined {
    return this._registry.accounts.find((account) => account.userID === this._registry.currentId);
  }

  /**
   * Keeps just the id, so the account must already be in the registry; otherwise the getter finds
   * nothing.
   */
  set current(account: Account | undefined) {
    this._registry.currentId = account?.userID ?? null;
    this.save();
  }

  find(test: (account: Account) => boolean): Account | undefined {
    return this._registry.accounts.find(test);
  }

  /**
   * Without the check for an empty number, '' would match the first account that has no phone
   * bound.
   */
  ofPhone(phone: string): Account | undefined {
    const mobile = plainPhone(phone);
    return mobile ? this.find((account) => account.mobile === mobile) : undefined;
  }

  add(values: Partial<Account>): Account {
    this._registry.lastId += 1n;
    const account = newAccount(this._registry.lastId, values);
    this._registry.accounts.push(account);
    this.save();
    return account;
  }

  /**
   * Compares by reference, so pass the stored object and not a copy.
   */
  remove(account: Account): void {
    this._registry.accounts = this._registry.accounts.filter((other) => other !== account);
    this.save();
  }

  save(): void {
    this._stored.save();
  }

  /** Returns the account that requests carry to the server. */
  forServer(): RequestAccount | undefined {
    // The id becomes a string because JSON has no bigint. Password, email and session key stay
    // here.
    const account = this.current;
    if (!account) return undefined;
    const { userID, name, avatarURL, gender, mobile, newUser } = account;
    return { id: String(userID), name, avatarUrl: avatarURL, gender, phone: mobile, isNew: newUser };
  }

  private get _registry(): Registry {
    return this._stored.value;
  }
}

/** Strips the calling code, which the learner may or may not have typed. */
export function plainPhone(phone: string): string {
  // '+86 138-0000-1234' gives '13800001234'. The code is recognised only with its plus sign at the
  // very start; a bare 86 stays part of the number.
  return phone.replace(/^\+86/, '').replace(/\D/g, '');
}

/**
 * The given values come last and override the defaults. An id ending in 3456 gives the name
 * 学员3456.
 */
function newAccount(userID: bigint, values: Partial<Account>): Account {
  return {
    userID,
    sessionKey: `session-${userID}`,
    mobile: '',
    email: '',
    password: SAMPLE_PASSWORD,
    name: `学员${String(userID).slice(-4)}`,
    avatarURL: '',
    gender: 0,
    birthday: '',
    newUser: true,
    connects: [],
    ...values,
  };
}
