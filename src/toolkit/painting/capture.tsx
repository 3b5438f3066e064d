/** Screenshots of views. */
import type { GlobalKey } from '../core/global_key';
import { type PieceProps, piece } from '../layout/piece';

/** Marks a subtree that `captureView` can capture through its key. */
export function RepaintBoundary(props: PieceProps) {
  return piece(props, 'tk-one tk-boundary');
}

/** Captures the key's `RepaintBoundary` as a PNG. Rejects if it is not mounted. */
export async function captureView(key: GlobalKey, pixelRatio: number): Promise<Uint8Array> {
  const { element } = key;
  if (!element?.isConnected || !element.classList.contains('tk-boundary')) {
    throw new Error('The view to capture is not a mounted RepaintBoundary');
  }
  const { domToBlob } = await import('modern-screenshot');
  const picture = await domToBlob(element, { scale: pixelRatio });
  return new Uint8Array(await picture.arrayBuffer());
}
