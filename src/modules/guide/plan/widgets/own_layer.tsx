import { AnimatedBuilder, type AnimatedBuilderProps, PositionedFill } from '@/toolkit';

const ISOLATED = { contain: 'size layout style', willChange: 'transform' } as const;

/**
 * Fills the enclosing stack with content that changes during a drag. It is rendered, laid out and painted without the
 * page around it, which would take longer than a frame on a slow phone.
 */
export function OwnLayer(props: AnimatedBuilderProps) {
  // Two elements: Chromium never lays out a grid's own child by itself, and a stack is a grid.
  return (
    <PositionedFill>
      <div className="tk-fill" style={ISOLATED}>
        <AnimatedBuilder {...props} />
      </div>
    </PositionedFill>
  );
}
