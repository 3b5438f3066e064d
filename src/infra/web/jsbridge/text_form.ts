/** A JSON value from a page as text: a string as it is, anything else as JSON, and a missing value as "null". */
export function textForm(value: unknown): string {
  return typeof value === 'string' ? value : JSON.stringify(value ?? null);
}
