/** Validates a host reply: rejects on a wrong type, and resolves with `undefined` for null. */
import { isMap } from './fields';

interface ReplyTypes {
  text: string;
  bool: boolean;
  int: number;
  map: Record<string, any>;
}

/**
 * The mapped type demands a test for each key of `ReplyTypes`, so a type added there without one
 * doesn't compile.
 */
const tests: { [K in keyof ReplyTypes]: (reply: unknown) => boolean } = {
  text: (reply) => typeof reply === 'string',
  bool: (reply) => typeof reply === 'boolean',
  // An integer too large for an exact number arrives as a `bigint`, so both forms pass; 3.5
  // doesn't.
  int: (reply) => typeof reply === 'bigint' || Number.isInteger(reply),
  map: isMap,
};

export async function replyOf<K extends keyof ReplyTypes>(
  type: K,
  call: Promise<unknown>,
): Promise<ReplyTypes[K] | undefined> {
  const reply = await call;
  if (reply === null || reply === undefined) return undefined;
  if (!tests[type](reply)) throw new TypeError(`The host answered with a ${typeof reply} in place of a ${type}`);
  // Callers get a number whichever form arrived.
  return (type === 'int' ? Number(reply) : reply) as ReplyTypes[K];
}
