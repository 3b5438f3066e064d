/** Decodes images a few at a time, so that a page full of them doesn't block other work. */

/** A drawable image: `src` is an object URL, valid until it is released. */
export interface Codec {
  readonly src: string;
  readonly width: number;
  readonly height: number;
  /** Resolves when the image can be painted without delay. */
  decode(): Promise<void>;
  dispose(): void;
}

let currentFuture: Promise<Codec> | null = null;
let currentPendingTaskCount = 0;

/**
 * Resolves with no codec if the image is no longer needed when its turn comes. Rejects if the bytes are not an image.
 */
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
  // Browsers sniff image types from the first bytes, except SVG, which needs its MIME type.
  const type = bytes[0] === '<'.charCodeAt(0) ? 'image/svg+xml' : '';
  const src = URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>], { type }));
  const image = new Image();
  try {
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = () => reject(new Error(`These ${bytes.length} bytes are not an image`));
      image.src = src;
    });
    // The image stays in the cache, and the handlers would keep `bytes` alive with it.
    image.onload = null;
    image.onerror = null;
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
