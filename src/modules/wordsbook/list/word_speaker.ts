import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { VoicePlugin } from '@/infra/plugin/voice_plugin';
import { DataSourceType, VideoPlayerController } from '@/packages/vt_video_player';
import { device, unwatched } from '@/platform';
import type { WordsBookListModel } from './words_book_list_model';

const TEMPORARY_PLAYER_GRACE_MS = 3000;

/**
 * Sounds one word at a time and shows it on the lock screen. A word plays through its row's speaker button, or through
 * a temporary player if the row is not rendered. A play ends by its timer alone, so a broken clip stalls nothing.
 */
export class WordSpeaker {
  private _endTimer?: ReturnType<typeof setTimeout>;
  private _releaseTemporaryPlayer?: () => void;

  /** `onEnd` is not called if another play starts first. */
  play(row: WordsBookListModel, onEnd: () => void): void {
    this.cancel();
    const button = row.voiceKey.currentState;
    mediaNotifier.announce(MediaStatus.Play, button);
    if (button) button.togglePlay();
    else this._playWithoutButton(row);
    void unwatched(VoicePlugin.play(row.lockScreenInfo));
    this._endTimer = setTimeout(() => {
      if (device.isAndroid) void unwatched(VoicePlugin.pause(row.lockScreenInfo));
      onEnd();
    }, row.durationMs);
  }

  pause(row: WordsBookListModel): void {
    row.voiceKey.currentState?.pauseOrStop();
    this._releaseTemporaryPlayer?.();
    void unwatched(VoicePlugin.pause(row.lockScreenInfo));
  }

  /** Forgets the current play without reporting its end. */
  cancel(): void {
    clearTimeout(this._endTimer);
    this._releaseTemporaryPlayer?.();
  }

  dispose(): void {
    this.cancel();
    void unwatched(VoicePlugin.clear());
  }

  private _playWithoutButton({ data, durationMs }: WordsBookListModel): void {
    const player = new VideoPlayerController(data.audio.vid, DataSourceType.videoId);
    const release = () => {
      clearTimeout(timer);
      this._releaseTemporaryPlayer = undefined;
      void unwatched(player.dispose());
    };
    const timer = setTimeout(release, durationMs + TEMPORARY_PLAYER_GRACE_MS);
    this._releaseTemporaryPlayer = release;
    void unwatched(player.initialize());
    void unwatched(player.play());
  }
}
