/** Builds the URL suffix that makes the image service crop, resize or filter an image. */

export type VTImageClipType =
  'object' | 'noop' | 'crop' | 'blur' | 'bright' | 'flip' | 'invert' | 'rotate' | 'sharpen' | 'resize';

export interface VTImageClipOptions {
  type: VTImageClipType;
  /**
   * For a crop, 1 to 6: top, bottom, left, right, centre, or the region at `x` and `y`. Otherwise the effect's amount.
   */
  value?: number;
  /** In logical pixels, for crop and resize. */
  width?: number;
  height?: number;
  x?: number;
  y?: number;
  format?: string;
}

const CROPS = ['top', 'bottom', 'left', 'right', 'center', 'xy'];
export const CROP_CENTER = 5;

/** Images are always requested at 3x, regardless of the device's pixel ratio. */
const FACTOR = 3;

function pixels(size: number | undefined): number {
  return size !== undefined && Number.isFinite(size) ? Math.trunc(size) * FACTOR : 0;
}

export class VTImageClipMode {
  readonly type: VTImageClipType;
  readonly value: number | undefined;
  width: number | undefined;
  readonly height: number | undefined;
  readonly format: string;
  private readonly _offset: string;

  constructor({ type, value, width, height, x, y, format = 'webp' }: VTImageClipOptions) {
    this.type = type;
    this.value = value;
    this.width = width;
    this.height = height;
    this.format = format;
    this._offset = `${pixels(x)}:${pixels(y)}:`;
  }

  /** A URL containing "~" already has a suffix and is returned unchanged. */
  transform(url: string): string {
    const template = url.includes('~') ? undefined : this._template();
    return template === undefined ? url : `${url}~tplv-${template}.${this.format}`;
  }

  private _template(): string | undefined {
    const { type, value } = this;
    const size = `${pixels(this.width)}:${pixels(this.height)}`;
    switch (type) {
      case 'object':
        return 'obj';
      case 'noop':
      case 'invert':
        return type;
      case 'resize':
        return `resize:${size}`;
      case 'crop': {
        const crop = CROPS[(value ?? 0) - 1];
        return crop && `crop-${crop}:${crop === 'xy' ? this._offset : ''}${size}`;
      }
      default:
        return `${type}:${value}`;
    }
  }
}
