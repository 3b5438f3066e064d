import type { Learner } from '@/packages/account';
import { type RynClientApi, SESSION_EXPIRED } from '@/protocol/client';
import { askServer } from './ask_server';

/**
 * Sends a learner's work: answers, progress, study time. Unlike `askServer` it compares the user, not the session, and
 * never sends the request as somebody else; a response counts even if the user has changed by then.
 *
 * Never rejects. Resolves with `undefined` when the exchange failed or timed out, and when the learner isn't logged in.
 * In the latter case it first calls `onLoggedOut`: the server has not taken the request.
 */
export async function sendWork<T extends { errNo: number }>(
  learner: Learner,
  call: (api: RynClientApi) => Promise<T | undefined>,
  onLoggedOut?: () => void,
): Promise<T | undefined> {
  const response = learner.isCurrent ? await askServer(call, { acrossUsers: true }) : 'logged out';
  // After this error the host logs the user out, but until then the account looks logged in.
  if (response !== 'logged out' && response?.errNo !== SESSION_EXPIRED) return response;
  onLoggedOut?.();
  return undefined;
}
