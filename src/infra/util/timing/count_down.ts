import type { Owner } from '@/toolkit';

/** Calls `onTick` once a second with the seconds left, last with 0. It stops early when `owner` is disposed. */
export function countDown(owner: Pick<Owner, 'after'>, seconds: number, onTick: (secondsLeft: number) => void): void {
  if (seconds <= 0) return;
  owner.after(1000, () => {
    countDown(owner, seconds - 1, onTick);
    onTick(seconds - 1);
  });
}
