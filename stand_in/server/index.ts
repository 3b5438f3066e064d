/** The sample server: answers the app's operations on the address that serves the app. */
import type { IncomingMessage, ServerResponse } from 'node:http';

export function handle(_request: IncomingMessage, _response: ServerResponse, next: () => void): void {
  next();
}
