/**
 * How the stand-in host, the phone page and the tests steer the sample server. The server keeps a world of its own for
 * each browser profile (told apart by a cookie), and in it a state for each user, named by a request header.
 */
import type { OperationName } from '@/protocol/client/operations';

/** Every request that the host sends for a logged-in user carries the user's id here. */
export const userHeader = 'x-user-id';

/** Changes how one operation, or every one, answers. Without any effect it answers as usual again. */
export interface Answering {
  operation: OperationName | 'UploadImage' | 'all';
  delayMs?: number;
  errNo?: number;
  errTips?: string;
  /** An HTTP status in place of a message. */
  status?: number;
  /** For so many requests only. */
  times?: number;
}

/** What the account service (the host) tells the server about a user. */
export interface Profile {
  nickName?: string;
  phone?: string;
  avatarUrl?: string;
  gender?: number;
}

export interface Orders {
  /** Forgets all users and all changed answers of this browser profile. */
  reset?: boolean;
  answering?: Answering;
  /** For the user `userId`. */
  profile?: Profile;
  /** Puts a new notice for `userId` on these channels and gives the message that the long connection must deliver. */
  notify?: number[];
  userId?: string;
}

/** The text fields of a long-connection message, as the server pushes them. */
export interface PushedMessage {
  msg_id: number;
  type: number;
  content: string;
}

export interface ReceivedRequest {
  operation: string;
  userId: string;
  request: Record<string, unknown>;
}

export async function steerServer(orders: Orders): Promise<{ pushed?: PushedMessage }> {
  const response = await fetch('/sample/control', { method: 'POST', body: JSON.stringify(orders) });
  if (!response.ok) throw new Error(`The sample server refused: ${await response.text()}`);
  return response.json();
}

/** The operations asked so far, oldest first. */
export async function receivedRequests(): Promise<ReceivedRequest[]> {
  return (await fetch('/sample/control')).json();
}
