/** Makes pictures of encoded bytes, a few at a time so that a full page of them does not hold up the rest. */

/** A picture that the browser can draw: `src` is the address of its bytes until they are given back. */
export interface Codec {
  readonly src: string;
  readonly width: number;
  readonly height: number;
  /** Ends when the picture can be drawn at once. */
  decode(): Promise<void>;
  dispose(): void;
}

let currentFuture: Promise<Codec> | null = null;
let currentPendingTaskCount = 0;

/** None when the picture is no longer wanted once its turn has come. Fails with bytes that are no picture. */
export async function instantiateImageCodec(bytes: Uint8Array, isWanted: () => boolean): Promise<Codec | null> {
  while (currentFuture && currentPendingTaskCount > 1) await currentFuture.catch(() => {});
  if (!isWanted()) return null;
  const own = openPicture(bytes);
  currentFuture = own;
  currentPendingTaskCount++;
  try {
    return await own;
  } finally {
    currentPendingTaskCount--;
    if (currentFuture === own) currentFuture = null;
  }
}

async function openPicture(bytes: Uint8Array): Promise<Codec> {
  // A browser tells pictures by their first bytes, except for SVG, which it draws only under its name.
  const type = bytes[0] === '<'.charCodeAt(0) ? 'image/svg+xml' : '';
  const src = URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>], { type }));
  const image = new Image();
  try {
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = () => reject(new Error(`${bytes.length} bytes that are no picture`));
      image.src = src;
    });
  } catch (error) {
    URL.revokeObjectURL(src);
    throw error;
  }
  return {
    src,
    width: image.naturalWidth,
    height: image.naturalHeight,
    decode: () => image.decode(),
    dispose: () => URL.revokeObjectURL(src),
  };
}
