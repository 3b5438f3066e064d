/** The props that all layout pieces share, and the helper that renders their element. */
import { type CSSProperties, createElement, type ReactElement, type ReactNode } from 'react';
import type { GlobalKey } from '../core/global_key';

export interface PieceProps {
  /** Exposes the element and its box while the piece is mounted. */
  globalKey?: GlobalKey<any>;
  children?: ReactNode;
}

export function piece(props: PieceProps, className: string, style?: CSSProperties): ReactElement {
  return createElement('div', { className, style, ref: props.globalKey?.takeElement }, props.children);
}
