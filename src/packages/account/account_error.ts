/** The only error type that account operations reject with. */
import { Value } from '@/packages/vt_value';
import type { PlatformError } from '@/platform';

interface AccountErrorFields {
  domain?: string;
  message?: string;
  /** A captcha image that the learner must solve first. */
  captchaImageData?: Uint8Array;
  /** How long to wait before retrying. */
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

  /** Ignores malformed details: the code matters more. */
  static fromPlatformException(error: PlatformError): AccountError {
    const details = new Value(error.details);
    const captcha = details.at('captchaImageData').raw;
    const retryTime = Number(details.at('retryTime').string);
    return new AccountError(error.code, {
      // A host error without a message repeats its code there.
      message: error.message === error.code ? undefined : error.message,
      domain: details.at('domain').string,
      captchaImageData: captcha instanceof Uint8Array ? captcha : undefined,
      retryTime: Number.isFinite(retryTime) ? retryTime : undefined,
    });
  }

  /** The host has not replied in time. The operation may still succeed. */
  get isTimeLimit(): boolean {
    return this.code === 'TimeLimitError';
  }

  override toString(): string {
    const domain = this.domain ? `[domain=${this.domain}]` : '';
    return `AccountError:${domain}[code=${this.code}]${this.message}`;
  }
}
