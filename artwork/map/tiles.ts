// The ground of the learning map: tiles of half a map row, 375 by 150, that join to one long landscape.
//
// Two tiles make a pair with a node in its middle, 24 right of the centre in the pair 1|2, 24 left of it in 3|4, and so
// on in turns. Each land has 12 pairs. Any pair fits above any other: at the upper and lower end and in the middle the
// banks and the way cross at fixed places. A tile is transparent where the map's own colour shows. It is drawn a little
// wider than its row, so that no gap opens at the sides when the row's height is rounded.
import { at, clipped, line, type Picture, type Pictures, path, picture, random, rect } from '../svg';
import { type Land, lands, type Thing } from './lands';
import { cloudPuff, friend, signpost } from './scenery';

const width = 375;
const height = 150;
const bleed = 2.5;
const nodeOffset = 24;

const wayLight = '#FFFFFF24';
const wayWidth = 62;
// Halfway between two nodes the road runs diagonally, so it is wider along the tile's edge.
const half = (wayWidth / 2) * 1.03;
const [left, right] = [width / 2 - half, width / 2 + half];

/** A bank along the left edge that crosses the tiles' ends at `edge` and bulges between them. */
function bank(edge: number, bulges: number[], shade: string) {
  const bends = bulges.map((x, i) => {
    const y = i * height;
    return `C${edge} ${y + 25} ${x} ${y + 45} ${x} ${y + 75}S${edge} ${y + 125} ${edge} ${y + height}`;
  });
  return path(`M${-bleed} 0H${edge}${bends.join('')}H${-bleed}Z`, shade);
}

function banks(next: () => number, shade: string, halves = 2) {
  const bulges = (edge: number, spread: number) =>
    Array.from({ length: halves }, () => edge - spread / 3 + next() * spread);
  const side = () => bank(78, bulges(78, 42), shade) + bank(40, bulges(40, 30), shade);
  return `${side()}<g transform="translate(${width} 0) scale(-1 1)">${side()}</g>`;
}

/** The broad road under the path that the map draws between nodes; `side` is 1 for a node on the right. */
function way(side: number) {
  const points = Array.from({ length: 34 }, (_, i) => {
    const y = -15 + i * 10;
    const t = Math.abs(y - height) / (2 * height);
    return `${(width / 2 + side * nodeOffset * (1 - 2 * (3 * t * t - 2 * t ** 3))).toFixed(1)} ${y}`;
  });
  return `<path d="M${points.join('L')}" fill="none" stroke="${wayLight}" stroke-width="${wayWidth}"/>`;
}

/** Cuts a scene of two tiles into the upper and the lower one. */
const halves = (scene: string): [upper: Picture, lower: Picture] => {
  const cut = (y: number) => picture(width + 2 * bleed, height, at(bleed, -y, scene));
  return [cut(0), cut(height)];
};

const pick = (things: Thing[], index: number) => things[index % things.length]();

function pair(land: Land, code: string, index: number) {
  const next = random(`${code} ${index}`);
  const side = index % 2 ? -1 : 1;
  const shift = (range: number) => (next() - 0.5) * range;
  // x is measured from the edge opposite the node.
  const put = (x: number, y: number, thing: string, scale = 1) => at(side > 0 ? x : width - x, y, thing, scale);
  // The lowest tile of all lies under the course's first node and has another tile above it: nothing may cross there.
  const last = index === 11;
  return [
    way(side),
    banks(next, land.shade),
    put(26 + shift(12), 46 + shift(14), pick(land.details, index)),
    put(88 + shift(8), last ? 276 : 262 + shift(16), pick(land.details, index + 2)),
    put(22 + shift(10), last ? 232 : 276 + shift(10), pick(land.details, index + 4)),
    put(354 + shift(10), 26 + shift(10), pick(land.details, index + 1)),
    put(300 + shift(8), last ? 136 : 146 + shift(8), pick(land.details, index + 5)),
    put(328 + shift(12), 106 + shift(10), pick(land.sights, index), 1.1),
    put(60 + shift(8), last ? 143 : 200 + shift(18), pick(land.landmarks, index), 1.2),
    put(332 + shift(12), last ? 262 : 252 + shift(20), pick(land.sights, index + 4), 1.1),
    put(292 + shift(6), 286, pick(land.details, index + 3)),
  ].join('');
}

/**
 * Where one land ends and the next begins: the milestone's node stands on a clearing in the middle. The land below the
 * last border can be any, since the course grows: clouds hide where its banks begin.
 */
function border(land: Land, code: string, below?: Land) {
  const sides = (shade: string) => banks(random(`${code} border`), shade);
  const clearing = `M${left} 0C${left} 70 8 70 8 150S${left} 230 ${left} 300H${right}C${right} 230 367 230 367 150S${right} 70 ${right} 0Z`;
  const shore = '196Q352 214 322 200T262 204T198 212T134 202T70 208T18 200Q6 196 -3 202';
  const bunting = (x: number, turn: number) =>
    line(`M${x} 148V96`, '#FFFFFF', 3.4) + path(`M${x} 97L${x + turn * 24} 104L${x} 113Z`, '#FFAE25');
  return [
    path(`M-3 150H378V${shore}Z`, land.ground),
    path(
      'M-3 202Q6 196 18 200T70 208T134 202T198 212T262 204T322 200T378 196V203Q352 221 322 207T262 211T198 219T134 209T70 215T18 207Q6 203 -3 209Z',
      '#FFFFFF4D',
    ),
    path(clearing, wayLight),
    clipped(`<path d="M-3 0H378V${shore}Z"/>`, sides(land.shade)),
    below ? clipped(`<path d="M378 ${shore}V300H378Z"/>`, sides(below.shade)) : clouds(1) + clouds(-1),
    at(52, 92, pick(land.sights, 1)),
    at(324, 92, pick(land.sights, 0)),
    bunting(22, 1),
    bunting(353, -1),
    at(60, 143, pick(land.details, 0)),
    at(316, 143, pick(land.details, 2)),
    below ? at(40, 262, pick(below.details, 1)) + at(336, 254, pick(below.details, 3)) : '',
  ].join('');
}

/** They stand on the lower end of a border, over the left banks or, with -1, over the right ones. */
function clouds(side: number) {
  const puff = (x: number, size: number) => at(side > 0 ? x : width - x, 2 * height, cloudPuff('#FFFFFF'), size);
  return puff(50, 1.3) + puff(4, 1.7);
}

/** The lower end of a land: its banks run out and plain ground follows. */
function start(land: Land, things: string) {
  const runOut = (edge: number, end: number) =>
    path(`M${-bleed} 0H${edge}C${edge} 40 ${edge * 0.9} ${end - 30} ${-bleed} ${end}Z`, land.shade);
  const side = runOut(78, 128) + runOut(40, 96);
  return picture(
    width + 2 * bleed,
    height,
    at(
      bleed,
      0,
      clipped(`<rect x="-3" width="381" height="${height}"/>`, way(-1)) +
        side +
        `<g transform="translate(${width} 0) scale(-1 1)">${side}</g>` +
        at(88, 44, pick(land.details, 1)) +
        at(352, 50, pick(land.details, 3)) +
        things,
    ),
  );
}

/** The sky above the end of the course. */
function end(land: Land) {
  const next = random('end');
  const up = (content: string) => `<g transform="translate(0 ${height}) scale(1 -1)">${content}</g>`;
  const runOut = (edge: number, top: number) =>
    path(`M${-bleed} 0H${edge}C${edge} 40 ${edge * 0.9} ${top - 30} ${-bleed} ${top}Z`, land.shade);
  const side = runOut(78, 128) + runOut(40, 96);
  const stars = Array.from({ length: 16 }, () =>
    at(12 + next() * 350, 14 + next() * 120, rect(0, 0, 3, 3, '#FFFFFF99', 1.5), 0.6 + next()),
  );
  return picture(
    width + 2 * bleed,
    height,
    at(
      bleed,
      0,
      up(`${side}<g transform="translate(${width} 0) scale(-1 1)">${side}</g>`) +
        path(`M${left} ${height}V92A${half} ${half} 0 0 1 ${right} 92V${height}Z`, wayLight) +
        stars.join('') +
        at(64, 128, pick(land.landmarks, 0)) +
        at(306, 80, pick(land.landmarks, 1)) +
        at(188, 96, pick(land.landmarks, 2)) +
        at(336, 136, pick(land.sights, 0)),
    ),
  );
}

export const mapTiles: Pictures = {};

const codes = Object.keys(lands);
for (const [position, code] of codes.entries()) {
  const land = lands[code];
  const name = (tile: string | number) => `images/learn/${code}${tile}.png`;
  const below = code === 'B21' ? undefined : lands[codes[Math.max(0, position - 1)]];
  [mapTiles[name('-U1')], mapTiles[name('-U0')]] = halves(border(land, code, below));
  if (code === 'B21') continue;
  for (let i = 0; i < 12; i++) [mapTiles[name(2 * i + 2)], mapTiles[name(2 * i + 1)]] = halves(pair(land, code, i));
  mapTiles[name('-E')] = start(land, at(40, 112, pick(land.sights, 1)) + at(330, 120, pick(land.sights, 0)));
}
mapTiles['images/learn/A11-E.png'] = start(
  lands.A11,
  at(52, 124, signpost('Start')) + at(322, 136, friend('Let’s go!')),
);
mapTiles['images/learn/B21-END.png'] = end(lands.B21);
mapTiles['images/learn/mapdefault.png'] = picture(
  width + 2 * bleed,
  height,
  at(
    bleed,
    0,
    banks(random('default'), lands.A11.shade, 1) +
      at(60, 84, cloudPuff('#FFFFFF59')) +
      at(318, 120, cloudPuff('#FFFFFF59')),
  ),
);
