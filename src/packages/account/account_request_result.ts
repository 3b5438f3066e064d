/** The host's reply to a login, a logout or an SMS code request. */
import { Fields, type HostMap } from '@/platform';

export class AccountRequestResult {
  private constructor(
    readonly success?: boolean,
    readonly captchaImageData?: Uint8Array,
    readonly retryTime?: number,
    readonly status?: boolean,
    readonly userID?: bigint,
    readonly sessionKey?: string,
  ) {}

  static fromJson(map: HostMap): AccountRequestResult {
    const fields = new Fields(map);
    return new AccountRequestResult(
      fields.bool('success'),
      fields.bytes('captchaImageData'),
      fields.number('retryTime'),
      fields.bool('status'),
      fields.id('userID'),
      fields.text('sessionKey'),
    );
  }

  /** For logs: omits the session key. */
  toString(): string {
    const lines = {
      success: this.success,
      captchaImageData: this.captchaImageData && 1,
      retryTime: this.retryTime,
      userID: this.userID,
    };
    return Object.entries(lines)
      .map(([name, value]) => `${name} : ${value ?? null}\n`)
      .join('');
  }
}
