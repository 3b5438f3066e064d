/** Pieces that change how their child or its backdrop is painted, without affecting layout. */
import type { ReactNode } from 'react';
import { cssGradient, type LinearGradient } from './decoration';
import { type Alignment, type Corners, cssCorners, cssPoint } from './geometry';
import { type PieceProps, piece } from './piece';

export function Opacity(props: PieceProps & { opacity: number }) {
  return piece(props, 'tk-one', { opacity: props.opacity });
}

export interface TransformProps extends PieceProps {
  scale?: number;
  /** Overrides `scale` horizontally; -1 mirrors. */
  scaleX?: number;
  /** In degrees, clockwise. */
  rotate?: number;
  /** In logical pixels. */
  x?: number;
  y?: number;
  /** The transform origin; defaults to the centre. */
  alignment?: Alignment;
}

/** Scales first, then rotates, then translates. */
export function Transform(props: TransformProps) {
  const { scale = 1, scaleX = scale, rotate = 0, x = 0, y = 0, alignment } = props;
  return piece(props, 'tk-one', {
    transform: `translate(${x}px,${y}px) rotate(${rotate}deg) scale(${scaleX},${scale})`,
    transformOrigin: alignment && cssPoint(alignment),
  });
}

/** Clips to an ellipse. For rounded corners use `Box` with `clip`. */
export function ClipOval(props: PieceProps) {
  return piece(props, 'tk-one tk-clip', { borderRadius: '50%' });
}

/** Blurs what lies behind the child. */
export function BackdropBlur(props: PieceProps & { sigma: number; radius?: Corners }) {
  const blur = `blur(${props.sigma}px)`;
  const borderRadius = props.radius === undefined ? undefined : cssCorners(props.radius);
  return piece(props, 'tk-one tk-blur', { backdropFilter: blur, WebkitBackdropFilter: blur, borderRadius });
}

/** Masks the child with the gradient's alpha channel. */
export function OpacityMask(props: PieceProps & { gradient: LinearGradient }) {
  return piece(props, 'tk-one', { WebkitMaskImage: cssGradient(props.gradient) });
}

/** A hidden child keeps its space and its state, and ignores touches. */
export function Visibility({ visible, children }: { visible: boolean; children?: ReactNode }) {
  return (
    <div className={`tk-one${visible ? '' : ' tk-hidden'}`} data-ignore={!visible || undefined}>
      {children}
    </div>
  );
}
