/** The host's profile of the logged-in user. */
import { Fields, type HostMap, isMap } from '@/platform';

export class UserRecord {
  sessionKey?: string;
  gender?: number;
  avatarUrl?: string;
  isNewUser?: boolean;
  mobile?: string;
  countryCode?: string;
  name?: string;
  screenName?: string;
  userID?: bigint;
  birthday?: string;
  /** The bound third-party accounts, as the host sends them. */
  thirdPlatforms: HostMap[] = [];
  wechatName?: string;
  wechatAvatar?: string;
  appleName?: string;

  /**
   * Returns a copy updated from `map`. Missing or empty strings keep their old value; the third-party accounts are
   * always replaced. Throws if a value has the wrong type.
   */
  merged(map: HostMap): UserRecord {
    const told = Object.fromEntries(Object.entries(map).filter(([, value]) => value !== ''));
    const fields = new Fields(told);
    const take = <T>(key: string, known: T, read: () => T): T => (Object.hasOwn(told, key) ? read() : known);
    const next = new UserRecord();
    next.sessionKey = take('sessionKey', this.sessionKey, () => fields.text('sessionKey'));
    next.gender = take('gender', this.gender, () => fields.number('gender'));
    next.avatarUrl = take('avatarURL', this.avatarUrl, () => fields.text('avatarURL'));
    next.isNewUser = take('newUser', this.isNewUser, () => fields.bool('newUser'));
    next.mobile = take('mobile', this.mobile, () => fields.text('mobile'));
    next.countryCode = take('countryCode', this.countryCode, () => textOf(told.countryCode));
    next.name = take('name', this.name, () => fields.text('name'));
    next.screenName = take('screenName', this.screenName, () => fields.text('screenName'));
    next.userID = take('userID', this.userID, () => fields.id('userID'));
    next.birthday = take('birthday', this.birthday, () => fields.text('birthday'));
    for (const connect of Array.isArray(map.connects) ? map.connects : []) next._bind(connect);
    return next;
  }

  private _bind(connect: unknown): void {
    if (!isMap(connect)) throw new TypeError('A third-party account is not a map');
    this.thirdPlatforms.push(connect);
    const fields = new Fields(connect);
    if (connect.platform === 'weixin') {
      this.wechatName = fields.text('platformScreenName');
      this.wechatAvatar = fields.text('profileImageURL');
    } else if (connect.platform === 'apple') {
      this.appleName = fields.text('platformScreenName');
    }
  }
}

function textOf(value: unknown): string | undefined {
  return value === null || value === undefined ? undefined : String(value);
}
