/** Remembers that a picture failed, so that the next build of its view tries again: once for each error. */
import type { AdvancedNetworkImageProvider } from './advanced_image_provider';

export class ExceptionDetector {
  private exception: unknown = null;
  private lastException: unknown = null;
  private provider: AdvancedNetworkImageProvider | null = null;

  setup(exception: unknown, provider: AdvancedNetworkImageProvider): void {
    if (exception === this.lastException) return;
    this.exception = exception;
    this.provider = provider;
  }

  isFiring(provider: AdvancedNetworkImageProvider): boolean {
    return this.exception !== null && provider.equals(this.provider);
  }

  reset(): void {
    this.lastException = this.exception;
    this.exception = null;
    this.provider = null;
  }
}
