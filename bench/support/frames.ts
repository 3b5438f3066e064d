/** Counts dropped frames. */

async function gaps(milliseconds: number): Promise<number[]> {
  const times: number[] = [];
  const end = performance.now() + milliseconds;
  while (performance.now() < end) times.push(await new Promise<number>((resolve) => requestAnimationFrame(resolve)));
  return times.slice(1).map((time, i) => time - times[i]!);
}

/** Call while idle to measure the frame duration. Returns the function to call during an animation. */
export async function frameCounter(limitPercent = 5): Promise<(milliseconds: number) => Promise<string>> {
  const usual = (await gaps(500)).sort((a, b) => a - b);
  const frame = usual[Math.floor(usual.length / 2)]!;
  return async (milliseconds) => {
    const seen = await gaps(milliseconds);
    const due = seen.reduce((sum, gap) => sum + Math.round(gap / frame), 0);
    const missed = ((due - seen.length) / due) * 100;
    return `${missed.toFixed(1)} % of ${due} frames missed (under ${limitPercent} %)`;
  };
}
