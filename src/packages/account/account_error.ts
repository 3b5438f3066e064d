/** The one kind of error with which account operations fail. */
import { Fields, isMap, type PlatformError } from '@/platform';

interface AccountErrorFields {
  domain?: string;
  message?: string;
  /** A picture whose text the learner has to type first. */
  captchaImageData?: Uint8Array;
  /** How long to wait before trying again. */
  retryTime?: number;
}

export class AccountError extends Error {
  static get invalidParams(): AccountError {
    return new AccountError('InvalidParamsError', { message: 'Invalid Params' });
  }

  readonly domain?: string;
  readonly captchaImageData?: Uint8Array;
  readonly retryTime?: number;

  constructor(
    readonly code: string,
    { domain, message, captchaImageData, retryTime }: AccountErrorFields = {},
  ) {
    super(message);
    this.domain = domain;
    this.captchaImageData = captchaImageData;
    this.retryTime = retryTime;
  }

  static fromPlatformException(error: PlatformError): AccountError {
    const details = new Fields(isMap(error.details) ? error.details : {});
    return new AccountError(error.code, {
      // A host error without a message repeats its code there.
      message: error.message === error.code ? undefined : error.message,
      domain: details.text('domain'),
      captchaImageData: details.bytes('captchaImageData'),
      retryTime: details.number('retryTime'),
    });
  }

  override toString(): string {
    const domain = this.domain ? `[domain=${this.domain}]` : '';
    return `AccountError:${domain}[code=${this.code}]${this.message}`;
  }
}
