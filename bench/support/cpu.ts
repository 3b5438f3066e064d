/** Throttles the CPU for the rest of this measurement. `tools/bench.mjs` provides the function. */
export function slowDownCpu(rate: number): Promise<void> {
  return (globalThis as any).setCpuThrottlingRate(rate);
}
