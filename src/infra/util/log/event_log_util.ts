import { parseJsonObject } from '@/packages/vt_value';

/** Parses the analytics parameters that web pages send as JSON. */
export class EventLogUtil {
  /** Returns undefined unless `text` is a JSON object. */
  static createJsonObject(text?: string | null): Record<string, unknown> | undefined {
    return parseJsonObject(text);
  }
}
