/** Remembers that an image failed, so that its view retries on the next build, once per error. */
import type { AdvancedNetworkImageProvider } from './advanced_image_provider';

export class ExceptionDetector {
  private _exception: unknown = null;
  private _lastException: unknown = null;
  private _provider: AdvancedNetworkImageProvider | null = null;

  setup(exception: unknown, provider: AdvancedNetworkImageProvider): void {
    if (exception === this._lastException) return;
    this._exception = exception;
    this._provider = provider;
  }

  isFiring(provider: AdvancedNetworkImageProvider): boolean {
    return this._exception !== null && provider.equals(this._provider);
  }

  reset(): void {
    this._lastException = this._exception;
    this._exception = null;
    this._provider = null;
  }
}
