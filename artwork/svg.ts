// SVG primitives shared by all drawings. A drawing is SVG markup in logical pixels, plus its size.

export interface Picture {
  width: number;
  height: number;
  svg: string;
}

/** Drawings by the path under public/assets/ that the app's code names, for example "images/tabbar/tab_1.png". */
export type Pictures = Record<string, Picture>;

export const picture = (width: number, height: number, ...svg: string[]): Picture => ({
  width,
  height,
  svg: svg.join(''),
});

/** Returns a drawing at another size, scaled to fit and centred. */
export function resized(source: Picture, width: number, height: number): Picture {
  const scale = Math.min(width / source.width, height / source.height);
  const x = (width - source.width * scale) / 2;
  const y = (height - source.height * scale) / 2;
  return picture(width, height, at(x, y, source.svg, scale));
}

/** A gradient fill. The colours are hex without "#", the angle in degrees: 0 runs to the right, 90 downwards. */
export const gradient = (from: string, to: string, angle = 90) =>
  `url(#g_${from.replace('#', '')}_${to.replace('#', '')}_${angle})`;

/** Returns the definitions of every gradient that a drawing references. */
export function gradientDefinitions(svg: string): string {
  const names = new Set([...svg.matchAll(/url\(#(g_\w+_\w+_-?\d+)\)/g)].map((match) => match[1]));
  const definitions = [...names].map((name) => {
    const [, from, to, angle] = name.split('_');
    const turn = (Number(angle) * Math.PI) / 180;
    const [x, y] = [Math.cos(turn) / 2, Math.sin(turn) / 2];
    return (
      `<linearGradient id="${name}" x1="${0.5 - x}" y1="${0.5 - y}" x2="${0.5 + x}" y2="${0.5 + y}">` +
      `<stop stop-color="#${from}"/><stop offset="1" stop-color="#${to}"/></linearGradient>`
    );
  });
  return `<defs>${definitions.join('')}</defs>`;
}

export const at = (x: number, y: number, content: string, scale = 1, angle = 0) =>
  `<g transform="translate(${round(x)} ${round(y)})${angle ? ` rotate(${round(angle)})` : ''}${scale === 1 ? '' : ` scale(${round(scale)})`}">${content}</g>`;

export const faded = (opacity: number, ...content: string[]) => `<g opacity="${opacity}">${content.join('')}</g>`;

export const rect = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${round(x)}" y="${round(y)}" width="${round(width)}" height="${round(height)}" rx="${radius}" fill="${fill}"/>`;

export const circle = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${round(x)}" cy="${round(y)}" r="${round(radius)}" fill="${fill}"/>`;

export const ellipse = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${round(x)}" cy="${round(y)}" rx="${round(rx)}" ry="${round(ry)}" fill="${fill}"/>`;

export const path = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`;

export const line = (d: string, stroke: string, width = 2) =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** A closed shape with softly rounded corners of its own colour. */
export const soft = (d: string, fill: string, roundness = 3) =>
  `<path d="${d}" fill="${fill}" stroke="${fill}" stroke-width="${roundness}" stroke-linejoin="round"/>`;

interface TextOptions {
  weight?: number;
  anchor?: 'start' | 'middle' | 'end';
  spacing?: number;
  /** An outline of this colour and width behind the letters. */
  outline?: [colour: string, width: number];
}

export function text(content: string, x: number, y: number, size: number, fill: string, options: TextOptions = {}) {
  const { weight = 800, anchor = 'middle', spacing = 0, outline } = options;
  const stroke = outline
    ? ` stroke="${outline[0]}" stroke-width="${outline[1]}" stroke-linejoin="round" paint-order="stroke"`
    : '';
  return `<text x="${x}" y="${y}" font-size="${size}" font-weight="${weight}" text-anchor="${anchor}" letter-spacing="${spacing}" fill="${fill}"${stroke}>${content}</text>`;
}

export function star(x: number, y: number, radius: number, fill: string, points = 5, inner = 0.5) {
  const corners = Array.from({ length: points * 2 }, (_, i) => {
    const r = i % 2 ? radius * inner : radius;
    const turn = (i * Math.PI) / points - Math.PI / 2;
    return `${round(x + r * Math.cos(turn))} ${round(y + r * Math.sin(turn))}`;
  });
  return soft(`M${corners.join('L')}Z`, fill, radius * 0.25);
}

/** Clips content to a shape, also given as SVG. */
export function clipped(shape: string, content: string): string {
  const id = `c${hash(shape)}`;
  return `<clipPath id="${id}">${shape}</clipPath><g clip-path="url(#${id})">${content}</g>`;
}

/** A seeded random number generator, so that the pictures are identical on every run. */
export function random(seed: string | number): () => number {
  let state = hash(String(seed));
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let value = Math.imul(state ^ (state >>> 15), 1 | state);
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value;
    return ((value ^ (value >>> 14)) >>> 0) / 4294967296;
  };
}

function hash(value: string): number {
  let result = 2166136261;
  for (let i = 0; i < value.length; i++) result = Math.imul(result ^ value.charCodeAt(i), 16777619);
  return result >>> 0;
}

const round = (value: number) => Math.round(value * 100) / 100;
