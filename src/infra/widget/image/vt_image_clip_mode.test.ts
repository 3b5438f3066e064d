/*
 * Checks the exact address built for each kind of transformation, and that an address already
 * containing "~" comes back unchanged whatever the mode.
 */
import { expect, it } from 'vitest';
import { VTImageClipMode, type VTImageClipOptions } from './vt_image_clip_mode';

/**
 * 100.9 is truncated before it is tripled, giving 300 and not 303. Value 7 names no crop, so that
 * address stays as it is.
 */
const crop = (value: number) => ({ type: 'crop', value, width: 100.9, height: 50 }) as const;

it.each<[VTImageClipOptions, string]>([
  [crop(1), 'a.png~tplv-crop-top:300:150.webp'],
  [crop(5), 'a.png~tplv-crop-center:300:150.webp'],
  [{ type: 'crop', value: 5, width: 0.5, height: Number.POSITIVE_INFINITY }, 'a.png~tplv-crop-center:0:0.webp'],
  [crop(7), 'a.png'],
  [{ type: 'object', format: 'png' }, 'a.png~tplv-obj.png'],
  [{ type: 'resize', width: 120 }, 'a.png~tplv-resize:360:0.webp'],
  [{ type: 'blur', value: 8 }, 'a.png~tplv-blur:8.webp'],
  [{ type: 'invert' }, 'a.png~tplv-invert.webp'],
])('%o requests %s', (options, address) => {
  const mode = new VTImageClipMode(options);
  expect(mode.transform('a.png')).toBe(address);
  expect(mode.transform('a~1.png')).toBe('a~1.png');
});
