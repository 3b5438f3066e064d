/** The server's format of rich texts, read with patience: what is not understood is left out. */

export interface Operation {
  insert: string;
  /** Numbers among them were written with a fraction or an exponent; whole ones count as nothing. */
  attributes?: Record<string, unknown>;
}

/** Nothing when the text is no JSON list. */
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

/** Once parsed, 16 and 16.0 are the same, but only 16.0 is a size. */
function withoutWholeNumbers(json: string): string {
  return json.replace(/"(?:[^"\\]|\\.)*"|-?\d[\d.eE+-]*/g, (token) =>
    /^-?(?:0|[1-9]\d*)$/.test(token) ? 'false' : token,
  );
}
