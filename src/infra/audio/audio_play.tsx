import type { ReactNode } from 'react';
import { NO_NETWORK_TIP } from '@/constants/tips';
import { isAppInFront, isInView, VTPlayerState, VTPressWidget, VTStateMixin } from '@/infra/base';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { isOnline } from '@/infra/util/net_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Mirel } from '@/packages/vt_mirel';
import { DataSourceType, PlayGate, VideoPlayerController, type VideoStatusListener } from '@/packages/vt_video_player';
import { unwatched } from '@/platform';
import { clamp, view } from '@/toolkit';
import { MediaStatus, mediaNotifier, playAudioNotifier } from './media_notifier';
import { TextAudioCache } from './text_audio_cache';

export interface AudioLook {
  blackStyle: boolean;
  /** From 0 to 1; kept up to date only with `needProgress`. */
  progress: number;
  isPressed: boolean;
}

export interface AudioPlayProps {
  /** The server's id of the clip. */
  vid?: string;
  /** A local recording; takes precedence over `vid`. */
  file?: { path: string };
  /** Starts by itself, at most once in the button's life. */
  autoPlay?: boolean;
  /** How many times one start plays the clip. Default 1. */
  playCount?: number;
  /** Whether a tap toggles playback. Default true. */
  supportTab?: boolean;
  /** Whether a tap stops a playing clip. Default true. */
  supportTabPause?: boolean;
  /**
   * Whether a covering page pauses the clip; the app going to the background always does. A start behind a covering
   * page waits in any case. Default true.
   */
  pausedWithState?: boolean;
  /** Plays and starts whatever covers the page, also in the background. */
  playsInBackground?: boolean;
  needProgress?: boolean;
  blackStyle?: boolean;
  builder(isPlaying: boolean, look: AudioLook): ReactNode;
  /** Parameters of the "click_button" event; an empty object sends none. */
  logParams?: Record<string, string>;
  /** Called after the last of the `playCount` plays. */
  onPlayComplete?(): void;
  onPlayFail?(): void;
  /** Called at the end of every `togglePlay`. */
  onTap?(): void;
}

const LOG_TAG = 'AudioPlay';

/**
 * A button that plays one clip. It pauses with its page and the app and stops when another medium starts. Other views
 * drive it through a `GlobalKey<AudioPlayState>`.
 */
export class AudioPlayState
  extends VTStateMixin(VTPressWidget(VTPlayerState<AudioPlayProps>))
  implements VideoStatusListener
{
  isPlaying = false;
  protected readonly gate = new PlayGate({ resume: () => this._resume(), interrupt: () => this._interrupt() });
  private _controller?: VideoPlayerController;
  private _playsFinished = 0;
  private _hasAutoPlayed = false;
  /** Incremented to abandon a start that is still waiting for the connectivity check. */
  private _generation = 0;

  override initState() {
    super.initState();
    this.gate.mayPlay = () => this._mayPlay();
    this.own(mediaNotifier.onOtherPlay(this, () => this._yield()));
    this.own(
      playAudioNotifier.listen(() => {
        if (playAudioNotifier.value === this.widget.vid && !this.isPlaying) void unwatched(this._play());
      }),
    );
    this.own(() => this._playerDispose());
  }

  build() {
    const { builder, blackStyle = false, supportTab = true } = this.widget;
    const child = builder(this.isPlaying, { blackStyle, progress: this.progress(), isPressed: this.pressed });
    return this.pressWidget({ child, onTap: supportTab ? () => this.togglePlay() : undefined });
  }

  override afterBuild() {
    this._tryAutoPlay();
  }

  togglePlay(): void {
    const { supportTabPause = true } = this.widget;
    if (this.isPlaying) {
      if (supportTabPause) this.pauseOrStop();
    } else if (this.isValid()) this.play();
    this.widget.onTap?.();
  }

  play({ logDefaultEvent = true } = {}): void {
    const { logParams = { button_type: 'vocabulary_play' } } = this.widget;
    this._playsFinished = 0;
    void unwatched(this._play());
    if (logDefaultEvent && Object.keys(logParams).length > 0) void TallyoUtil.onEventV3('click_button', logParams);
  }

  /** Rewinds as well, unless `isPause` is set. */
  pauseOrStop({ isPause = false } = {}): void {
    // The start that a tap has just asked for goes on: a speaker queue stops its buttons on every tap.
    if (this.isPlaying || this.gate.isWaiting) {
      this._generation++;
      this.gate.stop();
    }
    this._stop(isPause);
  }

  /** Starts without an analytics event and without resetting the play counter. */
  autoPlay(): void {
    const marker = TextAudioCache.of(this.context);
    if (marker) marker.autoPlayed = true;
    void unwatched(this._play());
  }

  setPlayStatus(playing: boolean): void {
    if (playing === this.isPlaying) return;
    this.isPlaying = playing;
    mediaNotifier.announce(playing ? MediaStatus.Play : MediaStatus.Pause, this);
    this.setState();
  }

  progress(): number {
    const value = this._controller?.value;
    return value?.duration ? clamp(value.position / value.duration, 0, 1) : 0;
  }

  /** The clip plays or is about to. One that waits behind another page doesn't count. */
  get isStarted(): boolean {
    return this.mounted && this.gate.isStarted && this._mayPlay();
  }

  isValid(): boolean {
    return !!(this.widget.file || this.widget.vid);
  }

  onCompleted(): void {
    void Mirel.debug(LOG_TAG, 'onCompleted');
    this._playsFinished++;
    if (this._playsFinished < (this.widget.playCount ?? 1) && this.isPlaying) {
      this.autoPlay();
    } else {
      this.gate.stop();
      this.setPlayStatus(false);
      this.widget.onPlayComplete?.();
    }
  }

  onFailed(): void {
    void Mirel.error(LOG_TAG, 'onFailed');
    this.widget.onPlayFail?.();
    this.gate.stop();
    this.setPlayStatus(false);
  }

  private _mayPlay(): boolean {
    const { pausedWithState = true, playsInBackground } = this.widget;
    if (playsInBackground || isInView(this.context)) return true;
    const { route } = this.context;
    return !pausedWithState && this.isPlaying && isAppInFront() && route?.isActive !== false;
  }

  private _yield(): void {
    if (!this.isPlaying) return;
    this.gate.stop();
    this._stop(false);
  }

  private _interrupt(): void {
    this._generation++;
    this._stop(true);
  }

  /** Continuing a clip counts as another tap, but the first start of one that had to wait doesn't. */
  private _resume(): void {
    this.play({ logDefaultEvent: !!this._controller });
  }

  private _tryAutoPlay(): void {
    if (!this.widget.autoPlay || this._hasAutoPlayed || !this.isValid()) return;
    if (TextAudioCache.of(this.context)?.autoPlayed) return;
    this._hasAutoPlayed = true;
    if (this._mayPlay()) this.setPlayStatus(true);
    const generation = this._generation;
    this.after(0, () => generation === this._generation && this.autoPlay());
  }

  private async _play(): Promise<void> {
    if (!this.gate.start()) return this.setPlayStatus(false);
    const generation = this._generation;
    const isReachable = !!this.widget.file || (await isOnline());
    if (!this.mounted || generation !== this._generation) return;
    if (!isReachable) {
      this.gate.stop();
      ToastUtil.showShortToast(NO_NETWORK_TIP);
      this.setPlayStatus(false);
      return;
    }
    this.setPlayStatus(true);
    await this._currentController()?.play();
  }

  private _stop(isPause: boolean): void {
    this._playsFinished = 0;
    if (!this.isPlaying) return;
    if (this._controller) {
      void unwatched(this._controller.pause());
      if (!isPause) void unwatched(this._controller.seekTo(0));
    }
    this.setPlayStatus(false);
  }

  /** Reuses the player for as long as the source stays the same. */
  private _currentController(): VideoPlayerController | undefined {
    const { file, vid, needProgress } = this.widget;
    const source = file?.path ?? vid;
    const type = file ? DataSourceType.file : DataSourceType.videoId;
    const old = this._controller;
    if (!source || (old?.dataSource === source && old.dataSourceType === type)) return old;
    this._playerDispose();
    const controller = new VideoPlayerController(source, type);
    controller.addStatusListener(this);
    void unwatched(controller.initialize());
    if (needProgress) controller.addListener(this._onProgress);
    this._controller = controller;
    return controller;
  }

  private readonly _onProgress = () => this.setState();

  private _playerDispose(): void {
    this._controller?.removeListener(this._onProgress);
    this._controller?.removeStatusListener(this);
    void this._controller?.dispose();
  }
}

export const AudioPlay = view(AudioPlayState);
