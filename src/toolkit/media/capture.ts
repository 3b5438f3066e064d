/** Pictures of what the app shows. */
import { toBlob } from 'html-to-image';
import type { GlobalKey } from '../core/global_key';

/** The layout piece under the key, as PNG. Fails when it is not shown. */
export async function captureView(key: GlobalKey, pixelRatio: number): Promise<Uint8Array> {
  if (!key.element?.isConnected) throw new Error('There is no such view to take a picture of');
  const picture = await toBlob(key.element, { pixelRatio });
  if (!picture) throw new Error('The picture of the view is empty');
  return new Uint8Array(await picture.arrayBuffer());
}
