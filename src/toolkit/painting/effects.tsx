/** Pieces that change how their child, or what lies behind it, is painted. */
import { cssGradient, type LinearGradient } from '../layout/decoration';
import { type Corners, cssCorners } from '../layout/geometry';
import { type PieceProps, piece } from '../layout/piece';

/** Blurs what lies behind the child. */
export function BackdropBlur(props: PieceProps & { sigma: number; radius?: Corners }) {
  const blur = `blur(${props.sigma}px)`;
  const borderRadius = props.radius === undefined ? undefined : cssCorners(props.radius);
  return piece(props, 'tk-one tk-blur', { backdropFilter: blur, WebkitBackdropFilter: blur, borderRadius });
}

/** Shows the child as far as the gradient is opaque; its colours do not matter. */
export function OpacityMask(props: PieceProps & { gradient: LinearGradient }) {
  const maskImage = cssGradient(props.gradient);
  return piece(props, 'tk-one', { maskImage, WebkitMaskImage: maskImage });
}

/** A part of the page that can be taken as a picture by its key. */
export function RepaintBoundary(props: PieceProps) {
  return piece(props, 'tk-one tk-boundary');
}
