/**
 * The logged-in user. `Account.instance` mirrors the record of the host's account SDK, adds the user info from the
 * app's server, and notifies observers when the login state changes. Responses for a previous user are dropped.
 */
import { debugPrint, EventChannel, type HostMap, isMap, TimeLimitError, withTimeLimit } from '@/platform';
import type { UserInfo } from '@/protocol/common';
import { callAll } from '@/toolkit';
import { LogoutScene } from './account_enums';
import { AccountError } from './account_error';
import { AccountEvent, AccountEventType } from './account_event';
import type { AccountRequestResult } from './account_request_result';
import { AccountSdk, type OnLate, REPLY_LIMIT_MS } from './account_sdk';
import type { AccountServer } from './account_server';
import { UserRecord } from './user_record';

type AccountCallback = (event: AccountEvent) => void;

interface Observer {
  /** The observer's key: registering it again replaces the callback. */
  observer: unknown;
  callback: AccountCallback;
}

export interface ProfileChange {
  avatar?: string;
  birthday?: string;
  gender?: string;
  name?: string;
}

export class Account extends AccountSdk {
  static server?: AccountServer;
  private static _instance?: Account;

  static get instance(): Account {
    Account._instance ??= new Account();
    return Account._instance;
  }

  /** Resets the singleton. Only for when the host is replaced, as in tests. */
  static forget(): void {
    Account._instance = undefined;
  }

  private _isLogin?: boolean;
  private _record = new UserRecord();
  private _userInfo?: UserInfo;
  private _nameModified = false;
  private _avatarModified = false;
  private _session = 0;
  private _fetching = false;
  private _initialized = false;
  private _endInit!: () => void;
  /** Resolves once `init` has settled; `userID` is reliable from then on. Stays pending if the host never replies. */
  readonly ready = new Promise<void>((resolve) => {
    this._endInit = resolve;
  });
  /** The latest user-info fetch. A caller that has awaited it may clear it. */
  fetchUserTask?: Promise<boolean>;
  private readonly _observers = new Map<unknown, AccountCallback>();
  private readonly _userInfoObservers = new Map<unknown, AccountCallback>();

  private constructor() {
    super();
    new EventChannel('plugins.vantoria.io/account_event').listen((event) => this._onEvent(event));
  }

  /** `undefined` until the host has replied once. */
  get isLogin(): boolean | undefined {
    return this._isLogin;
  }

  /** Changes on every login and logout. A request made in an earlier session is stale. */
  get session(): number {
    return this._session;
  }

  /** The server's user info; `undefined` until fetched. */
  get userInfo(): UserInfo | undefined {
    return this._userInfo;
  }

  get userID(): bigint | undefined {
    return this._record.userID;
  }

  get gender(): number | undefined {
    return this._record.gender;
  }

  get birthday(): string | undefined {
    return this._record.birthday;
  }

  get mobile(): string | undefined {
    return this._record.mobile;
  }

  get wechatName(): string | undefined {
    return this._record.wechatName;
  }

  get appleName(): string | undefined {
    return this._record.appleName;
  }

  /** The display name: the one set in the app if any, otherwise the WeChat or Apple name. */
  get name(): string {
    const { name = '', wechatName, appleName } = this._record;
    return (this._nameModified && name) || wechatName || appleName || name;
  }

  get avatar(): string {
    const { avatarUrl = '', wechatAvatar } = this._record;
    return (this._avatarModified && avatarUrl) || wechatAvatar || avatarUrl;
  }

  get hasMobile(): boolean {
    return Boolean(this._record.mobile);
  }

  get hasWechat(): boolean {
    return Boolean(this._record.wechatName);
  }

  get hasAppleID(): boolean {
    return Boolean(this._record.appleName);
  }

  get isVip(): boolean {
    return this._userInfo?.vipInfo.isVip ?? false;
  }

  get isPaid(): boolean {
    return this._userInfo?.vipInfo.isPaid ?? false;
  }

  /** Loads the login state at start-up. Rejects with an `AccountError` if the host call fails. */
  async init(): Promise<void> {
    try {
      await this._learnUser();
    } finally {
      this._endInit();
    }
  }

  /** Refreshes `userInfo` from the server. Resolves with whether it was updated. */
  async fetchUserInfo(): Promise<boolean> {
    if (this._fetching || this._isLogin !== true) return false;
    const session = this._session;
    this._fetching = true;
    try {
      const status = await ask((server) => server.getSpecialStatus(['UserNameModified', 'UserAvatarModified']));
      if (session !== this._session) return false;
      if (status) {
        this._nameModified = status.has('UserNameModified');
        this._avatarModified = status.has('UserAvatarModified');
      }
      const userInfo = await ask((server) => server.getUserInfo());
      if (session !== this._session) return false;
      this._fetching = false;
      if (!userInfo || this._isLogin !== true) return false;
      this._takeUserInfo(userInfo);
      return true;
    } catch (error) {
      if (session === this._session) this._fetching = false;
      return this._proccessException(error);
    }
  }

  /** Call after anything that changes the user. Concurrent calls share one fetch. */
  async fetchUserProfileAndInfo(): Promise<void> {
    await this._getUserProfile();
    await (this._fetching ? this.fetchUserTask : this._startFetch());
  }

  /** Observers are notified through the host's event. Rejects with an `AccountError`. */
  async logout(scene: LogoutScene, onLate?: OnLate<AccountRequestResult>): Promise<AccountRequestResult> {
    this.fetchUserTask = undefined;
    return this.requestLogout({ scene }, onLate);
  }

  /** Resolves with the host's message for the user, which is empty on success. Rejects with an `AccountError`. */
  async updateUserProfile(
    { avatar, birthday, gender, name }: ProfileChange,
    onLate?: OnLate<string | undefined>,
  ): Promise<string | undefined> {
    const session = this._session;
    const report = async (key: 'UserAvatarModified' | 'UserNameModified') =>
      (await ask((server) => server.setSpecialStatus(key))) === true && session === this._session;
    try {
      if (avatar !== undefined && (await report('UserAvatarModified'))) this._avatarModified = true;
      if (name !== undefined && (await report('UserNameModified'))) this._nameModified = true;
    } catch (error) {
      return this._proccessException(error);
    }
    // The host would write the change into the record of whoever is logged in now.
    if (session !== this._session) throw new AccountError('UserChangedError', { message: 'The user has changed' });
    const given = Object.entries({ avatar, gender, name, birthday }).filter(([, value]) => value !== undefined);
    return this.requestText('updateUserProfile', Object.fromEntries(given), onLate);
  }

  /** The callback runs on every login and logout, and immediately if the login state is already known. */
  addObserver({ observer, callback }: Observer): () => void {
    if (observer && callback) {
      this._observers.set(observer, callback);
      if (this._initialized) callback(new AccountEvent(AccountEventType.init));
    }
    return () => this.removeObserver(observer);
  }

  removeObserver(observer: unknown): void {
    this._observers.delete(observer);
  }

  /** The callback runs whenever `userInfo` is refreshed. */
  addUserInfoObserver({ observer, callback }: Observer): () => void {
    if (observer && callback) this._userInfoObservers.set(observer, callback);
    return () => this.removeUserInfoObserver(observer);
  }

  removeUserInfoObserver(observer: unknown): void {
    this._userInfoObservers.delete(observer);
  }

  /** For logs: omits the phone number and credentials. */
  override toString(): string {
    const { gender, avatarUrl, isNewUser, mobile, countryCode, name, screenName, userID, thirdPlatforms } =
      this._record;
    const fields = {
      _isLogin: this._isLogin,
      _gender: gender,
      _avatarUrl: avatarUrl,
      _isNewUser: isNewUser,
      _moblie: mobile && '***',
      _countryCode: countryCode,
      _name: name,
      _screenName: screenName,
      _userID: userID,
      _thirdPlatforms: `[${thirdPlatforms.map((one) => one.platform).join(', ')}]`,
    };
    const texts = Object.entries(fields).map(([field, value]) => `${field}: ${value ?? null}`);
    return `Account{${texts.join(', ')}}`;
  }

  protected override _parseUserInfo(map: HostMap): void {
    const wasLogin = this._isLogin;
    if (typeof map.status === 'boolean') this._setLogin(map.status);
    if (this._isLogin !== true) {
      if (wasLogin) this._endSession();
      return;
    }
    const next = this._record.merged(map);
    const known = this._record.userID;
    if (known !== undefined && next.userID !== known) {
      this._endSession();
      this._record = this._record.merged(map);
      this._onLogin();
    } else {
      this._record = next;
    }
    debugPrint(`登录信息****** ${this}`);
  }

  private _onEvent(map: unknown): void {
    if (!isMap(map)) return;
    const event = AccountEvent.fromJson(map);
    if (event.type === AccountEventType.unknow) return;
    this._initialized = true;
    this._parseUserInfo(map);
    callAll(this._observers.values(), event);
  }

  private async _learnUser(): Promise<void> {
    this._setLogin(await this.requestLoginStatus());
    if (this._isLogin === true) {
      void this._renewSession();
      this._startFetch().catch(debugPrint);
      await this._getUserProfile();
      this._initialized = true;
    }
    debugPrint(`用户登录状态****** ${this._isLogin ?? null}`);
  }

  /** Loads the host's record. On failure, keeps the current one. */
  private async _getUserProfile(): Promise<void> {
    const session = this._session;
    const takeLate = (reply: HostMap) => session === this._session && this._parseUserInfo(reply);
    try {
      const reply = await this.request('getUserProfile', null, (map) => map, takeLate);
      if (session === this._session) this._parseUserInfo(reply);
      // The reply may be about an earlier user.
      else if (this._isLogin) await this._getUserProfile();
    } catch {
      // The caller continues with the current record.
    }
  }

  private async _renewSession(): Promise<void> {
    const session = this._session;
    try {
      const reply = await this.renewAccountSession();
      debugPrint(`renewAccountSession result: ${Object.keys(reply).join(', ')}`);
    } catch (error) {
      debugPrint(`renewAccountSession error: ${error}`);
      const expired = error instanceof AccountError && ['session_expired', '-5011'].includes(error.code);
      if (expired && session === this._session) this.logout(LogoutScene.sessionExpired).catch(debugPrint);
    }
  }

  private _startFetch(): Promise<boolean> {
    this.fetchUserTask = this.fetchUserInfo();
    return this.fetchUserTask;
  }

  private _takeUserInfo(userInfo: UserInfo): void {
    this._userInfo = userInfo;
    this._record.gender = userInfo.gender;
    this._record.avatarUrl = userInfo.avatarUrl;
    this._record.mobile = userInfo.phone;
    this._record.name = userInfo.nickName;
    callAll(this._userInfoObservers.values(), new AccountEvent(AccountEventType.statusChanged));
  }

  private _setLogin(isLogin: boolean | undefined): void {
    if (isLogin && this._isLogin === false) this._session++;
    if (isLogin && !this._isLogin) this._onLogin();
    this._isLogin = isLogin;
  }

  /** Clears the user and marks in-flight requests as stale. */
  private _endSession(): void {
    this._session++;
    this._fetching = false;
    this._record = new UserRecord();
    this._userInfo = undefined;
    this._nameModified = false;
    this._avatarModified = false;
  }
}

/** A missing response counts as a failed request: what follows goes on without it. */
async function ask<T>(call: (server: AccountServer) => Promise<T>): Promise<T | undefined> {
  if (!Account.server) return undefined;
  return withTimeLimit(call(Account.server), REPLY_LIMIT_MS).catch((error) => {
    if (error instanceof TimeLimitError) return undefined;
    throw error;
  });
}
