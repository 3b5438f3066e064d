/**
 * Only one medium sounds at a time. Whatever starts playing announces it on `mediaNotifier`, and every other medium
 * that is playing stops itself.
 */
import { ValueNotifier } from '@/toolkit';

export enum MediaStatus {
  Initial,
  Play,
  Pause,
}

interface MediaNotifierValue {
  readonly status: MediaStatus;
  /** The announcing object, or "" for one that doesn't listen and so stops everybody. */
  readonly source: unknown;
}

class MediaStatusNotifier extends ValueNotifier<MediaNotifierValue> {
  /** The source that announced "Play" last. `value` may already hold the "Pause" of the one that it stopped. */
  lastStarted: unknown;

  announce(status: MediaStatus, source: unknown = ''): void {
    if (status === MediaStatus.Play) this.lastStarted = source;
    this.value = { status, source };
  }

  /** Calls `stop` whenever a medium other than `participant` starts. Returns a function that unsubscribes. */
  onOtherPlay(participant: unknown, stop: () => void): () => void {
    return this.listen(() => {
      if (this.value.status === MediaStatus.Play && this.value.source !== participant) stop();
    });
  }
}

export const mediaNotifier = new MediaStatusNotifier({ status: MediaStatus.Initial, source: '' });

/** Assigning a new clip id starts every mounted audio button for that clip. */
export const playAudioNotifier = new ValueNotifier('');
