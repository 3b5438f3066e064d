/** A list without React and the toolkit. Its dropped frames tell a busy machine from a slow app. */
import { SLOW_PHONE, slowDownCpu } from './cpu';

const ROWS = 2000;
const SCROLL_MS = 2000;
const PIXELS_PER_MS = 1.5;

/** Scrolls the list on a slow phone and prints the missed frames. Call before the app starts. */
export async function scrollPlainList(missedIn: (milliseconds: number) => Promise<string>): Promise<void> {
  const list = document.createElement('div');
  list.style.cssText = 'position: fixed; inset: 0; overflow: auto; background: white';
  for (let i = 0; i < ROWS; i++) {
    const row = list.appendChild(document.createElement('div'));
    row.style.height = '72px';
    row.textContent = `第 ${i} 课：Could I have a coffee, please?`;
  }
  document.body.append(list);
  await missedIn(300);
  await slowDownCpu();
  const missed = missedIn(SCROLL_MS);
  const start = performance.now();
  for (let elapsed = 0; elapsed < SCROLL_MS; elapsed = performance.now() - start) {
    await new Promise(requestAnimationFrame);
    list.scrollTop = elapsed * PIXELS_PER_MS;
  }
  console.log(`  for comparison, a plain list, CPU ${SLOW_PHONE} times slower: ${await missed}`);
  await slowDownCpu(1);
  list.remove();
  // Its garbage would otherwise be collected while the app is measured.
  await (globalThis as any).countAfterGarbageCollection();
}
