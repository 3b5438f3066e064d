/** What all layout pieces share: one element each, its style made in one go, a key for those who measure it. */
import { type CSSProperties, createElement, type ReactElement, type ReactNode } from 'react';
import type { GlobalKey } from '../core/global_key';

export interface PieceProps {
  /** Gives the laid-out box while the piece is shown. */
  globalKey?: GlobalKey<any>;
  children?: ReactNode;
}

export function piece(props: PieceProps, className: string, style?: CSSProperties): ReactElement {
  return createElement('div', { className, style, ref: props.globalKey?.takeElement }, props.children);
}
