import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { MirelUtil } from '@/infra/util/log/mirel_util';
import { Util } from '@/infra/util/util';
import type { Learner } from '@/packages/account';
import { type PlayGate, VideoPlayerController, type VideoStatusListener } from '@/packages/vt_video_player';
import { debugPrint, unwatched } from '@/platform';
import { clamp, Owner, ValueNotifier } from '@/toolkit';
import {
  clearVideoPausePosition,
  getVideoPausePositionInMilliSecond,
  saveVideoPausePosition,
} from '../data/video_stores';
import {
  type CommonVideoChanges,
  CommonVideoValue,
  type VideoMode,
  VideoQuestionsMode,
  type VideoSpeed,
  VideoSubtitleMode,
  type VideoSubtitleType,
} from './common_video_value';

const PROGRESS_INTERVAL_MS = 50;
/** A resumed video starts this much before its pause point. */
const RESUME_REWIND_MS = 3000;
const MIN_SAVED_DURATION_MS = 3;

/**
 * Drives one lesson video. Its views read the value and call this controller, never the host player. Operations that
 * the current mode forbids do nothing. `playerController` is initialised and disposed by the video view that shows it.
 */
export class CommonVideoController extends ValueNotifier<CommonVideoValue> implements VideoStatusListener {
  readonly playerController: VideoPlayerController;
  /** True from the end of the video until it plays again. */
  hasEnded = false;

  private readonly _owner = new Owner();
  /** The play state from before the open question. */
  private _cache?: { isPlaying: boolean };
  private _afterQuestion?: () => void;
  private _isResumeNoticeDue = false;
  private _isDisposed = false;

  constructor(
    readonly vid: string,
    videoValue = new CommonVideoValue(),
    /** Who resumes the video where it is left. Defaults to the current user. */
    private readonly _learner?: Learner,
  ) {
    super(videoValue);
    this.playerController = VideoPlayerController.videoId(vid);
  }

  private get _gate(): PlayGate {
    return this.playerController.gate;
  }

  get currentMode(): VideoMode {
    return this.value.mode;
  }

  initialize(): void {
    const player = this.playerController;
    player.setProgressUpdateInterval(PROGRESS_INTERVAL_MS);
    this._owner.own(player.listen(() => this._onVideoListener()));
    this._owner.own(player.addStatusListener(this));
    this._owner.own(mediaNotifier.onOtherPlay(this, () => this._gate.isPlaying && this.pause()));
  }

  override dispose(): void {
    this._isDisposed = true;
    this._owner.releaseAll(debugPrint);
    super.dispose();
  }

  /** Returns a function that removes the listener. */
  addStatusListener(listener: VideoStatusListener): () => void {
    return this.playerController.addStatusListener(listener);
  }

  onPlayingCallBack(): void {
    this.hasEnded = false;
  }

  /** A finished video has no pause point; with one, a replay would show only its last seconds. */
  onCompleted(): void {
    this.hasEnded = true;
    void unwatched(clearVideoPausePosition());
    this._publish({ isPauseTap: false, position: 0 });
  }

  play(): void {
    if (!this.currentMode.supportPlay) return;
    log('video touch play');
    void unwatched(this.playerController.play());
    // A start that has to wait must not stop what plays meanwhile.
    if (this._gate.isWaiting) return;
    this._publish({ isPlaying: true });
    mediaNotifier.announce(MediaStatus.Play, this);
  }

  /** Plays on after a failure, which may have come while the video was paused. */
  async retry(): Promise<void> {
    const { playerController: player, value } = this;
    this._publish({ isPauseTap: false });
    if (await Util.isVideoFailedNoCachePlay()) void unwatched(player.setNoCache());
    await player.play();
    // A player that could not be created has dropped the seek to the pause point.
    if (value.isReduction && !value.didLoad) void unwatched(player.seekTo(value.position));
  }

  pause(): void {
    if (!this.currentMode.supportPlay) return;
    log('video touch pause');
    this._publish({ isPlaying: false });
    void unwatched(this.playerController.pause());
    this.saveVideoPosition();
  }

  seekTo(position: number): void {
    if (!this.currentMode.supportPlay) return;
    this._publish({ position });
    void unwatched(this.playerController.seekTo(position));
  }

  saveVideoPosition(): void {
    const { duration, position } = this.value;
    if (duration <= MIN_SAVED_DURATION_MS || this.hasEnded) return;
    void unwatched(saveVideoPausePosition(this.vid, position, this._learner));
  }

  /** Plays from shortly before the saved pause point, or from the start when there is none. */
  async reductionPosition(): Promise<void> {
    const pausePoint = await getVideoPausePositionInMilliSecond(this.vid, this._learner).catch(() => 0);
    if (this._isDisposed) return;
    const start = Math.max(0, pausePoint - RESUME_REWIND_MS);
    debugPrint(`lastPausePosition: ${start}`);
    if (start > 0) {
      debugPrint(`seek to : ${start}`);
      this.seekTo(start);
      this._isResumeNoticeDue = true;
      this._publish({ isReduction: true });
    }
    this.play();
  }

  /** True once per resume. The layer that shows the notice is mounted only after the resume has been published. */
  takeResumeNotice(): boolean {
    const isDue = this._isResumeNoticeDue;
    this._isResumeNoticeDue = false;
    return isDue;
  }

  videoToggle(): void {
    log('video touch toggle');
    if (!this.currentMode.supportPlay) return;
    const wasPlaying = this.value.isPlaying;
    if (wasPlaying) this.pause();
    else this.play();
    this._publish({ isPauseTap: wasPlaying });
  }

  setSpeed(speed: VideoSpeed): void {
    this._publish({ speed });
    if (this.currentMode.supportPlay) void unwatched(this.playerController.setSpeed(speed));
  }

  setSubtitle(videoSubtitle: VideoSubtitleType): void {
    this._publish({ videoSubtitle });
  }

  /** The bar's visibility follows `isPauseTap` alone, so this only notifies the listeners. */
  setBarHidden(_hidden: boolean): void {
    if (this.currentMode.supportBar) this._publish({});
  }

  /** One step of a swipe, as a share of the duration. The host seeks only in `progressDone`. */
  increaseProgress(delta: number): void {
    if (!this.currentMode.supportSwipe) return;
    const { duration, isPlaying } = this.value;
    const progress = clamp(this.value.progress + delta, 0, 1);
    if (isPlaying) void unwatched(this.playerController.pause());
    this._publish({ progress, position: Math.trunc(duration * progress), isSwiping: true });
  }

  async progressDone(): Promise<void> {
    if (!this.currentMode.supportSwipe) return;
    const { position: target, progress, isPlaying } = this.value;
    if (isPlaying) void unwatched(this.playerController.play());
    try {
      const success = await this.playerController.seekTo(target);
      if (progress === 1) void unwatched(this.playerController.pause());
      log(`video progress ${progress} done, position ${this.value.position}`);
      debugPrint(`seek done target: ${target}, progress: ${progress}, success: ${success}`);
    } finally {
      this._publish({ isSwiping: false });
    }
  }

  subtitleMode(): void {
    this._updateMode(VideoSubtitleMode);
  }

  questionMode(): void {
    this._updateMode(VideoQuestionsMode);
  }

  cacheCurrentValue(): void {
    this._cache = { isPlaying: this._gate.isStarted };
  }

  /** Returns to the play state that `cacheCurrentValue` saved, or does what `whenNoQuestion` has put off. */
  restoreCacheValue(): void {
    const { _cache: cache, _afterQuestion: afterQuestion } = this;
    this._cache = undefined;
    this._afterQuestion = undefined;
    if (afterQuestion) afterQuestion();
    else if (cache && cache.isPlaying !== this._gate.isStarted) cache.isPlaying ? this.play() : this.pause();
  }

  /** Runs `callback` now or, while a question is open, once that has been dismissed. Only the first one waits. */
  whenNoQuestion(callback: () => void): void {
    if (this.currentMode === VideoQuestionsMode) this._afterQuestion ??= callback;
    else callback();
  }

  private _updateMode(mode: VideoMode): void {
    if (!mode.supportPlay && this._gate.isStarted) this.pause();
    this._publish({ mode, isSwiping: this.value.isSwiping && mode.supportSwipe });
  }

  private _onVideoListener(): void {
    const host = this.playerController.value;
    // A failure resets the duration and the position, and the latter stays 0 until the clip plays again. Following that
    // jump would pose the current line's question, lose the pause point and leave the seek bar without a duration.
    const duration = host.duration ?? this.value.duration;
    // The host seeks only when a swipe ends; until then its buffering updates would pull the handle back.
    const position = (!this.value.isSwiping && host.position) || this.value.position;
    this._publish({
      duration,
      position,
      progress: duration > 0 ? position / duration : 0,
      didLoad: this.value.didLoad || host.isPlaying,
      // A start that has to buffer can be paused too.
      isPlaying: host.isPlaying || (host.isBuffering && this._gate.isPlaying),
    });
  }

  private _publish(changes: CommonVideoChanges): void {
    this.value = this.value.copyWith(changes);
  }
}

function log(message: string): void {
  MirelUtil.info('video', message);
}
