/** Runs episodes in a few browser tabs until the steps are done, and prints what they found and reached. */
import { writeFile } from 'node:fs/promises';
import { type Browser, chromium } from 'playwright';
import { chromiumOptions } from '../tools/set_up.mjs';
import { type Category, type Episode, FAILURE_KINDS, type Failure, newEpisode, START_TIME } from './episode';
import { fakeDate } from './fake_date';
import { Tab } from './tab';

export interface WalkOptions {
  /**
   * Together with an episode's number, this is what a replay needs to create the same episode
   * again.
   */
  seed: number;
  /**
   * A minimum for all workers together, since episodes under way are still finished.
   */
  steps: number;
  workers: number;
  /** Replays only this episode. */
  episode?: number;
}

/** A shorter walk is not expected to get everywhere. */
const STEPS_TO_REACH_EVERYTHING = 20_000;
/**
 * Counts lines of the log, so faults listed below an action use up some of them.
 */
const PRINTED_ACTIONS = 25;
const PROGRESS_EVERY_EPISODES = 10;

/** Resolves with whether the walk passed. */
export async function walk(url: string, options: WalkOptions): Promise<boolean> {
  // For the sample server, which runs in this process.
  fakeDate(() => START_TIME);
  const browser = await chromium.launch(chromiumOptions(['--disable-gpu']));
  try {
    // Episode numbers start at 1. A 0 counts as not given and starts the full walk.
    if (options.episode) return await replay(await Tab.open(browser, url), options.seed, options.episode);
    return await walkAll(browser, url, options);
  } finally {
    // Also runs when a worker throws, so that no browser process stays behind.
    await browser.close();
  }
}

async function replay(tab: Tab, seed: number, number: number): Promise<boolean> {
  const episode = await tab.play(newEpisode(seed, number));
  const failure = failureOf(episode);
  if (failure) await printFailure(tab, seed, episode);
  else console.log(`${episode.log.join('\n')}\nEpisode ${number} passed.`);
  return !failure;
}

async function walkAll(browser: Browser, url: string, { seed, steps, workers }: WalkOptions): Promise<boolean> {
  const began = performance.now();
  const seconds = () => Math.round((performance.now() - began) / 1000);
  // One queue for all workers. `shift` finishes before another worker can run, so each kind is
  // tried once.
  const sabotages = [...FAILURE_KINDS];
  const done: Episode[] = [];
  const walked = () => done.reduce((sum, { step }) => sum + step, 0);
  let started = 0;
  let detectorsFire = true;

  const work = async () => {
    const tab = await Tab.open(browser, url);
    for (let kind = sabotages.shift(); kind; kind = sabotages.shift()) {
      // Fixed at seed 1 and episode 1, whatever the options say. These episodes don't enter
      // `done`, so they add neither steps nor coverage.
      const noticed = failureOf(await tab.play(newEpisode(1, 1, kind)));
      // The kind has to match. A hang reported as another failure also makes the walk fail.
      if (noticed?.kind === kind) continue;
      detectorsFire = false;
      console.log(
        `A deliberate ${kind} was reported as: ${noticed ? `${noticed.kind}: ${noticed.detail}` : 'nothing'}`,
      );
    }
    // Only finished episodes count. With 1000 steps wanted and 950 done, each worker that gets
    // here starts one more episode, so the total ends above the target.
    while (walked() < steps) {
      // The number is raised before the wait, so no two workers play the same episode.
      const episode = await tab.play(newEpisode(seed, ++started));
      // Awaited before the tab plays on, because the screenshot needs the page as the failure left
      // it.
      if (failureOf(episode)) await printFailure(tab, seed, episode);
      if (done.push(episode) % PROGRESS_EVERY_EPISODES === 0) console.log(`${walked()} steps, ${seconds()} s`);
    }
  };
  await Promise.all(Array.from({ length: workers }, work));

  // `printCoverage` stands first so that its lists are printed for short walks too, where the
  // result is then ignored.
  const reachedAll = printCoverage(done) || steps < STEPS_TO_REACH_EVERYTHING;
  const failures = done.filter(failureOf).length;
  // `time` is in milliseconds, so a sum of 5,400,000 gives 1.5.
  const hours = (done.reduce((sum, { time }) => sum + time, 0) / 3_600_000).toFixed(1);
  const passed = detectorsFire && reachedAll && failures === 0;
  if (detectorsFire) console.log(`\nEach detector noticed its deliberate fault: ${FAILURE_KINDS.join(', ')}.`);
  console.log(
    `${passed ? 'PASSED' : 'FAILED'}: seed ${seed}, ${walked()} steps in ${done.length} episodes ` +
      `(${hours} h of the app's time) in ${seconds()} s, ${failures} failed${reachedAll ? '' : ', places were missed'}`,
  );
  return passed;
}

function failureOf({ outcome }: Episode): Failure | undefined {
  // An episode without an outcome also yields undefined here, but `Tab.play` doesn't return one.
  return outcome === 'passed' ? undefined : outcome;
}

async function printFailure(tab: Tab, seed: number, episode: Episode): Promise<void> {
  const { kind, detail } = failureOf(episode)!;
  const file = `.cache/walk/seed-${seed}-episode-${episode.number}`;
  // Comes before the log, since Playwright creates missing folders on the way to its file and
  // `writeFile` doesn't.
  await tab.screenshot(`${file}.png`);
  await writeFile(`${file}.log`, episode.log.join('\n'));
  const lines = [
    `\n✗ ${kind} (seed ${seed}, episode ${episode.number}, step ${episode.step}): ${detail}`,
    ...episode.log.slice(-PRINTED_ACTIONS),
    `Screenshot: ${file}.png, all actions: ${file}.log`,
    `Replay: npm run walk -- --seed ${seed} --episode ${episode.number}\n`,
  ];
  console.log(lines.join('\n'));
}

/** Lists each place with the number of episodes that reached it. Returns whether all required ones were reached. */
function printCoverage(episodes: Episode[]): boolean {
  // An episode that hung may lack the list, so the first one that has it serves for all.
  const required = episodes.find((episode) => episode.required)?.required;
  if (!required) return false;
  let reachedAll = true;
  for (const category of Object.keys(required) as Category[]) {
    // An episode holds each name once, so the number of repeats is the number of episodes: visits
    // a, b, a print as "a 2, b 1".
    const visits = episodes.flatMap(({ reached }) => reached[category]);
    const names = [...new Set(visits)].sort();
    const counted = names.map((name) => `${name} ${visits.filter((visit) => visit === name).length}`);
    console.log(`\nReached ${names.length} ${category}: ${counted.join(', ')}`);
    // Places reached beyond the required ones are printed above but don't affect the result.
    const missed = required[category].filter((name) => !names.includes(name));
    if (missed.length === 0) continue;
    reachedAll = false;
    console.log(`Missed ${category}: ${missed.join(', ')}`);
  }
  return reachedAll;
}
