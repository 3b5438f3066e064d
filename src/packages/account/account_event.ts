/** The event passed to account observers. */

export enum AccountEventType {
  /** The current login state; also sent to an observer that registers late. */
  init,
  statusChanged,
  unknow,
}

/**
 * The host sends the member's index, so members that the app never names must stay.
 * @public
 */
export enum AccountStatusChangedReasonType {
  AutoSyncLogin,
  FindPasswordLogin,
  PasswordLogin,
  SMSCodeLogin,
  EmailLogin,
  TokenLogin,
  SessionKeyLogin,
  AuthPlatformLogin,
  Logout,
  SessionExpiration,
  unknow,
}

export class AccountEvent {
  constructor(
    readonly type: AccountEventType,
    /** Only events from the host have one. */
    readonly statusReason?: AccountStatusChangedReasonType,
    readonly statusPlatform?: string,
  ) {}

  static fromJson(map: Record<string, unknown>): AccountEvent {
    return new AccountEvent(
      memberOf(AccountEventType, map.type) ?? AccountEventType.unknow,
      memberOf(AccountStatusChangedReasonType, map.statusReason) ?? AccountStatusChangedReasonType.unknow,
      typeof map.statusPlatform === 'string' ? map.statusPlatform : undefined,
    );
  }
}

function memberOf<E extends number>(members: Record<number, string>, value: unknown): E | undefined {
  return typeof value === 'number' && value in members ? (value as E) : undefined;
}
