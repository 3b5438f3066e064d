/** A words book of 5,000 words with explanations of one to three lines: opening it, jumping by letter and scrolling. */
import { flushSync } from 'react-dom';
import { WordsBookList } from '@/modules/wordsbook/list/words_book_list';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfGetMyVocabularyList, VocabularyProfile } from '@/protocol/common';
import { Navigator, PageRoute, runApp, ScreenMedia } from '@/toolkit';
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';
import { tap } from './support/touch';

const WORDS = 5000;
const SCROLL_MS = 5000;
const SCROLL_PIXELS_PER_MS = 1.5;
const LETTERS = 'abcdefghijklmnopqrstuvwxyz';

/**
 * Since 7 and 26 share no factor, 26 words in a row begin with 26 different letters: the first is
 * `aworda`, the second `hwordb`. The explanation is repeated one to four times, and each word is
 * 2,000 s older than the one before.
 */
const profiles = Array.from({ length: WORDS }, (_, i) =>
  VocabularyProfile.from({
    vocabularyId: BigInt(i + 1),
    spell: `${LETTERS[(i * 7) % 26]}word${LETTERS[i % 23]}`,
    explain: `n. 第 ${i} 个词的释义；（书的）护封，短上衣 `.repeat(1 + (i % 4)),
    favorTime: BigInt(Date.now() - i * 2_000_000),
  }),
);

const frame = () => new Promise<number>((resolve) => requestAnimationFrame(resolve));
/**
 * Finds the last element in document order whose whole text equals `text`, or undefined.
 */
const textNode = (text: string) =>
  [...document.querySelectorAll('.tk-text')].findLast((one) => one.textContent === text);

export async function run(): Promise<void> {
  debugPrinter.print = () => {};
  let lastAnswerAt = 0;
  fakeServer(fakeHost({ tallyo: { onEventV3: () => null } }), {
    async GetMyVocabularyList({ offset, count }) {
      await new Promise((resolve) => setTimeout(resolve, 200));
      const data = profiles.slice(offset, offset + count);
      // Taken after the delay and the slicing, and overwritten by each answer, so the time of the
      // last one remains.
      lastAnswerAt = performance.now();
      return RespOfGetMyVocabularyList.from({ errNo: 0, data, total: WORDS, hasMore: offset + count < WORDS });
    },
  });
  const missedIn = await frameCounter(2);
  runApp(
    <ScreenMedia>
      <Navigator initialRoutes={() => [new PageRoute(() => <WordsBookList />)]} />
    </ScreenMedia>,
  );
  while (!textNode(`共${WORDS}个词汇`)) await frame();
  // Animation callbacks run before their frame is painted, so one more frame lets the total be
  // painted before the time is read.
  await frame();
  console.log(
    `5,000 words shown: ${Math.round(performance.now() - lastAnswerAt)} ms after the last answer (at most 200)`,
  );

  tap(document.querySelector('[aria-label=更多]')!);
  await missedIn(500);
  tap(textNode('按字母排序')!);
  await missedIn(500);
  const list = document.querySelector('.tk-scroll')!;
  const jumps: number[] = [];
  for (const letter of 'MCXHRAUEP') {
    const target = textNode(letter)!;
    const begin = performance.now();
    // `flushSync` commits the React updates that the tap makes, and reading the rectangle
    // afterwards forces layout, so both count in the jump's time.
    flushSync(() => tap(target));
    list.getBoundingClientRect();
    jumps.push(performance.now() - begin);
    if (!list.textContent.includes(`${letter.toLowerCase()}word`)) throw new Error(`The list is not at ${letter}`);
    await missedIn(200);
  }
  // Of the nine sorted times this is index 4, the middle one.
  const median = jumps.sort((a, b) => a - b)[jumps.length >> 1]!;
  console.log(`a jump by the index: ${median.toFixed(1)} ms (at most 16)`);

  await slowDownCpu();
  // Not awaited yet: the count has to run while the loop below scrolls.
  const missed = missedIn(SCROLL_MS);
  const [start, from] = [await frame(), list.scrollTop];
  for (let elapsed = 0; elapsed < SCROLL_MS; elapsed = (await frame()) - start) {
    // The position follows the frame's time, not the number of frames: 100 ms after the start it
    // is 150 px further down, however many frames were missed.
    list.scrollTop = from + elapsed * SCROLL_PIXELS_PER_MS;
  }
  console.log(`scrolling at 1,500 px/s, CPU ${SLOW_PHONE} times slower: ${await missed}`);
}
