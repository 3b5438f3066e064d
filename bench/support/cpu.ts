/** How many times slower a cheap phone is than the machine that measures. */
export const SLOW_PHONE = 6;

/** Throttles the CPU for the rest of this measurement. `tools/bench.mjs` provides the function. */
export function slowDownCpu(): Promise<void> {
  return (globalThis as any).setCpuThrottlingRate(SLOW_PHONE);
}
