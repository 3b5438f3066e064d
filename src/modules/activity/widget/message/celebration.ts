/** The animations beside a praise. They grow with the number of right answers in a row. */
import { preloadAnimation } from '@/toolkit';

const CELEBRATION_COUNT = 6;

/** Longer streaks get any celebration but the first. */
export function celebrationFor(streak: number): number {
  return streak <= CELEBRATION_COUNT ? streak : 2 + Math.floor(Math.random() * (CELEBRATION_COUNT - 1));
}

export const celebrationPath = (celebration: number) => `assets/lottie/activity/correct${celebration}/data.json`;

/** Call while nothing moves. */
export const preloadCelebration = () => preloadAnimation(celebrationPath(1));
