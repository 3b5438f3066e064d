/** Minimal HTTP helpers for the sample server. */
import type { IncomingMessage, ServerResponse } from 'node:http';

const LARGEST_BODY = 20_000_000;

/**
 * The handle middleware answers with this status; an error of another class becomes a 500.
 */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

export async function readBody(request: IncomingMessage): Promise<Uint8Array<ArrayBuffer>> {
  const pieces: Uint8Array[] = [];
  let size = 0;
  for await (const piece of request) {
    size += piece.length;
    // Checked before the piece is kept, so the pieces held never exceed 20,000,000 bytes; a body
    // of exactly that size still passes.
    if (size > LARGEST_BODY) throw new HttpError(413, 'The request is too large');
    pieces.push(piece);
  }
  // Copies the joined pieces into a plain array with its own buffer; an empty body gives length 0.
  return new Uint8Array(Buffer.concat(pieces));
}

export function send(response: ServerResponse, type: string, body: string | Uint8Array, status = 200): void {
  response.writeHead(status, { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' });
  response.end(body);
}

export function sendJson(response: ServerResponse, value: unknown): void {
  send(response, 'application/json', JSON.stringify(value));
}
