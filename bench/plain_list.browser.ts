/** A list without React and the toolkit, on a slow phone. */
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';

const ROWS = 2000;
const SCROLL_MS = 2000;
const PIXELS_PER_MS = 1.5;

/**
 * The list is 2,000 × 72 = 144,000 px high and the scroll covers about 3,000 px, so it never
 * reaches the end.
 */
export async function run(): Promise<void> {
  const list = document.createElement('div');
  list.style.cssText = 'position: fixed; inset: 0; overflow: auto; background: white';
  for (let i = 0; i < ROWS; i++) {
    const row = list.appendChild(document.createElement('div'));
    row.style.height = '72px';
    row.textContent = `第 ${i} 课：Could I have a coffee, please?`;
  }
  document.body.append(list);
  // Measures the usual frame duration, so it must finish before the CPU is slowed down.
  const missedIn = await frameCounter(2);
  await slowDownCpu();
  // Not awaited yet: the counting has to run while the loop below scrolls.
  const missed = missedIn(SCROLL_MS);
  const start = performance.now();
  for (let elapsed = 0; elapsed < SCROLL_MS; elapsed = performance.now() - start) {
    await new Promise(requestAnimationFrame);
    list.scrollTop = elapsed * PIXELS_PER_MS;
  }
  console.log(`  for comparison, a plain list, CPU ${SLOW_PHONE} times slower: ${await missed}`);
}
