/** The control API for the phone page and the tests: they send orders to `POST /sample/control`. */
import type { OperationName } from '@/protocol/client/operations';
import type { User } from './world';

/** Overrides the response of one operation, or of all. An override with no effects restores the normal response. */
export interface Answering {
  operation: OperationName | 'UploadImage' | 'all';
  delayMs?: number;
  /** Responds with only this error number. */
  errNo?: number;
  errTips?: string;
  /** Responds with this HTTP status instead of a message. */
  status?: number;
  /** Overrides these fields in the normal response. */
  fields?: Record<string, string | number | boolean>;
  /** Leaves one field out of each normal response, or empties one list. The number, up to 2 ** 32, decides which. */
  leavesOut?: number;
  /** Limits the override to this many requests. */
  times?: number;
}

/** Orders about the user who asked last, by area. An area adds its own with `declare module '../control'`. */
// biome-ignore lint/suspicious/noEmptyInterface: the areas augment it
export interface AreaOrders {}

export type OrderHandlers = { [Area in keyof AreaOrders]?: (user: User, order: AreaOrders[Area]) => void };

/** Orders only apply to this browser profile; each profile has its own world. */
export interface Orders extends Partial<AreaOrders> {
  /** Clears all users and overrides. */
  reset?: boolean;
  answering?: Answering;
  /** Adds notices on these channels for the most recent user, and returns the push message's id. */
  notify?: number[];
}

/** `GET /sample/control` lists the requests so far, oldest first. */
export interface ReceivedRequest {
  operation: string;
  userId: string;
  request: Record<string, unknown>;
}

export async function steerServer(orders: Orders): Promise<{ messageId?: string }> {
  const response = await fetch('/sample/control', { method: 'POST', body: JSON.stringify(orders) });
  if (!response.ok) throw new Error(`The sample server refused: ${await response.text()}`);
  return response.json();
}
