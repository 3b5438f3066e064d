/** Pieces that change how their child, or what lies behind it, is seen, not how it is laid out. */
import type { CSSProperties, ReactNode } from 'react';
import { cssGradient, type LinearGradient } from './decoration';
import { type Alignment, type Corners, cssCorners, cssEdges, cssPoint, type Edges } from './geometry';
import { type PieceProps, piece } from './piece';

export function Opacity(props: PieceProps & { opacity: number }) {
  return piece(props, 'tk-one', { opacity: props.opacity });
}

export interface TransformProps extends PieceProps {
  scale?: number;
  /** In place of `scale`; -1 mirrors. */
  scaleX?: number;
  scaleY?: number;
  /** In degrees, clockwise. */
  rotate?: number;
  /** In logical pixels. */
  x?: number;
  y?: number;
  /** What stays in its place, by default the middle. */
  alignment?: Alignment;
}

/** Moves after turning, and turns after scaling. */
export function Transform(props: TransformProps) {
  const { scale = 1, scaleX = scale, scaleY = scale, rotate = 0, x = 0, y = 0, alignment } = props;
  return piece(props, 'tk-one', {
    transform: `translate(${x}px,${y}px) rotate(${rotate}deg) scale(${scaleX},${scaleY})`,
    transformOrigin: alignment && cssPoint(alignment),
  });
}

/** Cuts to an ellipse. For round corners there is `clip` of `Box`. */
export function ClipOval(props: PieceProps) {
  return piece(props, 'tk-one tk-clip', { borderRadius: '50%' });
}

/** Cuts along the box, or along a rectangle that lies so far inside it; negative insets leave room outside. */
export function ClipRect(props: PieceProps & { insets?: Edges }) {
  const { insets = 0 } = props;
  const edges = cssEdges(insets);
  return piece(props, 'tk-one', { clipPath: `inset(${typeof edges === 'number' ? `${edges}px` : edges})` });
}

/** Blurs what lies behind the child. */
export function BackdropBlur(props: PieceProps & { sigma: number; radius?: Corners }) {
  const blur = `blur(${props.sigma}px)`;
  const borderRadius = props.radius === undefined ? undefined : cssCorners(props.radius);
  return piece(props, 'tk-one tk-blur', { backdropFilter: blur, WebkitBackdropFilter: blur, borderRadius });
}

/** Shows the child as far as the gradient is opaque; its colours do not matter. */
export function OpacityMask(props: PieceProps & { gradient: LinearGradient }) {
  return piece(props, 'tk-one', { WebkitMaskImage: cssGradient(props.gradient) });
}

/** While it cannot be seen the child keeps its room and its state, and takes no touches. */
export function Visibility({ visible, children }: { visible: boolean; children?: ReactNode }) {
  return (
    <div className={`tk-one${visible ? '' : ' tk-hidden'}`} data-ignore={!visible || undefined}>
      {children}
    </div>
  );
}

const offstage: CSSProperties = { position: 'absolute', width: 'max-content' };

/** While offstage the child is laid out and can be measured, but takes no room and cannot be seen. */
export function Offstage(props: PieceProps & { offstage: boolean }) {
  if (!props.offstage) return piece(props, 'tk-one');
  return piece(props, 'tk-one tk-hidden', offstage);
}
