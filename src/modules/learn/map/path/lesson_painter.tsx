/** Draws the path between two nodes of the learning map and cuts it off above and below its box. */
import { cssColor, type Point } from '@/toolkit';

export interface LessonPainterProps {
  /** End, two control points, end; with any other number there is no path. */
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
