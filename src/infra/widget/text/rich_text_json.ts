/** Lenient parser for the server's rich text format. Entries it doesn't understand are skipped. */

export interface Operation {
  insert: string;
  /** Only numbers written with a fraction or an exponent are kept; integer literals become `false`. */
  attributes?: Record<string, unknown>;
}

/** Returns undefined if `json` is not a JSON array. */
export function readOperations(json?: string | null): Operation[] | undefined {
  if (!json) return [];
  let decoded: unknown;
  try {
    decoded = JSON.parse(withoutWholeNumbers(json));
  } catch {
    return undefined;
  }
  if (decoded === null) return [];
  if (!Array.isArray(decoded)) return undefined;
  return decoded
    .filter((entry) => typeof entry?.insert === 'string')
    .map(({ insert, attributes }) => ({ insert, attributes: isObject(attributes) ? attributes : undefined }));
}

const isObject = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

/** `JSON.parse` can't tell 16 from 16.0, but only 16.0 is a valid size. */
function withoutWholeNumbers(json: string): string {
  return json.replace(/"(?:[^"\\]|\\.)*"|-?\d[\d.eE+-]*/g, (token) =>
    /^-?(?:0|[1-9]\d*)$/.test(token) ? 'false' : token,
  );
}
