/** Pictures for the sample data. An id without a drawing of its own gets a face or a landscape, always the same one. */
import { gradientDefinitions, type Picture, picture } from '../../artwork/svg';
import { findDrawing } from './drawings';
import { hashOf } from './hash';

/** Returns a generator, seeded by `id`, of numbers from 0 up to `limit`. */
function numbersOf(id: string): (limit: number) => number {
  // The hash of the id is the only source of variation, so the same id yields the same sequence on
  // every request.
  let state = hashOf(id);
  return (limit) => {
    // `Math.imul` keeps the low 32 bits of the product. The addition may leave that range, but the
    // bitwise operators of the next round wrap it again.
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9;
    // The unsigned shift drops the low 8 bits and leaves 0 to 16777215, so the remainder is never
    // negative. `limit` must be a positive integer.
    return (state >>> 8) % limit;
  };
}

/**
 * The drawing keeps its own coordinates in the `viewBox`; a requested size only changes the outer
 * width and height. With `slice` the picture fills that box and the overflow is cropped: a 750x422
 * scene at 300x200 is scaled by about 0.47 and loses some of its sides.
 */
export function drawPicture(id: string, width?: number, height?: number): string {
  const { width: w, height: h, svg } = findDrawing(id) ?? generate(id);
  // `||` rather than `??`, so that a size of 0 also falls back to the drawing's own.
  const size = `width="${width || w}" height="${height || h}" viewBox="0 0 ${w} ${h}"`;
  const attributes = `${size} preserveAspectRatio="xMidYMid slice" font-family="sans-serif"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${attributes}>${gradientDefinitions(svg)}${svg}</svg>`;
}

function generate(id: string): Picture {
  return id.startsWith('avatar') ? picture(300, 300, face(numbersOf(id))) : picture(750, 422, scene(numbersOf(id)));
}

/**
 * Each call of `next` advances the sequence, so adding, removing or reordering calls changes the
 * face of existing ids.
 */
function face(next: (limit: number) => number): string {
  const hue = next(360);
  const hair = ['#3b2a20', '#1f1f29', '#6b4226', '#8a5a36'][next(4)];
  const skin = ['#f8d7bd', '#f1c27d', '#e0ac69', '#ffe0c7'][next(4)];
  return `<rect width="300" height="300" fill="hsl(${hue} 70% 84%)"/>
    <path d="M50 300q0-90 100-90t100 90z" fill="hsl(${hue} 55% 55%)"/>
    <circle cx="150" cy="122" r="76" fill="${hair}"/><ellipse cx="150" cy="140" rx="60" ry="66" fill="${skin}"/>
    <path d="M88 122q20-${30 + next(20)} 62-40t62 40q-6-62-62-62t-62 62z" fill="${hair}"/>
    <circle cx="127" cy="142" r="6" fill="#33302e"/><circle cx="173" cy="142" r="6" fill="#33302e"/>
    <path d="M128 170q22 ${14 + next(10)} 44 0" fill="none" stroke="#b5523b" stroke-width="6" stroke-linecap="round"/>`;
}

/** The sky from top to horizon, then the hills from far to near. */
const LANDSCAPES = [
  ['#4fb4ff', '#d4f1ff', '#9be3b4', '#52c98b', '#23a574'],
  ['#ff8f8f', '#ffe0b0', '#c79be0', '#8f74d9', '#5d52b8'],
  ['#6f7bff', '#ffc9e3', '#8fa6f5', '#5f78e0', '#3a4db5'],
  ['#2fc6d6', '#dcfbf0', '#7fd4f5', '#3aaee8', '#1c82cf'],
];

function scene(next: (limit: number) => number): string {
  // The first two colours are the sky, the remaining three the hills.
  const [zenith, horizon, ...grounds] = LANDSCAPES[next(LANDSCAPES.length)];
  const hills = grounds.map((colour, at) => {
    // y grows downwards. The farthest hill peaks at 170 to 199 and dips to 225 to 244, the nearest
    // peaks at 250 to 279, so each later hill sits lower and leaves the ones behind it visible.
    const [peak, dip] = [170 + at * 40 + next(30), 225 + at * 30 + next(20)];
    return `<path d="M0 ${dip}Q187 ${peak} 375 ${dip}T750 ${peak}V422H0z" fill="${colour}"/>`;
  });
  const clouds = [60 + next(160), 540 + next(120)].map(
    (x) => `<path d="M${x} ${150 + next(30)}a16 16 0 0 1 6-31a26 26 0 0 1 50-6a19 19 0 0 1 14 37z" fill="#fff9"/>`,
  );
  // Painting order is sky, sun, clouds, hills, so the hills cover whatever reaches below their
  // outline.
  return `<defs><linearGradient id="sky" x2="0" y2="0.6"><stop stop-color="${zenith}"/>
    <stop offset="1" stop-color="${horizon}"/></linearGradient></defs>
    <rect width="750" height="422" fill="url(#sky)"/>
    <circle cx="${340 + next(140)}" cy="${190 + next(20)}" r="44" fill="#fff6d6"/>${clouds.join('')}${hills.join('')}`;
}
