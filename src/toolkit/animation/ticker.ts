/**
 * The frame loop shared by all animations. All ticks of a frame run first; the views they changed then render once, in
 * the same frame.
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

/** Calls `tick` on every frame with the frame's time in milliseconds. Returns the disposer. */
export function everyFrame(tick: Tick): () => void {
  const own: Tick = (now) => tick(now);
  ticks.add(own);
  if (frame === 0) frame = requestAnimationFrame(runFrame);
  return () => ticks.delete(own);
}
