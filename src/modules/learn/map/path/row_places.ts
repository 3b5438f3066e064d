/**
 * Positions the user's avatar and the pending-review badge on a row of the learning map, on its node or on the path
 * below, and computes how much of that path is lit behind the walking avatar.
 */
import type { Point } from '@/toolkit';
import { getThreeBezierPos } from '../map_geometry';
import { AVATAR_SIZE, BADGE_SIZE, type LearnRow, NODE_AREA_SIZE, NODE_Y } from './learn_row';

type Guest = 'avatar' | 'review';

const guestSizes: Record<Guest, number> = { avatar: AVATAR_SIZE, review: BADGE_SIZE };
/** Off-centre offsets that keep the avatar and the badge apart. */
const corrections: Record<Guest, number> = {
  avatar: (AVATAR_SIZE - 2 * BADGE_SIZE) / 6,
  review: -(2 * AVATAR_SIZE - BADGE_SIZE) / 6,
};

/** Converts a fraction of the visible path between two nodes to a fraction of the row. */
function rowShare(row: LearnRow, share: number, guest: Guest): number {
  const below = row.nextSize!.height / 2;
  const gap = row.height - row.size.height / 2 - below;
  const correction = share >= 0.4 && share <= 0.5 ? 0 : corrections[guest];
  return (gap * share + below + correction) / row.height;
}

/**
 * With reviews pending at the user's node, the badge is in the path's lower third and the avatar in the upper third.
 */
function pathShare(row: LearnRow, guest: Guest): number | undefined {
  const { nextNode } = row;
  if (!nextNode) return undefined;
  const isUsers =
    (row.isCurrentOnEdge && row.isRightAbove(row.currentNode)) || (row.isEndOnEdge && row.isRightAbove(row.endNode));
  const apart = guest === 'avatar' ? 0.66 : 0.34;
  return rowShare(row, isUsers && nextNode.reviewCount > 0 ? apart : 0.5, guest);
}

/** Returns the top left corner of an avatar or badge that is centred on the path. */
export function placeOnPath(row: LearnRow, guest: Guest, share = pathShare(row, guest)): Point | undefined {
  if (share === undefined) return undefined;
  const half = guestSizes[guest] / 2;
  const { x } = getThreeBezierPos(share, row.linePoints);
  return { x: row.column - NODE_AREA_SIZE + x - half, y: NODE_Y + (1 - share) * row.height - half };
}

export interface AvatarPlace extends Point {
  isOnEdge: boolean;
  opacity: number;
  scale: number;
  /** True for a walk so short that the avatar slides along the path instead of vanishing. */
  glides: boolean;
  /** True if the avatar appears here at the end of the walk. */
  arrives: boolean;
}

/** Returns undefined if the avatar is on another row or in a milestone's badge. */
export function avatarPlace(row: LearnRow): AvatarPlace | undefined {
  const { ani } = row;
  const arrives = (ani?.currentHeaderOpacityValue ?? 0) > 0;
  const isOnEdge = arrives ? row.isEndOnEdge : row.isCurrentOnEdge;
  const stand = ani ? (arrives ? row.endNode : row.beginNode) : row.currentNode;
  if (isOnEdge ? !row.isRightAbove(stand) : !row.isAt(stand) || row.node.isMilestone) return undefined;

  const { pathLength = 1, curOffset = 0, prevOffset = 0 } = ani?.pathInfo ?? {};
  const glides = ani !== undefined && curOffset > 0 && pathLength < 0.5;
  const share = glides && row.nextSize ? rowShare(row, (ani.pathValue ?? 0) + prevOffset, 'avatar') : undefined;
  const onNode = { x: row.column - AVATAR_SIZE / 2, y: NODE_Y - AVATAR_SIZE / 2 };
  const place = isOnEdge ? placeOnPath(row, 'avatar', share) : onNode;
  if (!place) return undefined;
  const still = { opacity: 1, scale: 1 };
  const leaving = { opacity: ani?.prevHeaderOpacityValue ?? 1, scale: ani?.prevHeaderScaleValue ?? 1 };
  const arriving = { opacity: ani?.currentHeaderOpacityValue ?? 1, scale: ani?.headerSizeValue ?? 1 };
  return { ...place, isOnEdge, glides, arrives, ...(glides ? still : arrives ? arriving : leaving) };
}

/** Returns the height of the path's unlit upper part, or undefined if nothing is lit. */
export function unlitHeight(row: LearnRow): number | undefined {
  const { ani, height, nextNode } = row;
  if (!nextNode || nextNode !== row.currentNode) return undefined;
  if (!ani) return row.isCurrentOnEdge ? (1 - pathShare(row, 'avatar')!) * height : undefined;

  const { pathLength = 0, prevOffset = 0, curOffset = 0 } = ani.pathInfo ?? {};
  const walked = ani.pathValue ?? 0;
  const passed = walked + prevOffset;
  const upTo = (share: number) => (1 - rowShare(row, share, 'avatar')) * height;
  const unlit = height - (passed % 1) * height;
  if (passed < 1) return Math.max(unlit, upTo(passed));
  const intoLast = walked - (pathLength - curOffset);
  return intoLast > 0 ? Math.max(unlit, upTo(intoLast)) : unlit;
}
