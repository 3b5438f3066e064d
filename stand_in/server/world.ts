/** What the sample server remembers: a world for each browser profile, and in it a state for each user. */
import type { RequestAccount } from '../contract';
import type { Answering, ReceivedRequest } from './control';

const GUEST: RequestAccount = { id: '0', name: '', avatarUrl: '', gender: 0, phone: '', isNew: true };

export class User {
  private readonly parts = new Map<unknown, unknown>();

  constructor(
    private readonly world: World,
    /** As the account service knows the user now. */
    public account: RequestAccount,
  ) {}

  /** The state that one group of operations keeps for this user, made when first asked for. */
  part<T extends object>(create: (user: User) => T): T {
    if (!this.parts.has(create)) this.parts.set(create, create(this));
    return this.parts.get(create) as T;
  }

  /** Whoever uses this device without a login. */
  get guest(): User {
    return this.world.user();
  }
}

export class World {
  readonly received: ReceivedRequest[] = [];
  private readonly users = new Map<string, User>();
  private answerings: Answering[] = [];
  /** The user who asked last. */
  latest = this.user();

  user(account = GUEST): User {
    const known = this.users.get(account.id);
    const user = known ?? new User(this, account);
    if (!known) this.users.set(account.id, user);
    user.account = account;
    return user;
  }

  change(answering: Answering): void {
    const { operation, times, ...effects } = answering;
    this.answerings = this.answerings.filter((one) => one.operation !== operation);
    if (Object.keys(effects).length) this.answerings.push(answering);
  }

  /** How to answer this request; an order for some requests only is used up by it. */
  answeringFor(operation: string): Partial<Answering> {
    const found = [operation, 'all'].flatMap((name) => this.answerings.find((one) => one.operation === name) ?? [])[0];
    if (!found) return {};
    if (found.times !== undefined && --found.times <= 0) this.answerings.splice(this.answerings.indexOf(found), 1);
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
