/**
 * Where people and writing stand in a clip's scene, and which part of it the camera shows. The host's moving picture and
 * the server's cover stills share it, so that a video starts without a jump. Lengths are in the backdrop's own units.
 */
export const SCENE = { width: 750, height: 422 };

export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Framing {
  /** One for each speaker. */
  figures: Area[];
  /** Where a teacher's writing goes. */
  board: Area;
  /** The visible part while this speaker has the floor. */
  camera(speaker: number): Area;
}

const BOARD_CENTRE = 500;
const PAIR_CENTRES = [220, 530];

function centred(x: number, width: number, y: number, height: number): Area {
  return { x: x - width / 2, y, width, height };
}

/** A wide picture shows the whole scene. An upright one shows one person at a time, a teacher in front of her board. */
export function framingOf(speakers: number, isUpright: boolean): Framing {
  const centres = speakers === 1 ? [isUpright ? BOARD_CENTRE : 170] : PAIR_CENTRES.slice(0, speakers);
  const height = isUpright ? 280 : 320;
  const cameraWidth = isUpright ? (SCENE.height * 9) / 16 : SCENE.width;
  return {
    figures: centres.map((x) => centred(x, height * 0.75, SCENE.height - height, height)),
    board: isUpright ? centred(BOARD_CENTRE, 176, 66, 80) : centred(BOARD_CENTRE, 380, 55, 200),
    camera: (speaker) => centred((isUpright && centres[speaker]) || SCENE.width / 2, cameraWidth, 0, SCENE.height),
  };
}
