import { twoDigits } from '@/infra/util/string_util';

export enum VideoSpeed {
  x075 = 0.75,
  x100 = 1,
  x125 = 1.25,
}

export enum VideoSubtitleType {
  none = 'none',
  english = 'english',
  all = 'all',
}

/** What the learner and the code may do with the video. */
export interface VideoMode {
  readonly supportPlay: boolean;
  readonly supportBar: boolean;
  readonly supportSwipe: boolean;
}

export const VideoSubtitleMode: VideoMode = { supportPlay: true, supportBar: true, supportSwipe: true };
export const VideoQuestionsMode: VideoMode = { supportPlay: false, supportBar: false, supportSwipe: false };

type Field = Exclude<keyof CommonVideoValue, 'positionText' | 'durationText' | 'hasChange' | 'copyWith'>;
export type CommonVideoChanges = Partial<Pick<CommonVideoValue, Field>>;

/** An immutable snapshot of a lesson video, which knows the fields that its own update changed. Times are in ms. */
export class CommonVideoValue {
  /** From 0 to 1; 0 while the duration is unknown. */
  readonly progress: number = 0;
  readonly duration: number = 0;
  readonly position: number = 0;
  readonly isPlaying: boolean = false;
  /** The learner paused the video by tapping it. */
  readonly isPauseTap: boolean = false;
  /** The video has played at least once. */
  readonly didLoad: boolean = false;
  readonly isSwiping: boolean = false;
  readonly speed: VideoSpeed = VideoSpeed.x100;
  readonly videoSubtitle: VideoSubtitleType = VideoSubtitleType.all;
  readonly mode: VideoMode = VideoSubtitleMode;
  /** Playback was resumed from a saved pause point. */
  readonly isReduction: boolean = false;
  private _changed: readonly Field[] = [];

  get positionText(): string {
    return clockText(this.position);
  }

  get durationText(): string {
    return clockText(this.duration);
  }

  /** Whether the update that made this value changed any of `fields`. */
  hasChange(...fields: Field[]): boolean {
    return fields.some((field) => this._changed.includes(field));
  }

  copyWith(changes: CommonVideoChanges): CommonVideoValue {
    const copy: CommonVideoValue = Object.assign(new CommonVideoValue(), this, changes);
    copy._changed = (Object.keys(changes) as Field[]).filter((field) => copy[field] !== this[field]);
    return copy;
  }
}

/** "mm:ss"; whole hours are dropped. */
function clockText(ms: number): string {
  const seconds = Math.floor(ms / 1000);
  return [Math.floor(seconds / 60), seconds].map((part) => twoDigits(part % 60)).join(':');
}
