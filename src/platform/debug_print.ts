import { redact } from './redact';

/** The debug log. Start-up replaces the printer: outside project mode, lines are recorded for reports or dropped. */
export const debugPrinter = {
  print(line: string): void {
    console.log(line);
  },
};

export function debugPrint(line: unknown): void {
  debugPrinter.print(redact(String(line)));
}
