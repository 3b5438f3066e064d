/** The design's ways to move. Effects share them, so that the whole app moves alike. */
import { cubic, type SpringDescription } from '@/toolkit';

/** Fast at first: what comes, goes or changes its colour. */
export const swiftCurve = cubic(0.4, 0.8, 0.74, 1);

/** Slow at both ends: what goes from one place to another. */
export const smoothCurve = cubic(0.48, 0.04, 0.52, 0.96);

/** Swings a little beyond its end. */
export const gentleSpring: SpringDescription = { mass: 1, stiffness: 235.9, damping: 21.43 };

/** Swings well beyond its end. */
export const livelySpring: SpringDescription = { mass: 1, stiffness: 257.14, damping: 16.86 };
