import { parseJsonObject } from '@/packages/vt_value';

/** Event parameters that web pages hand over as JSON text. */
export class EventLogUtil {
  /** Nothing when the text holds no JSON object. */
  static createJsonObject(text?: string | null): Record<string, unknown> | undefined {
    return parseJsonObject(text);
  }
}
