/**
 * Where people and writing stand in a clip's scene, and which part of it the camera shows. The host's moving picture
 * and the server's cover stills share it, so that a video starts without a jump. Lengths are in the backdrop's own
 * units.
 */
export const SCENE = { width: 750, height: 422 };

/** The picture of a speaker, from the head to the knees. */
export const FIGURE = { width: 300, height: 660 };

/** The CSS of a teacher's writing. */
export const CHALK = `fill: #fdfbe8; font-family: 'Chalkboard SE', 'Comic Sans MS', system-ui, sans-serif; font-weight: 600;`;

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

/**
 * A wide picture shows the whole scene and its people from the waist up. An upright one shows one person at a time, a
 * teacher in front of her board, with the face in the upper half: the app's subtitles and questions cover the rest.
 */
export function framingOf(speakers: number, isUpright: boolean): Framing {
  const centres = speakers === 1 ? [isUpright ? BOARD_CENTRE : 170] : PAIR_CENTRES.slice(0, speakers);
  const uprightPose = speakers === 1 ? { top: 84, scale: 0.52 } : { top: 58, scale: 0.56 };
  const { top, scale } = isUpright ? uprightPose : { top: 102, scale: 0.8 };
  const cameraWidth = isUpright ? (SCENE.height * 9) / 16 : SCENE.width;
  return {
    figures: centres.map((x) => centred(x, FIGURE.width * scale, top, FIGURE.height * scale)),
    board: isUpright ? centred(BOARD_CENTRE, 176, 58, 44) : centred(BOARD_CENTRE, 380, 55, 200),
    camera: (speaker) => centred((isUpright && centres[speaker]) || SCENE.width / 2, cameraWidth, 0, SCENE.height),
  };
}

/** Fits a teacher's writing to her board. Each row's centre is relative to the board's corner. */
export function layOutWriting(writing: string, { width, height }: Area) {
  const rows = writing.split('\n');
  // A Chinese character is as wide as two letters.
  const letters = Math.max(...rows.map((row) => row.replace(/\p{Script=Han}/gu, '..').length), 12);
  const size = Math.min((width / letters) * 1.6, height / rows.length / 1.3);
  const rowAt = (index: number) => height / 2 + (index - (rows.length - 1) / 2) * size * 1.3;
  return rows.map((row, index) => ({ row, x: width / 2, y: rowAt(index), size }));
}
