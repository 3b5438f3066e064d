/** Keeps the last console lines for error reports. */
import { debugPrint, debugPrinter } from '@/platform';

const MAX_LINES = 100;
const recordedLogs: string[] = [];

function recordLogToQueue(line: string): void {
  if (recordedLogs.length >= MAX_LINES) recordedLogs.shift();
  recordedLogs.push(line);
}

export function copyRecordedLogs(): string[] {
  return [...recordedLogs];
}

/** Starts recording console output. */
export function recordConsole(): void {
  for (const method of ['log', 'warn', 'error'] as const) {
    const print = console[method].bind(console);
    console[method] = (...values: unknown[]) => {
      print(...values);
      recordLogToQueue(values.map(String).join(' '));
    };
  }
}

/** Sends debug lines to the record only, not to the console. */
export function divertDebugLines(): void {
  debugPrinter.print = recordLogToQueue;
}

export function printToConsole(text: string): void {
  for (const line of text.split('\n')) debugPrint(`-${line}`);
}
