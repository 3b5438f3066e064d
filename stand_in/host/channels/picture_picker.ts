/** Camera and album: the browser's file dialog, or a generated sample image. */
import { type PickOptions, PlatformError } from '@/platform';
import type { SwitchValues } from '../switches';

/**
 * A missing permission throws, while a cancelled choice gives null, so the app can tell the two
 * apart. An object URL has no file name, so the name is appended as a fragment.
 */
export async function pickPicture(switches: SwitchValues, options: PickOptions): Promise<{ path: string } | null> {
  const camera = options.source === 'camera';
  if (!(camera ? switches.camera : switches.photos)) {
    throw new PlatformError(camera ? 'camera_access_denied' : 'photo_access_denied', 'No permission');
  }
  const file = await chooseFile(switches.picker, camera);
  if (!file) return null;
  const resized = await shrink(file, options.maxWidth ?? Infinity, options.maxHeight ?? Infinity);
  return { path: `${URL.createObjectURL(resized)}#${file.name}` };
}

async function chooseFile(picker: SwitchValues['picker'], camera: boolean): Promise<File | undefined> {
  if (picker === 'cancels') return undefined;
  if (picker === 'sample') return new File([await samplePicture()], 'sample.png', { type: 'image/png' });
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  // A hint to open the rear camera. Browsers without support for it show the usual file dialog.
  if (camera) input.capture = 'environment';
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]));
    // Without this listener the promise would stay pending after the dialog is dismissed.
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

async function shrink(file: File, maxWidth: number, maxHeight: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  // The 1 prevents enlarging, and the smaller ratio keeps the proportions. An 800 by 800 picture
  // with a maximum width of 400 and no maximum height gives min(1, 0.5, Infinity), so it becomes
  // 400 by 400.
  const scale = Math.min(1, maxWidth / picture.width, maxHeight / picture.height);
  // Re-encoding would drop an animation, so an image that already fits is returned unchanged.
  if (scale === 1) return file;
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale));
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  // Keeps the file's type where the browser can encode it; for other types the result is a PNG.
  return canvas.convertToBlob({ type: file.type });
}

/** A sailing boat at sunset, as colours and SVG paths from back to front. */
const SAMPLE_SHAPES = [
  ['#ffd3a8', 'M0 0h800v800H0z'],
  ['#fff3d1', 'M420 400a130 130 0 1 0 260 0a130 130 0 1 0-260 0'],
  ['#3d9be0', 'M0 500h800v300H0z'],
  ['#ffffff', 'M340 190v350H160zM360 260l130 280H360z'],
  ['#f2574d', 'M150 560h370l-60 80H210z'],
  ['#2b82c9', 'M0 630q100-40 200 0t200 0t200 0t200 0v170H0z'],
] as const;

function samplePicture(): Promise<Blob> {
  // The shapes' coordinates assume this size of 800 by 800.
  const canvas = new OffscreenCanvas(800, 800);
  const context = canvas.getContext('2d')!;
  for (const [colour, path] of SAMPLE_SHAPES) {
    context.fillStyle = colour;
    context.fill(new Path2D(path));
  }
  return canvas.convertToBlob();
}
