/** Pictures for the sample data. An id without a drawing of its own gets a face or a landscape, always the same one. */
import { gradientDefinitions, type Picture, picture } from '../../artwork/svg';
import { findDrawing } from './drawings';
import { hashOf } from './hash';

/** Returns a generator, seeded by `id`, of numbers from 0 up to `limit`. */
function numbersOf(id: string): (limit: number) => number {
  let state = hashOf(id);
  return (limit) => {
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9;
    return (state >>> 8) % limit;
  };
}

export function drawPicture(id: string, width?: number, height?: number): string {
  const { width: w, height: h, svg } = findDrawing(id) ?? generate(id);
  const size = `width="${width || w}" height="${height || h}" viewBox="0 0 ${w} ${h}"`;
  const attributes = `${size} preserveAspectRatio="xMidYMid slice" font-family="sans-serif"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${attributes}>${gradientDefinitions(svg)}${svg}</svg>`;
}

function generate(id: string): Picture {
  return id.startsWith('avatar') ? picture(300, 300, face(numbersOf(id))) : picture(750, 422, scene(numbersOf(id)));
}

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

function scene(next: (limit: number) => number): string {
  const hue = next(360);
  const hills = [0, 1, 2].map((at) => {
    const [peak, dip] = [200 + at * 45 + next(40), 240 + at * 45 + next(40)];
    const colour = `hsl(${(hue + 110) % 360} ${42 - at * 4}% ${68 - at * 13}%)`;
    return `<path d="M0 ${dip}Q187 ${peak} 375 ${dip}T750 ${peak}V422H0z" fill="${colour}"/>`;
  });
  return `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="hsl(${hue} 80% 78%)"/>
    <stop offset="1" stop-color="hsl(${(hue + 40) % 360} 90% 92%)"/></linearGradient></defs>
    <rect width="750" height="422" fill="url(#sky)"/>
    <circle cx="${120 + next(500)}" cy="${80 + next(60)}" r="${34 + next(20)}" fill="#fff" opacity=".85"/>${hills.join('')}`;
}
