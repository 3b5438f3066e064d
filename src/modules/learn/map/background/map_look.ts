/** The colours and pictures of the learning map. Each milestone of the course has its own. */
import type { ScrollController } from '@/toolkit';
import { END_MILESTONE_ID, LearnMapDataCenter } from '../learn_map_data_center';
import { getLastMilestoneId, PREPARE_MILESTONE_ID } from '../map_geometry';
import type { LearnInfo } from '../map_nodes';

const FIRST_MILESTONE_ID = 21010n;

interface MilestoneLook {
  /** Prefix of the milestone's image names. */
  code: string;
  map: number;
  text: number;
  node: number;
}

/** In course order, from the bottom of the map up. */
const looks = new Map<bigint, MilestoneLook>([
  [PREPARE_MILESTONE_ID, { code: 'A11', map: 0xff00dd94, text: 0xff59cb59, node: 0xff00c892 }],
  [FIRST_MILESTONE_ID, { code: 'A11', map: 0xff00dd94, text: 0xff59cb59, node: 0xff00c892 }],
  [21020n, { code: 'A12', map: 0xff8add5e, text: 0xff00c892, node: 0xff59cb59 }],
  [21030n, { code: 'A13', map: 0xff07c86a, text: 0xff07b561, node: 0xff07b561 }],
  [22010n, { code: 'A21', map: 0xff2cbcff, text: 0xff16b1f9, node: 0xff16b1f9 }],
  [22020n, { code: 'A22', map: 0xff2d9bff, text: 0xff1393ff, node: 0xff1393ff }],
  [22030n, { code: 'A23', map: 0xff6474ff, text: 0xff5567ff, node: 0xff5567ff }],
  [23010n, { code: 'B11', map: 0xffffdd66, text: 0xfff8c71f, node: 0xffffb63e }],
  [23020n, { code: 'B12', map: 0xffffc44f, text: 0xffffc44f, node: 0xffff9326 }],
  [23030n, { code: 'B13', map: 0xffff9c4b, text: 0xffff9c4b, node: 0xffff6e26 }],
]);
const order = [...looks.keys()];

const END_CODE = 'B21';
const END_COLOR = 0xffae8af9;
const DEFAULT_COLOR = 0xffff9c4b;
const FOLDER = 'assets/images/learn/';
const DEFAULT_TILE = `${FOLDER}mapdefault.png`;
const DEFAULT_BADGE = 'assets/images/user/user_avatar.png';
/** Number of tiles in a land before they repeat. */
const TILES = 24;

const lookOf = (id: bigint | undefined): MilestoneLook | undefined => (id === undefined ? undefined : looks.get(id));
const codeOf = (id: bigint) => (id === END_MILESTONE_ID ? END_CODE : looks.get(id)?.code);

/** @param usePrevious returns the colour of the milestone below instead */
export function getMilestoneColor(id: bigint | undefined, usePrevious: boolean): number {
  if (id === END_MILESTONE_ID) {
    if (!usePrevious) return END_COLOR;
    const last = getLastMilestoneId();
    return last === END_MILESTONE_ID ? DEFAULT_COLOR : getMilestoneColor(last, false);
  }
  const place = id === undefined ? -1 : order.indexOf(id);
  return lookOf(order[usePrevious && place > 0 ? place - 1 : place])?.map ?? DEFAULT_COLOR;
}

export function getMilestoneTextColor(id: bigint | undefined): number {
  return lookOf(id)?.text ?? 0xff00c892;
}

export function getNodeColor(id: bigint | undefined): number {
  return lookOf(id)?.node ?? 0xffff6e26;
}

/** Returns the colour at one end of the map, or undefined if there is no map. */
export function getTopBottomMileStoneColor(isTop: boolean, count: number): number | undefined {
  const nodes = LearnMapDataCenter.instance.curInfo?.nodes ?? [];
  if (nodes.length === 0 || count === 0) return undefined;
  return getMilestoneColor(nodes.at(isTop ? 0 : -1)!.milestoneId, false);
}

/** Returns the colour that shows behind the list on overscroll. */
export function getMapBackColor(controller: ScrollController, mapInfo: LearnInfo | undefined): number | undefined {
  const offset = controller.safeOffset;
  if (!mapInfo || offset === undefined) return DEFAULT_COLOR;
  return getTopBottomMileStoneColor(offset < 150, mapInfo.nodes.length);
}

/** The badge on a milestone's node. */
export function getMilestoneImg(id: bigint | undefined, isLocked: boolean): string {
  if (id === PREPARE_MILESTONE_ID) return `${FOLDER}A0E.png`;
  const code = id === undefined ? undefined : codeOf(id);
  return code ? `${FOLDER}${code}${isLocked ? 'D' : 'E'}.png` : DEFAULT_BADGE;
}

/** Returns the image of the user's current level, or undefined for the preparation milestone. */
export function getCurrentMilestoneImg(): string | undefined {
  const id = LearnMapDataCenter.instance.curInfo?.getCurrentNode()?.milestoneId;
  const code = id === undefined || id === PREPARE_MILESTONE_ID ? undefined : codeOf(id);
  return code && `${FOLDER}${code}L.png`;
}

/** Returns the cap image, which belongs to the milestone after the course's last. */
export function getCapImg(): string {
  const last = getLastMilestoneId();
  const place = last === undefined ? -1 : order.indexOf(last);
  const next = place < 0 || place > 7 ? undefined : order[place + 1];
  return `${FOLDER}${lookOf(next)?.code ?? END_CODE}-U1.png`;
}

/**
 * Returns the tiles behind the upper and lower half of a row. Indices are those of the milestones' own nodes.
 * @param nextMilestoneId milestone of the node below, which owns the lower half of a milestone's row
 */
export function getBackImgNameList(
  index: number,
  milestoneId: bigint | undefined,
  milestoneIndex: number,
  nextMilestoneId: bigint | undefined,
  nextMilestoneIndex: number,
  prepareIndex: number,
): [upper: string, lower: string] {
  const tile = (half: number) =>
    getBackImgName(
      2 * index + half,
      milestoneId,
      2 * milestoneIndex,
      nextMilestoneId,
      2 * nextMilestoneIndex,
      2 * prepareIndex,
    );
  return [tile(1), tile(2)];
}

/** All positions are in half rows from the top. */
function getBackImgName(
  tile: number,
  milestoneId: bigint | undefined,
  milestonePlace: number,
  nextMilestoneId: bigint | undefined,
  nextMilestonePlace: number,
  preparePlace: number,
): string {
  if (milestoneId === undefined) return DEFAULT_TILE;
  let id = milestoneId;
  let above = milestonePlace + 1 - tile;
  if (above < 0 && nextMilestoneId !== undefined) {
    id = nextMilestoneId;
    above = nextMilestonePlace + 1 - tile;
  }
  const code = above < 0 ? undefined : codeOf(id);
  if (!code) return DEFAULT_TILE;
  if (id === PREPARE_MILESTONE_ID && tile === preparePlace) return `${FOLDER}A11-E.png`;
  return `${FOLDER}${code}${tileOf(id, above, preparePlace - tile)}.png`;
}

/**
 * @param above half rows above the milestone's own node
 * @param abovePrepare half rows above the course's first node
 */
function tileOf(id: bigint, above: number, abovePrepare: number): number | string {
  // The preparation and the first milestone share one land.
  if (id === PREPARE_MILESTONE_ID) return modulo(above - 2, TILES) + 1;
  if (id === FIRST_MILESTONE_ID) return modulo(abovePrepare - 1, TILES) + 1;
  if (above < 2) return `-U${above}`;
  // The road on the tiles must connect the nodes, which alternate left and right.
  const phase = modulo(abovePrepare, 4);
  if (phase % 2 === 0 && above < 3) return '-E';
  const turn = phase % 2 === 0 ? Math.floor((above - 3) / 4) : Math.floor((above - 2) / 4);
  return modulo(4 * turn, TILES) + modulo(phase - 1, 4) + 1;
}

function modulo(value: number, by: number): number {
  return ((value % by) + by) % by;
}
