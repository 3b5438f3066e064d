/** Camera and album: the browser's file dialog, or a generated sample image. */
import { type PickOptions, PlatformError } from '@/platform';
import type { SwitchValues } from '../switches';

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
  if (camera) input.capture = 'environment';
  return new Promise((resolve) => {
    input.addEventListener('change', () => resolve(input.files?.[0]));
    input.addEventListener('cancel', () => resolve(undefined));
    input.click();
  });
}

async function shrink(file: File, maxWidth: number, maxHeight: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const scale = Math.min(1, maxWidth / picture.width, maxHeight / picture.height);
  // Re-encoding would drop an animation, so an image that already fits is returned unchanged.
  if (scale === 1) return file;
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale));
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.convertToBlob({ type: file.type });
}

function samplePicture(): Promise<Blob> {
  const canvas = new OffscreenCanvas(800, 800);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#9fd8c4';
  context.fillRect(0, 0, 800, 800);
  context.fillStyle = '#fff';
  context.beginPath();
  context.arc(400, 320, 140, 0, Math.PI * 2);
  context.arc(400, 800, 280, 0, Math.PI * 2);
  context.fill();
  return canvas.convertToBlob();
}
