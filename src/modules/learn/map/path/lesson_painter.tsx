/** Draws the path between two nodes of the learning map, clipped vertically to its box. */
import { cssColor, type Point } from '@/toolkit';

export interface LessonPainterProps {
  /** The four points of a cubic Bézier curve; any other count draws nothing. */
  points: readonly Point[];
  color: number;
  width: number;
}

export function LessonPainter({ points, color, width }: LessonPainterProps) {
  if (points.length !== 4) return null;
  const [from, ...curve] = points.map(({ x, y }) => `${x} ${y}`);
  return (
    <svg className="learn-path" aria-hidden="true">
      <path
        d={`M${from}C${curve.join(' ')}`}
        fill="none"
        stroke={cssColor(color)}
        strokeWidth={width}
        strokeLinecap="round"
      />
    </svg>
  );
}
