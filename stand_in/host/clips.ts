/**
 * Media sources for the players. Clips that the server names by id are drawn and spoken from a description, so they
 * need no codec; files and bundled media are played by the browser.
 */
import type { Clip } from '../contract';
import { served } from './address';
import { softTone, speak, stopSpeaking } from './sound';

/** Follows the player's clock; positions are in milliseconds. */
export interface Reel {
  readonly duration: number;
  readonly width: number;
  readonly height: number;
  readonly element: HTMLElement;
  play(position: number, speed: number, audible: boolean): void;
  pause(): void;
  /** Called often while playing, and after a seek. */
  show(position: number): void;
}

const UNKNOWN_CLIP: Clip = { duration: 3000 };
const made = new Map<string, Clip>();

/** Registers a clip that the host generated and returns its path. */
export function addClip(clip: Clip): string {
  const path = `clip:${made.size + 1}.wav`;
  made.set(path, clip);
  return path;
}

export async function reelOfId(id: string): Promise<Reel> {
  const response = await fetch(`/clips/${encodeURIComponent(id)}.json`);
  const isClip = response.ok && response.headers.get('content-type')?.includes('json');
  return new DrawnReel(id, isClip ? await response.json() : UNKNOWN_CLIP);
}

export async function reelOfFile(address: string): Promise<Reel> {
  const clip = made.get(address);
  if (clip) return new DrawnReel('', clip);
  const media = document.createElement('video');
  media.playsInline = true;
  media.src = served(address);
  const loaded = await new Promise<boolean>((resolve) => {
    media.addEventListener('loadedmetadata', () => resolve(true));
    media.addEventListener('error', () => resolve(false));
  });
  return loaded ? new MediaReel(media) : new DrawnReel(address, UNKNOWN_CLIP);
}

class MediaReel implements Reel {
  readonly duration: number;
  readonly width: number;
  readonly height: number;

  constructor(readonly element: HTMLVideoElement) {
    this.duration = Math.round(element.duration * 1000);
    this.width = element.videoWidth;
    this.height = element.videoHeight;
    Object.assign(element.style, { width: '100%', height: '100%' });
  }

  play(position: number, speed: number, audible: boolean): void {
    this.element.currentTime = position / 1000;
    this.element.playbackRate = speed;
    this.element.muted = !audible;
    // If autoplay is blocked the clip stays silent; the player's clock keeps running.
    this.element.play().catch(() => {});
  }

  pause(): void {
    this.element.pause();
  }

  show(position: number): void {
    if (this.element.paused) this.element.currentTime = position / 1000;
  }
}

class DrawnReel implements Reel {
  readonly duration: number;
  readonly width: number;
  readonly height: number;
  readonly element = document.createElement('canvas');
  private speed = 1;
  private audible = false;
  private spoken?: string;

  constructor(
    private readonly id: string,
    private readonly clip: Clip,
  ) {
    this.duration = clip.duration;
    this.width = clip.width ?? 640;
    this.height = clip.height ?? 360;
    this.element.width = this.width;
    this.element.height = this.height;
    Object.assign(this.element.style, { width: '100%', height: '100%' });
    this.show(0);
  }

  play(_position: number, speed: number, audible: boolean): void {
    this.speed = speed;
    this.audible = audible;
    this.spoken = undefined;
    if (audible && !this.clip.lines) softTone();
  }

  pause(): void {
    if (this.audible && this.clip.lines) stopSpeaking();
    this.audible = false;
  }

  show(position: number): void {
    const line = this.clip.lines?.find(({ start, end }) => start <= position && position < end)?.text;
    if (this.audible && line && line !== this.spoken) speak(line, this.speed);
    this.spoken = line;
    this.draw(position, line ?? '');
  }

  private draw(position: number, line: string): void {
    const { width, height } = this;
    const context = this.element.getContext('2d')!;
    const hue = [...this.id].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 360, 160);
    context.fillStyle = `hsl(${hue} 35% 30%)`;
    context.fillRect(0, 0, width, height);
    context.fillStyle = '#ffffff55';
    context.fillRect(0, height - 6, (width * position) / this.duration, 6);
    context.fillStyle = '#fff';
    context.textAlign = 'center';
    const write = (text: string, size: number, at: number) => {
      context.font = `${height * size}px system-ui, sans-serif`;
      context.fillText(text, width / 2, height * at, width * 0.9);
    };
    write(this.clip.title ?? this.id, 0.07, 0.2);
    write(line, 0.09, 0.52);
    write(`${(position / 1000).toFixed(1)} / ${(this.duration / 1000).toFixed(1)} s`, 0.06, 0.85);
  }
}
