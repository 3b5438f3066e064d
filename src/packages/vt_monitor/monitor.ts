/** Sends errors to the host's crash reporter. */
import { MethodChannel, redactAll, replyOf, unwatched } from '@/platform';

const channel = new MethodChannel('monitor');

export interface ReportData {
  customData?: Record<string, string>;
  customLongData?: unknown;
}

interface Report extends ReportData {
  error: string;
}

/** Resolves with the host's reply. A failure is only printed: reporting it would loop. */
function reportDartErrorV2({ error, customData, customLongData }: Report): Promise<boolean | undefined> {
  const call = channel.invoke('reportDartError', redactAll({ errorString: error, customData, customLongData }));
  return unwatched(replyOf('bool', call));
}

export function reportDartError(error: string): void {
  void reportDartErrorV2({ error });
}

export function reportDartErrorDetails(error: string, data: ReportData = {}): Promise<boolean | undefined> {
  return reportDartErrorV2({ error, ...data });
}
