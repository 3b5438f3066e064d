/** The sample server's state: one world per browser profile, with a state for each user. */
import type { RequestAccount } from '../contract';
import type { Answering, ReceivedRequest } from './control';

const GUEST: RequestAccount = { id: '0', name: '', avatarUrl: '', gender: 0, phone: '', isNew: true };

export class User {
  private readonly _parts = new Map<unknown, unknown>();

  constructor(
    private readonly _world: World,
    /** The user's current account record. */
    public account: RequestAccount,
  ) {}

  /** Returns one area's state for this user, creating it on first use. */
  part<T extends object>(create: (user: User) => T): T {
    if (!this._parts.has(create)) this._parts.set(create, create(this));
    return this._parts.get(create) as T;
  }

  /** Returns another user of the same server. */
  other(account: RequestAccount): User {
    return this._world.user(account);
  }

  /** The device's logged-out user. */
  get guest(): User {
    return this._world.user();
  }
}

export class World {
  readonly received: ReceivedRequest[] = [];
  private readonly _users = new Map<string, User>();
  private _answerings: Answering[] = [];
  /** The user who made the most recent request. */
  latest = this.user();

  user(account = GUEST): User {
    const known = this._users.get(account.id);
    const user = known ?? new User(this, account);
    if (!known) this._users.set(account.id, user);
    user.account = account;
    return user;
  }

  change(answering: Answering): void {
    const { operation, times, ...effects } = answering;
    this._answerings = this._answerings.filter((one) => one.operation !== operation);
    if (Object.keys(effects).length) this._answerings.push(answering);
  }

  /** Returns the override for this request, consuming one use of a limited override. */
  answeringFor(operation: string): Partial<Answering> {
    const found = [operation, 'all'].flatMap((name) => this._answerings.find((one) => one.operation === name) ?? [])[0];
    if (!found) return {};
    if (found.times !== undefined && --found.times <= 0) this._answerings.splice(this._answerings.indexOf(found), 1);
    return found;
  }
}

const worlds = new Map<string, World>();

export function worldOf(profile: string): World {
  let world = worlds.get(profile);
  if (!world) {
    world = new World();
    worlds.set(profile, world);
  }
  return world;
}

export function forgetWorld(profile: string): void {
  worlds.delete(profile);
}
