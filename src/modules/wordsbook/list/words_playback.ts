import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { type LockedScreenPlayer, VoicePlugin } from '@/infra/plugin/voice_plugin';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { debugPrint } from '@/platform';
import { Owner } from '@/toolkit';
import { WordSpeaker } from './word_speaker';
import type { WordsBookListModel } from './words_book_list_model';

const NEXT_WORD_DELAY_MS = 300;
const START_OVER_DELAY_MS = 800;
const IGNORE_MEDIA_AFTER_RESUME_MS = 2000;

/** The lock screen's play button resumes only a series that its own pause button paused. */
type SeriesPhase = 'stopped' | 'running' | 'paused' | 'pausedByLockScreen';

/** What playback needs from the list page. */
export interface PlaybackPage {
  rows(): readonly WordsBookListModel[];
  scrollToTop(): void;
  scrollToRow(index: number): void;
  onChange(): void;
}

/**
 * Reads the words book aloud: single words, or all of them in a loop. The latest to be created or to play receives the
 * lock screen's commands. Another medium that starts pauses the series.
 */
export class WordsPlayback implements LockedScreenPlayer {
  private _phase: SeriesPhase = 'stopped';
  private _index = 0;
  private _ignoreMediaUntil = 0;
  /** Set while the series waits between two words. */
  private _cancelDelay?: () => void;
  private readonly _owner = new Owner();
  private readonly _speaker = this._owner.own(new WordSpeaker());

  constructor(private readonly _page: PlaybackPage) {
    VoicePlugin.setup();
    this._owner.own(mediaNotifier.listen(() => this._onMediaStatusChange()));
    VoicePlugin.wordsBookState = this;
  }

  get inSeriesPlaying(): boolean {
    return this._phase === 'running';
  }

  get showMiniBar(): boolean {
    return this._phase !== 'stopped';
  }

  /** The row that the series is at. */
  get current(): WordsBookListModel | undefined {
    return this._page.rows()[this._index];
  }

  playAll(): void {
    if (this.inSeriesPlaying || this._page.rows().length === 0) return;
    logClick('play_all');
    this._index = 0;
    this._page.scrollToTop();
    this._enter('running');
    this._playCurrent();
  }

  /** Pauses the series and cuts the current word off. */
  pause(): void {
    this._enter('paused');
    this._silenceCurrent();
  }

  /** Pauses the series and lets the current word finish. */
  pauseAfterWord(): void {
    this._enter('paused');
  }

  /** Continues with the following word. */
  resume(): void {
    this._enter('running');
    this._playNext();
  }

  /** Ends the series and lets the current word finish. */
  stop(): void {
    this._enter('stopped');
  }

  /** Call it when the rows or their order change. */
  reset(): void {
    this._index = 0;
    this._speaker.cancel();
    this.stop();
  }

  /** Handles a tap on a row's speaker. */
  playAndPause(row: WordsBookListModel): void {
    logClick('play_single');
    const button = row.voiceKey.currentState;
    if (!button) return;
    if (button.isPlaying) this._speaker.pause(row);
    else this._play(row);
  }

  /** A speaker button that the background interrupted restarts on resume; that must not pause the series. */
  onAppResumed(): void {
    this._ignoreMediaUntil = Date.now() + IGNORE_MEDIA_AFTER_RESUME_MS;
  }

  onLockedScreenVoiceEvent(command: string): void {
    switch (command) {
      case 'play':
        this._playFromLockScreen(this._index);
        break;
      case 'previous':
        if (this._index > 0) this._playFromLockScreen(this._index - 1);
        break;
      case 'next':
        this._playFromLockScreen(this._followingIndex);
        break;
      case 'pause':
        if (this.inSeriesPlaying) this._enter('pausedByLockScreen');
        this._silenceCurrent();
        break;
    }
  }

  dispose(): void {
    if (VoicePlugin.wordsBookState === this) VoicePlugin.wordsBookState = null;
    this._owner.releaseAll(debugPrint);
  }

  private get _followingIndex(): number {
    return this._index < this._page.rows().length - 1 ? this._index + 1 : 0;
  }

  private _enter(phase: SeriesPhase): void {
    this._phase = phase;
    if (phase !== 'running') this._endDelay();
    this._page.onChange();
  }

  private _playFromLockScreen(index: number): void {
    this._index = index;
    this._enter(this._phase === 'pausedByLockScreen' ? 'running' : this._phase);
    if (this.current) this._play(this.current);
  }

  private _silenceCurrent(): void {
    if (this.current) this._speaker.pause(this.current);
  }

  private _playNext(): void {
    this._index = this._followingIndex;
    const startsOver = this._index === 0;
    if (startsOver) this._page.scrollToTop();
    else this._page.scrollToRow(this._index);
    this._page.onChange();
    this._endDelay();
    const delayMs = startsOver ? START_OVER_DELAY_MS : NEXT_WORD_DELAY_MS;
    this._cancelDelay = this._owner.after(delayMs, () => this._playCurrent());
  }

  /** Skips the rows without audio, and stops if no row has any. */
  private _playCurrent(): void {
    const rows = this._page.rows();
    const start = this._index;
    for (let skipped = 0; skipped < rows.length; skipped++) {
      const index = (start + skipped) % rows.length;
      if (!rows[index]!.data.audio.vid) continue;
      if (index !== start) {
        this._index = index;
        this._page.scrollToRow(index);
        this._page.onChange();
      }
      this._play(rows[index]!);
      return;
    }
    this.stop();
  }

  private _play(row: WordsBookListModel): void {
    // A words book that lay above this one, such as a notification's, has taken the commands.
    VoicePlugin.wordsBookState = this;
    this._endDelay();
    this._speaker.play(row, () => {
      // After a quick pause and resume, the next word is already scheduled when this one ends.
      if (this.inSeriesPlaying && !this._cancelDelay) this._playNext();
    });
  }

  private _endDelay(): void {
    this._cancelDelay?.();
    this._cancelDelay = undefined;
  }

  private _onMediaStatusChange(): void {
    if (!this.inSeriesPlaying || Date.now() < this._ignoreMediaUntil) return;
    const { status, source } = mediaNotifier.value;
    const button = this.current?.voiceKey.currentState;
    if (button && status === MediaStatus.Play && source !== null && source !== button) this._enter('paused');
  }
}

function logClick(content: string): void {
  void TallyoUtil.onEventV3('click', { target_type: 'button', content, position: 'vocabulary_list' });
}
