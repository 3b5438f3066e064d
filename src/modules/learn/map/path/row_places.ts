/**
 * Where the user's avatar and the badge of waiting reviews stand on a row of the learning map, on its node or on the path
 * below it, and how far that path is lit behind the walking avatar.
 */
import type { Point } from '@/toolkit';
import { getThreeBezierPos } from '../map_geometry';
import { AVATAR_SIZE, BADGE_SIZE, type LearnRow, NODE_AREA_SIZE, NODE_Y } from './learn_row';

type Guest = 'avatar' | 'review';

const guestSizes: Record<Guest, number> = { avatar: AVATAR_SIZE, review: BADGE_SIZE };
/** Away from the middle both make room for each other. */
const corrections: Record<Guest, number> = {
  avatar: (AVATAR_SIZE - 2 * BADGE_SIZE) / 6,
  review: -(2 * AVATAR_SIZE - BADGE_SIZE) / 6,
};

/** From a share of the visible path between two nodes to the share of the row. */
function rowShare(row: LearnRow, share: number, guest: Guest): number {
  const below = row.nextSize!.height / 2;
  const gap = row.height - row.size.height / 2 - below;
  const correction = share >= 0.4 && share <= 0.5 ? 0 : corrections[guest];
  return (gap * share + below + correction) / row.height;
}

/** Reviews that wait at the user's node stand in the lower third of the path, the avatar in the upper one. */
function pathShare(row: LearnRow, guest: Guest): number | undefined {
  const { nextNode } = row;
  if (!nextNode) return undefined;
  const isUsers =
    (row.isCurrentOnEdge && row.isRightAbove(row.currentNode)) || (row.isEndOnEdge && row.isRightAbove(row.endNode));
  const apart = guest === 'avatar' ? 0.66 : 0.34;
  return rowShare(row, isUsers && nextNode.reviewCount > 0 ? apart : 0.5, guest);
}

/** The top left corner of a guest whose middle is on the path. */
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
  /** The walk is so short that the avatar slides along the path and does not vanish meanwhile. */
  glides: boolean;
  /** It appears where the walk ends. */
  arrives: boolean;
}

/** None when the avatar is on another row, or in the badge of a milestone. */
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

/** The height of the unlit upper part of the path; none when no part of it is lit. */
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
