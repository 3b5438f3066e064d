/** What the server operations need of an RPC client. */
import type { Part } from '@/packages/vt_network';

/** A message that can be sent. */
export interface Encodable {
  encode(): Uint8Array;
}

export type HttpMethod = 'GET' | 'POST';
export type Parser<T> = (bytes: Uint8Array) => T;

export abstract class MivoClient {
  /** Calls a server operation. Resolves with `undefined` on any failure. */
  abstract invoke<T>(
    service: string,
    method: string,
    path: string,
    httpMethod: HttpMethod,
    query: Record<string, string> | undefined,
    request: Encodable | undefined,
    parser: Parser<T>,
  ): Promise<T | undefined>;

  abstract invokeMultiPart<T>(path: string, parts: Part[], parser: Parser<T>): Promise<T | undefined>;
}
