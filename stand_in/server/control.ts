/** How the phone page and the tests steer the sample server: orders to `POST /sample/control`. */
import type { OperationName } from '@/protocol/client/operations';
import type { User } from './world';

/** Changes how one operation, or every one, answers. Without any effect it answers as usual again. */
export interface Answering {
  operation: OperationName | 'UploadImage' | 'all';
  delayMs?: number;
  /** Answers this error alone. */
  errNo?: number;
  errTips?: string;
  /** An HTTP status in place of a message. */
  status?: number;
  /** Puts these values into the usual answer. */
  fields?: Record<string, string | number | boolean>;
  /** For so many requests only. */
  times?: number;
}

/** Orders about the user who asked last, by area. An area adds its own with `declare module '../control'`. */
// biome-ignore lint/suspicious/noEmptyInterface: the areas augment it
export interface AreaOrders {}

export type OrderHandlers = { [Area in keyof AreaOrders]?: (user: User, order: AreaOrders[Area]) => void };

/** They hold for this browser profile only; others have a world of their own. */
export interface Orders extends Partial<AreaOrders> {
  /** Forgets all users and all changed answers. */
  reset?: boolean;
  answering?: Answering;
  /** Brings news on these notice channels to the user who asked last, and gives the id of the message about it. */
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
