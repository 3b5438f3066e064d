/*
 * Builds the picture of a clip once and then only adjusts it to the playing position. The
 * constructor gets a framing for the number of speakers and the clip's shape, and places the board
 * and the figures by it in shares of the scene, so that everything scales with the element. After
 * that, each call of `show` derives the camera, the mouths, the name tags and the writing from the
 * position alone, so a jump in either direction needs no special care.
 */
import type { Clip, ClipLine } from '../contract';
import { type Area, CHALK, type Framing, framingOf, layOutWriting, SCENE } from '../framing';
import { served } from './address';

const MOUTH_MS = 200;

const STYLE = `
  :host { display: block; position: relative; width: 100%; height: 100%; overflow: hidden; background: #2b303b; }
  div, img, svg { position: absolute; }
  img { left: 0; top: 0; width: 100%; height: 100%; }
  svg { overflow: visible; }
  .scene { top: 0; height: 100%; transition: transform .45s ease-in-out; }
  .upright::after { content: ''; position: absolute; inset: 48% 0 0; background: linear-gradient(#0000, #0005 35%); }
  .mouth { opacity: 0; will-change: opacity; }
  .name { opacity: 0; transition: opacity .2s; font: 600 10px system-ui, sans-serif; }
  .open .mouth, .speaks .name { opacity: 1; }
  .board { ${CHALK} }
  text { text-anchor: middle; dominant-baseline: central; }
`;

/**
 * The picture of a described clip: its backdrop, its speakers and the teacher's board. It lives in a closed shadow
 * root, so tests that search for the app's texts never match it.
 */
export class SceneView {
  readonly element = document.createElement('div');
  private readonly _scene = document.createElement('div');
  private readonly _framing: Framing;
  /**
   * In the order of the clip's speakers, so that a line's `speaker` is an index into it.
   */
  private readonly _figures: HTMLElement[];
  private readonly _board: SVGElement;
  private _writing?: string;

  constructor(private readonly _clip: Clip) {
    const { width = 0, height = 0, backdrop, speakers = [] } = _clip;
    // A clip without dimensions counts as not upright, as 0 is not greater than 0.
    this._framing = framingOf(speakers.length, height > width);
    const { figures, board } = this._framing;
    this._figures = figures.map((area, index) => {
      const { name, picture, talkingPicture } = speakers[index]!;
      const figure = place(document.createElement('div'), area);
      // The talking picture lies exactly over the silent one and is made visible by its opacity,
      // so both are loaded before the first word.
      figure.append(image(picture), image(talkingPicture, 'mouth'));
      if (speakers.length > 1) figure.append(nameTag(name, area));
      return figure;
    });
    this._board = place(svg('svg', { class: 'board', viewBox: `0 0 ${board.width} ${board.height}` }), board);
    // An upright video is shaded where the app puts its white subtitles.
    this._scene.className = height > width ? 'scene upright' : 'scene';
    // The scene is wider than the view by as much as the camera leaves out: a camera that sees
    // half of it makes it 200% wide.
    this._scene.style.width = percent(SCENE.width / this._framing.camera(0).width);
    // Later children are painted over earlier ones: the figures stand in front of the board, and
    // both in front of the backdrop.
    this._scene.append(...(backdrop ? [image(backdrop)] : []), this._board, ...this._figures);
    const style = Object.assign(document.createElement('style'), { textContent: STYLE });
    this.element.attachShadow({ mode: 'closed' }).append(style, this._scene);
  }

  /** Resolves when the pictures have loaded or failed. */
  async loaded(): Promise<void> {
    await Promise.allSettled([...this._scene.querySelectorAll('img')].map((picture) => picture.decode()));
  }

  /**
   * `line` is the one being spoken at `position`. Without it all mouths are closed and no name
   * shows.
   */
  show(position: number, line: ClipLine | undefined): void {
    // Between two lines the camera already moves to the next speaker.
    const lines = this._clip.lines ?? [];
    const onScreen = lines.filter(({ speaker }) => speaker !== undefined);
    // With lines that end at 1000 and 3000, position 1000 already features the second. After the
    // last line the camera stays with its speaker.
    const featured = onScreen.find(({ end }) => position < end) ?? onScreen.at(-1);
    const camera = this._framing.camera(featured?.speaker ?? 0);
    // A percentage in translateX refers to the scene's own width, hence the division by the full
    // width and not by the camera's.
    this._scene.style.transform = `translateX(${percent(-camera.x / SCENE.width)})`;
    for (const [index, figure] of this._figures.entries()) {
      const speaks = line?.speaker === index;
      figure.classList.toggle('speaks', speaks);
      // The mouth starts open and changes every 200: for a line from 1000 it is closed at 1250 and
      // open again at 1450.
      figure.classList.toggle('open', speaks && Math.floor((position - line.start) / MOUTH_MS) % 2 === 0);
    }
    // The first line's writing is there from the start, as on the cover.
    this._write((lines.findLast(({ start, board }) => board && start <= position) ?? lines[0])?.board ?? '');
  }

  private _write(writing: string): void {
    // `show` may ask for the same writing many times, and the rows are laid out anew only when it
    // changes.
    if (writing === this._writing) return;
    this._writing = writing;
    const rows = layOutWriting(writing, this._framing.board);
    this._board.replaceChildren(...rows.map(({ row, x, y, size }) => svg('text', { x, y, 'font-size': size }, row)));
  }
}

const percent = (share: number) => `${share * 100}%`;

function place<T extends HTMLElement | SVGElement>(element: T, { x, y, width, height }: Area): T {
  Object.assign(element.style, {
    left: percent(x / SCENE.width),
    top: percent(y / SCENE.height),
    width: percent(width / SCENE.width),
    height: percent(height / SCENE.height),
  });
  return element;
}

function image(url: string, className = ''): HTMLImageElement {
  return Object.assign(new Image(), { src: served(url), alt: '', className });
}

/**
 * SVG elements need their namespace. Made with a plain createElement they would not be drawn.
 */
function svg(tag: string, attributes: Record<string, string | number>, ...children: (Node | string)[]): SVGElement {
  const element = document.createElementNS('http://www.w3.org/2000/svg', tag);
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value));
  element.append(...children);
  return element;
}

/** Floats above the head of whoever speaks. */
function nameTag(name: string, { width, height }: Area): SVGElement {
  // An estimate, as the text isn't measured: a name of four letters gets 4 * 6 + 18 = 42. The
  // viewBox puts x = 0 in the figure's middle, so the tag reaches from -21 to 21.
  const tagWidth = name.length * 6 + 18;
  return svg(
    'svg',
    { class: 'name', viewBox: `${-width / 2} 0 ${width} ${height}`, width: '100%', height: '100%' },
    svg('rect', { x: -tagWidth / 2, y: -6, width: tagWidth, height: 18, rx: 9, fill: '#1f2229b3' }),
    svg('text', { y: 3, fill: '#fff' }, name),
  );
}
