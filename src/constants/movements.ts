/** The design's easing curves and springs, shared so that animations are consistent across the app. */
import { cubic, type SpringDescription } from '@/toolkit';

/** Ease-out, for entering, leaving and colour changes. */
export const swiftCurve = cubic(0.4, 0.8, 0.74, 1);

/** A strong ease-out, for sliding and scrolling over a long way. */
export const riseCurve = cubic(0.32, 0.94, 0.6, 1);

/** Ease-in-out, for moving between two positions. */
export const smoothCurve = cubic(0.48, 0.04, 0.52, 0.96);

/** Overshoots slightly. */
export const gentleSpring: SpringDescription = { mass: 1, stiffness: 235.9, damping: 21.43 };

/** Overshoots strongly. */
export const livelySpring: SpringDescription = { mass: 1, stiffness: 257.14, damping: 16.86 };
