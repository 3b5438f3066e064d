/** Sends errors to the host's crash reporter. */
import { MethodChannel, redactAll, replyOf, unwatched } from '@/platform';

const channel = new MethodChannel('monitor');

interface ReportData {
  customData?: Record<string, string>;
  customLongData?: unknown;
}

export function reportDartError(error: string): void {
  void reportDartErrorDetails(error);
}

/** Resolves with the host's reply. A failure is only printed: reporting it would loop. */
export function reportDartErrorDetails(
  error: string,
  { customData, customLongData }: ReportData = {},
): Promise<boolean | undefined> {
  const call = channel.invoke('reportDartError', redactAll({ errorString: error, customData, customLongData }));
  return unwatched(replyOf('bool', call));
}
