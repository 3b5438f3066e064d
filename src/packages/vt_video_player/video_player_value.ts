export enum PlaybackState {
  stopped = 'stopped',
  playing = 'playing',
  paused = 'paused',
}

/** A buffered stretch, in milliseconds. */
export interface DurationRange {
  readonly start: number;
  readonly end: number;
}

type Changes = Partial<Omit<VideoPlayerValue, 'isPlaying' | 'aspectRatio' | 'copyWith' | 'toString'>>;

/** An immutable snapshot of a player. Times are in milliseconds. */
export class VideoPlayerValue {
  /** Unknown until the host has loaded the clip, and again after a failure. */
  readonly duration?: number;
  readonly position: number = 0;
  readonly buffered: readonly DurationRange[] = [];
  readonly playbackState: PlaybackState = PlaybackState.stopped;
  readonly isLooping: boolean = false;
  readonly isBuffering: boolean = false;
  readonly volume?: number;
  readonly errorDescription?: string;
  readonly size?: { readonly width: number; readonly height: number };
  /** After a failure: whether the host's cache may still be used. */
  readonly useCache: boolean = true;
  readonly speed: number = 1;

  static erroneous(errorDescription: string | undefined, { useCache }: { useCache?: boolean } = {}): VideoPlayerValue {
    return new VideoPlayerValue().copyWith({ errorDescription, useCache });
  }

  get isPlaying(): boolean {
    return this.playbackState === PlaybackState.playing;
  }

  /** Undefined for a clip without a picture. */
  get aspectRatio(): number | undefined {
    return this.size?.height ? this.size.width / this.size.height : undefined;
  }

  /** A field that is undefined keeps its value. */
  copyWith(changes: Changes): VideoPlayerValue {
    const given = Object.entries(changes).filter(([, value]) => value !== undefined);
    return Object.assign(new VideoPlayerValue(), this, Object.fromEntries(given));
  }

  toString(): string {
    const { duration, position, playbackState, isLooping, isBuffering, volume, errorDescription, useCache, speed } =
      this;
    const size = this.size && `${this.size.width}x${this.size.height}`;
    const buffered = `[${this.buffered.map(({ start, end }) => `DurationRange(start: ${start}, end: ${end})`).join(', ')}]`;
    const fields = {
      duration,
      size,
      position,
      buffered,
      playbackState,
      isLooping,
      isBuffering,
      volume,
      errorDescription,
      useCache,
      speed,
    };
    return `VideoPlayerValue(${Object.entries(fields)
      .map(([name, value]) => `${name}: ${value ?? null}`)
      .join(', ')})`;
  }
}
