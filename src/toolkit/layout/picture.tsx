/**
 * Bundled pictures. Files have three pixels per logical pixel, which gives the intrinsic size. A missing file renders
 * as a small placeholder with its name.
 */
import type { CSSProperties, SyntheticEvent } from 'react';
import { type Color, cssColor } from '../core/color';
import { cssPoint } from './geometry';
import { ASSET_SCALE, type BackgroundPicture, backgroundSizes, cssPicture, drawPicture, type Fit } from './picture_css';
import type { PieceProps } from './piece';

export interface PictureProps extends Omit<PieceProps, 'children'>, BackgroundPicture {
  /** `Infinity` fills the available space. */
  width?: number;
  height?: number;
  /** Tints the picture: replaces its colours, or multiplies them with `blend="modulate"`. */
  color?: Color;
  blend?: 'srcIn' | 'modulate';
  opacity?: number;
  /** 'none' turns off smoothing when the picture is enlarged. */
  filterQuality?: 'none' | 'low' | 'medium' | 'high';
  /** Alternative text for screen readers. */
  label?: string;
  onLoad?(naturalWidth: number, naturalHeight: number): void;
}

const objectFits: Record<Fit, CSSProperties['objectFit']> = {
  contain: 'contain',
  cover: 'cover',
  fill: 'fill',
  fitWidth: 'cover',
  fitHeight: 'cover',
  none: 'none',
  scaleDown: 'scale-down',
};

export function Picture(props: PictureProps) {
  const { src, width, height, fit = 'contain', alignment, color, opacity, scale = ASSET_SCALE } = props;
  const style: CSSProperties = {
    width: width === Infinity ? 'var(--fw)' : width,
    height: height === Infinity ? 'var(--fh)' : height,
    objectFit: objectFits[fit],
    opacity,
  };
  if (alignment) style.objectPosition = cssPoint(alignment);
  if (props.filterQuality === 'none') style.imageRendering = 'pixelated';
  if (color !== undefined) tint(style, props, color);
  else if (props.repeat || props.centerSlice) {
    drawPicture(style, { ...props, scale });
    style.objectPosition = OUTSIDE;
  }
  return (
    <img
      className="tk-picture tk-hit"
      srcSet={`${encodeURI(src)} ${scale}x`}
      alt={props.label ?? ''}
      style={style}
      draggable={false}
      ref={props.globalKey?.takeElement}
      onError={standIn}
      onLoad={props.onLoad || fit === 'fitWidth' || fit === 'fitHeight' ? (event) => loaded(event, props) : undefined}
    />
  );
}

function loaded({ currentTarget: img }: SyntheticEvent<HTMLImageElement>, { fit, onLoad }: PictureProps): void {
  const { naturalWidth, naturalHeight } = img;
  if (fit === 'fitWidth' || fit === 'fitHeight') {
    const tooHigh = naturalHeight / naturalWidth > img.height / img.width;
    img.style.objectFit = tooHigh === (fit === 'fitWidth') ? 'cover' : 'contain';
  }
  onLoad?.(naturalWidth, naturalHeight);
}

/** An `object-position` that hides the image itself, so that only the background shows. */
const OUTSIDE = '-9999px 0';

/** Masks a background colour with the picture. Web views before 2024 need the prefixed properties. */
function tint(style: CSSProperties, { src, fit = 'contain', alignment = 'center', blend }: PictureProps, color: Color) {
  const picture = cssPicture(src);
  style.objectPosition = OUTSIDE;
  style.backgroundColor = cssColor(color);
  style.WebkitMaskImage = picture;
  style.WebkitMaskSize = backgroundSizes[fit];
  style.WebkitMaskPosition = cssPoint(alignment);
  style.WebkitMaskRepeat = 'no-repeat';
  if (blend !== 'modulate') return;
  style.backgroundImage = picture;
  style.backgroundSize = style.WebkitMaskSize;
  style.backgroundPosition = style.WebkitMaskPosition;
  style.backgroundRepeat = 'no-repeat';
  style.backgroundBlendMode = 'multiply';
}

function standIn({ currentTarget: img }: SyntheticEvent<HTMLImageElement>): void {
  if (img.srcset.startsWith('data:')) return;
  const path = decodeURI(img.srcset.replace(/ \S+$/, ''));
  const name = path.replace(/^.*\//, '').replace(/\.\w+$/, '');
  const hue = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 360, 7);
  const squeezed = name.length > 8 ? ' textLength="38" lengthAdjust="spacingAndGlyphs"' : '';
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"><rect width="40" height="40" rx="4" ` +
    `fill="hsl(${hue} 60% 85%)"/><text x="20" y="23" font-size="8" text-anchor="middle"${squeezed}>` +
    `${name.replace(/[<&]/g, '')}</text></svg>`;
  img.srcset = `data:image/svg+xml,${encodeURIComponent(svg)} 1x`;
  // Without the file, the mask of a tint would hide the placeholder.
  Object.assign(img.style, { webkitMaskImage: 'none', background: 'none', objectPosition: '' });
}
