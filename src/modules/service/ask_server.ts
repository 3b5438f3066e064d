/** Server calls that other work waits behind: one without an answer ends after a while, as one that failed. */
import { apiClient, type RynClientApi } from '@/protocol/client';

const LONGEST_WAIT = 30_000;

export async function askServer<T>(call: (api: RynClientApi) => Promise<T | undefined>): Promise<T | undefined> {
  const answer = apiClient().then((api) => api && call(api));
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<undefined>((resolve) => {
    timer = setTimeout(resolve, LONGEST_WAIT, undefined);
  });
  return Promise.race([answer, tooLate]).finally(() => clearTimeout(timer));
}
