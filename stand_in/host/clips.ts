/**
 * What a player plays. Clips that the server names by an id are drawn and spoken from a description, so they need no
 * codec; files and packaged media are played by the browser.
 */
import type { Clip, ClipLine } from '../contract';
import { served } from './address';
import { SceneView } from './scene_view';
import { softTone, speak } from './sound';
import type { World } from './world';

/** Moves with the player's clock; positions in milliseconds. */
export interface Reel {
  readonly duration: number;
  /** 0 for a clip without a picture. */
  readonly width: number;
  readonly height: number;
  readonly element?: HTMLElement;
  play(position: number, speed: number, muted: boolean): void;
  pause(): void;
  /** Called often while playing, and after a seek. */
  show(position: number): void;
}

const made = new Map<string, Clip>();

/** Keeps a clip that the host made itself and returns its path. */
export function addClip(clip: Clip): string {
  const path = `clip:${made.size + 1}.wav`;
  made.set(path, clip);
  return path;
}

/** Rejects when the server doesn't know the id. */
export async function reelOfId(world: World, id: string): Promise<Reel> {
  const response = await fetch(`/clips/${encodeURIComponent(id)}.json`);
  if (!response.ok || !response.headers.get('content-type')?.includes('json')) throw new Error(`No clip "${id}"`);
  const clip: Clip = await response.json();
  const scene = clip.width ? new SceneView(clip) : undefined;
  await scene?.loaded();
  return new DescribedReel(world, clip, scene);
}

/** Rejects when the file is missing or the browser can't decode it. */
export async function reelOfFile(world: World, address: string): Promise<Reel> {
  const clip = made.get(address);
  if (clip) return new DescribedReel(world, clip);
  const media = document.createElement('video');
  media.playsInline = true;
  media.src = served(address);
  await new Promise((resolve, reject) => {
    media.addEventListener('loadedmetadata', resolve);
    media.addEventListener('error', () => reject(new Error(`Can't play "${address}"`)));
  });
  return new MediaReel(world, media);
}

class MediaReel implements Reel {
  readonly duration: number;
  readonly width: number;
  readonly height: number;

  constructor(
    private readonly _world: World,
    readonly element: HTMLVideoElement,
  ) {
    this.duration = Math.round(element.duration * 1000);
    this.width = element.videoWidth;
    this.height = element.videoHeight;
    Object.assign(element.style, { width: '100%', height: '100%' });
  }

  play(position: number, speed: number, muted: boolean): void {
    this.element.currentTime = position / 1000;
    this.element.playbackRate = speed;
    this.element.muted = muted || !this._world.switches.sound;
    // A browser that wants a tap first leaves it silent; the player's clock runs on.
    this.element.play().catch(() => {});
  }

  pause(): void {
    this.element.pause();
  }

  show(position: number): void {
    // A new seek aborts the one under way, so a slow device would never show a frame.
    if (this.element.paused && !this.element.seeking) this.element.currentTime = position / 1000;
  }
}

class DescribedReel implements Reel {
  readonly duration: number;
  readonly width: number;
  readonly height: number;
  readonly element?: HTMLElement;
  /** Set while it plays aloud. */
  private _rate?: number;
  private _spoken?: ClipLine;
  private _stops: (() => void)[] = [];

  constructor(
    private readonly _world: World,
    private readonly _clip: Clip,
    private readonly _scene?: SceneView,
  ) {
    this.duration = _clip.duration;
    this.width = _clip.width ?? 0;
    this.height = _clip.height ?? 0;
    this.element = _scene?.element;
    this.show(0);
  }

  play(_position: number, speed: number, muted: boolean): void {
    this._rate = muted ? undefined : speed;
    this._spoken = undefined;
    if (!muted && !this._clip.lines && this._world.switches.sound) softTone();
  }

  pause(): void {
    this._rate = undefined;
    for (const stop of this._stops.splice(0)) stop();
  }

  show(position: number): void {
    const line = this._clip.lines?.find(({ start, end }) => start <= position && position < end);
    if (line && line !== this._spoken && this._rate) this._say(line, position);
    this._spoken = line;
    this._scene?.show(position, line);
  }

  /** A line that is joined midway is spoken from about that word on. */
  private _say({ start, end, text, speaker = -1 }: ClipLine, position: number): void {
    const words = text.split(' ');
    const rest = words.slice(Math.floor((words.length * (position - start)) / (end - start))).join(' ');
    const voice = this._clip.speakers?.[speaker]?.voice;
    // An upright video fills the screen and has subtitles.
    this._stops.push(speak(this._world, rest, { rate: this._rate, voice, captioned: this.height <= this.width }));
  }
}
