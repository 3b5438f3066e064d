/** Components driven by an animation from 0 to 1, without re-rendering. */
import type { ReactNode } from 'react';
import { type Alignment, cssPoint } from '../layout/geometry';
import type { Animation } from './controller';
import { Moving } from './moving';

interface FollowingProps {
  by: Animation<number>;
  children?: ReactNode;
}

export function FadeTransition({ by, children }: FollowingProps) {
  return (
    <Moving by={by} className="tk-one" style={() => ({ opacity: by.value })}>
      {children}
    </Moving>
  );
}

export function ScaleTransition({ by, alignment, children }: FollowingProps & { alignment?: Alignment }) {
  const transformOrigin = alignment ? cssPoint(alignment) : '50% 50%';
  return (
    <Moving by={by} className="tk-one" style={() => ({ transform: `scale(${by.value})`, transformOrigin })}>
      {children}
    </Moving>
  );
}

export interface SizeTransitionProps extends FollowingProps {
  /** The edge of the child that is revealed first. */
  alignment?: 'start' | 'center' | 'end';
}

/** Takes a fraction of its child's height and clips the rest. */
export function SizeTransition({ by, alignment = 'start', children }: SizeTransitionProps) {
  return (
    <Moving by={by} className="tk-reveal" style={() => ({ gridTemplateRows: `${Math.max(0, by.value)}fr` })}>
      <div className="tk-clip" style={{ justifyContent: alignment }}>
        {children}
      </div>
    </Moving>
  );
}
