import { Account } from '@/packages/account';
import { debugPrint, TimeLimitError, withTimeLimit } from '@/platform';
import { apiClient, type RynClientApi } from '@/protocol/client';

const TIMEOUT_MS = 30_000;

export interface AskOptions<T = unknown> {
  /** Keeps the response although the user changed meanwhile: for flows that log in or out, and device-wide data. */
  acrossUsers?: boolean;
  /** Receives a response that arrives after the time limit. */
  onLate?(response: T): void;
}

/**
 * The one way for screens and services to call the server: `await askServer((api) => api.HomeV2(request))`.
 *
 * Never rejects. Resolves with `undefined` when the exchange failed or timed out, and when the user logged in, out or
 * changed while it ran. A response is returned whatever its `errNo`; the caller checks that, and `mounted`. The timeout
 * doesn't run in the background, where the system may suspend the app and hold back a response.
 */
export async function askServer<T>(
  call: (api: RynClientApi) => Promise<T | undefined>,
  { acrossUsers = false, onLate }: AskOptions<T> = {},
): Promise<T | undefined> {
  const { session } = Account.instance;
  const isCurrent = () => acrossUsers || Account.instance.session === session;
  const request = apiClient().then((api) => (api && isCurrent() ? call(api) : undefined));
  try {
    const response = await withTimeLimit(request, TIMEOUT_MS, 'A server request');
    return isCurrent() ? response : undefined;
  } catch (error) {
    debugPrint(error);
    if (error instanceof TimeLimitError) {
      request.then((late) => late !== undefined && isCurrent() && onLate?.(late)).catch(debugPrint);
    }
    return undefined;
  }
}
