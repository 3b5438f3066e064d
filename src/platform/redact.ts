import { isMap } from './fields';

/**
 * The value of a token or key in a query, a JSON text or a printed map. A web page may get the session token in its
 * URL, and that URL may in turn be a parameter of a route.
 */
const SECRET = /((?:token|session_?key|access_?key)(?:=|%(?:25)*3D|\\*"\s*:\s*\\*"|:\s*))[^&\s"\\]+/gi;
/**
 * A mainland mobile number, also after a percent-encoded character, or any number with a calling code. Longer runs of
 * digits are ids and timestamps.
 */
const PHONE_NUMBER = /(?:\+|%(?:25)*2B)\d{8,15}\b|(\b|%(?:25)*[\dA-F]{2})1[3-9]\d{9}\b/gi;

/** Masks session tokens and phone numbers in a text for a log. URLs and the account SDK's messages can hold them. */
export function redact(text: string): string {
  return text.replace(SECRET, '$1***').replace(PHONE_NUMBER, '$1***');
}

/** Redacts every string in a value that can travel over a channel. */
export function redactAll<T>(value: T): T;
export function redactAll(value: unknown): unknown {
  if (typeof value === 'string') return redact(value);
  if (Array.isArray(value)) return value.map(redactAll);
  if (!isMap(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, redactAll(item)]));
}
