/**
 * One frame loop for everything that moves. All ticks of a frame run first, then the views that they changed are
 * drawn once, still within that frame.
 */
import { flushSync } from 'react-dom';
import { callAll } from '../core/errors';

type Tick = (now: number) => void;

const ticks = new Set<Tick>();
let frame = 0;

function runFrame(now: number): void {
  frame = 0;
  flushSync(() => callAll(ticks, now));
  if (ticks.size > 0 && frame === 0) frame = requestAnimationFrame(runFrame);
}

/** Calls `tick` with the frame's time in milliseconds in every frame until the returned function is called. */
export function everyFrame(tick: Tick): () => void {
  const own: Tick = (now) => tick(now);
  ticks.add(own);
  if (frame === 0) frame = requestAnimationFrame(runFrame);
  return () => ticks.delete(own);
}
