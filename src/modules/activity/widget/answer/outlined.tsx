import type { ReactNode } from 'react';
import { type BorderSide, cssColor } from '@/toolkit';

/** Clips its child to rounded corners and paints a border over it. Unlike a box's border, this one takes no room. */
export function Outlined({ radius, border, children }: { radius: number; border?: BorderSide; children: ReactNode }) {
  const boxShadow = border && `inset 0 0 0 ${border.width ?? 1}px ${cssColor(border.color)}`;
  return (
    <div className="tk-one tk-clip" style={{ position: 'relative', borderRadius: radius }}>
      {children}
      {border && (
        <div style={{ position: 'absolute', inset: 0, borderRadius: radius, boxShadow, pointerEvents: 'none' }} />
      )}
    </div>
  );
}
