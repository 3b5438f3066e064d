/** The walk's entry point in the page. The app only loads once the browser runs on the walk's clock. */
import type { Episode } from '../episode';
import { Clock } from './clock';
import { Random } from './random';
import { tameBrowser } from './tame_browser';

/** Starts the app and walks on until the episode is over or the app has to restart. */
async function walk(episode: Episode): Promise<Episode> {
  const clock = new Clock(episode.time);
  const random = new Random(episode.random);
  tameBrowser(clock, new Random(episode.random + 1));
  const { Walker } = await import('./walker');
  await new Walker(episode, clock, random).run();
  return { ...episode, time: clock.now, random: random.state };
}

Object.assign(globalThis, { walk });
