/** An indeterminate circular progress indicator. */
import { type Color, cssColor } from '@/toolkit';

export interface CircularProgressProps {
  /** Width and height, including `padding`. */
  size: number;
  padding?: number;
  strokeWidth: number;
  color: Color;
  trackColor?: Color;
}

const forever = { iterations: Number.POSITIVE_INFINITY };

/** The ring rotates while `breathe` grows and shrinks its arc. */
function turn(ring: SVGSVGElement | null): void {
  ring?.animate({ rotate: ['0turn', '1turn'] }, { duration: 2000, ...forever });
}

function breathe(arc: SVGCircleElement | null): void {
  const frames = [
    { strokeDasharray: '2 98', strokeDashoffset: 0 },
    { strokeDasharray: '75 25', strokeDashoffset: -12 },
    { strokeDasharray: '2 98', strokeDashoffset: -98 },
  ];
  arc?.animate(frames, { duration: 1400, easing: 'ease-in-out', ...forever });
}

export function CircularProgress({ size, padding = 0, strokeWidth, color, trackColor }: CircularProgressProps) {
  const circle = { cx: size / 2, cy: size / 2, r: size / 2 - padding - strokeWidth / 2, fill: 'none', strokeWidth };
  return (
    <svg ref={turn} role="progressbar" width={size} height={size} style={{ flex: 'none' }}>
      {trackColor !== undefined && <circle {...circle} stroke={cssColor(trackColor)} />}
      <circle ref={breathe} {...circle} stroke={cssColor(color)} pathLength={100} />
    </svg>
  );
}
