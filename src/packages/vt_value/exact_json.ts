/** JSON that contains 64-bit ids. `JSON.parse` rounds them to another id, and `JSON.stringify` rejects a `bigint`. */
import { parseJsonObject } from './json_object';

const STRING_OR_NUMBER = /"(?:[^"\\]|\\.)*"|-?(?:0|[1-9]\d*)(?:\.\d+)?(?:[eE][+-]?\d+)?/g;

/** Like `parseJsonObject`, but integers beyond the safe range become `bigint`s. */
export function parseExactJsonObject(text: unknown): Record<string, any> | undefined {
  if (typeof text !== 'string' || !parseJsonObject(text)) return undefined;
  // A reviver can't see a number's source text in the supported web views, so each number is replaced by its index.
  const literals: string[] = [];
  const indexed = text.replace(STRING_OR_NUMBER, (token) =>
    token.startsWith('"') ? token : String(literals.push(token) - 1),
  );
  return JSON.parse(indexed, (_, value) => (typeof value === 'number' ? exactNumber(literals[value]) : value));
}

function exactNumber(literal: string): number | bigint {
  return /^-?\d+$/.test(literal) && !Number.isSafeInteger(Number(literal)) ? BigInt(literal) : Number(literal);
}

/** Serialises plain data, writing `bigint`s as JSON numbers. */
export function stringifyExactJson(value: unknown): string {
  if (typeof value === 'bigint') return String(value);
  if (Array.isArray(value)) return `[${value.map(stringifyExactJson).join(',')}]`;
  if (typeof value !== 'object' || value === null) return JSON.stringify(value ?? null);
  const members = Object.entries(value)
    .filter(([, member]) => member !== undefined)
    .map(([key, member]) => `${JSON.stringify(key)}:${stringifyExactJson(member)}`);
  return `{${members.join(',')}}`;
}
