/** CSS for pictures that are drawn as backgrounds: fitted, tiled or nine-sliced. */
import type { CSSProperties } from 'react';
import { type Alignment, cssPoint } from './geometry';

export type Fit = 'contain' | 'cover' | 'fill' | 'fitWidth' | 'fitHeight' | 'none' | 'scaleDown';

export interface BackgroundPicture {
  /** A path below "assets/", such as "assets/images/appbar/back_arr.png", or any URL. */
  src: string;
  fit?: Fit;
  alignment?: Alignment;
  /** Tiles the picture over the rest of the box. */
  repeat?: 'repeat' | 'repeatX' | 'repeatY';
  /** Nine-slice scaling: the stretched centre of a picture of `width` × `height`. The corners keep their size. */
  centerSlice?: { left: number; top: number; right: number; bottom: number; width: number; height: number };
  /** File pixels per logical pixel; 3 for bundled assets. */
  scale?: number;
}

export const ASSET_SCALE = 3;

export const backgroundSizes: Record<Fit, string> = {
  contain: 'contain',
  cover: 'cover',
  fill: '100% 100%',
  fitWidth: '100% auto',
  fitHeight: 'auto 100%',
  none: 'auto',
  scaleDown: 'contain',
};

const repeats = { repeat: 'repeat', repeatX: 'repeat-x', repeatY: 'repeat-y' } as const;

/** Returns a CSS image with the picture's logical size. */
export function cssPicture(src: string, scale = src.startsWith('assets/') ? ASSET_SCALE : 1): string {
  return `-webkit-image-set(url(${JSON.stringify(src)}) ${scale}x)`;
}

export function drawPicture(style: CSSProperties, picture: BackgroundPicture): void {
  const { src, fit = 'contain', alignment = 'center', repeat, centerSlice, scale } = picture;
  if (!centerSlice) {
    style.backgroundImage = cssPicture(src, scale);
    style.backgroundSize = backgroundSizes[fit];
    style.backgroundPosition = cssPoint(alignment);
    style.backgroundRepeat = repeat ? repeats[repeat] : 'no-repeat';
    return;
  }
  const { left, top, right, bottom, width, height } = centerSlice;
  const shares = [top / height, 1 - right / width, 1 - bottom / height, left / width];
  style.borderStyle = 'solid';
  style.borderWidth = 0;
  // The slices are shares of the picture, so its density doesn't matter. WebKit draws stripes if one is given.
  style.borderImageSource = `url(${JSON.stringify(src)})`;
  style.borderImageSlice = `${shares.map((share) => `${share * 100}%`).join(' ')} fill`;
  style.borderImageWidth = `${top}px ${width - right}px ${height - bottom}px ${left}px`;
}
