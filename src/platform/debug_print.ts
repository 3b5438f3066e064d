/** The developers' console. Start-up swaps the printer: outside project mode its lines are kept for reports or dropped. */
export const debugPrinter = {
  print(line: string): void {
    console.log(line);
  },
};

export function debugPrint(line: unknown): void {
  debugPrinter.print(String(line));
}
