/** Pictures as CSS: behind the child of a box, in a picture's shape, over and over. */
import type { CSSProperties } from 'react';
import { type Alignment, cssPoint } from './geometry';

export type Fit = 'contain' | 'cover' | 'fill' | 'fitWidth' | 'fitHeight' | 'none' | 'scaleDown';

export interface BackgroundPicture {
  /** A path below "assets/", such as "assets/images/common/ic_back.png", or any address. */
  src: string;
  fit?: Fit;
  alignment?: Alignment;
  /** Fills what the picture leaves free with copies of it. */
  repeat?: 'repeat' | 'repeatX' | 'repeatY';
  /** The part that is stretched, in a picture of this width and height: its corners keep their size. */
  centerSlice?: { left: number; top: number; right: number; bottom: number; width: number; height: number };
  /** Pixels of the file for each logical one; 3 for the app's own pictures. */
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

/** The picture as a CSS image of its own size. */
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
  style.borderImageSource = cssPicture(src, scale);
  style.borderImageSlice = `${shares.map((share) => `${share * 100}%`).join(' ')} fill`;
  style.borderImageWidth = `${top}px ${width - right}px ${height - bottom}px ${left}px`;
}
