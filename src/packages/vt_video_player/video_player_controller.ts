import { Fields, isMap, PlatformError, real, replyOf, type Subscription, unwatched, withTimeLimit } from '@/platform';
import { ValueNotifier } from '@/toolkit';
import { videoEvents, videoPlayerChannel } from './channel';
import { PlayGate } from './play_gate';
import { PlaybackState, VideoPlayerValue } from './video_player_value';

export enum DataSourceType {
  asset = 'asset',
  network = 'network',
  file = 'file',
  /** A video of the sister product. */
  velmora = 'velmora',
  /** A video of the app's own server. */
  videoId = 'videoId',
}

/** A player's key moments. Implement only the callbacks that you need. */
export interface VideoStatusListener {
  /** The host has answered `play()`. */
  onPlayCallBack?(timestamp: number): void;
  /** Playback has actually started. */
  onPlayingCallBack?(timestamp: number): void;
  onCompleted?(isLoop: boolean): void;
  onFailed?(message: string | undefined): void;
  onBufferingStart?(): void;
  onBufferingEnd?(): void;
}

interface SourceOptions {
  /** The package that holds an asset. */
  package?: string;
  /** Where a `velmora` video may be found. */
  uri?: string;
  urls?: string[];
}

/** A player that is not created, doesn't start or doesn't finish buffering within this time counts as failed. */
export const STALL_TIMEOUT_MS = 20_000;

/**
 * Drives one native player, for a video or a sound. Calls made before `initialize()` wait for the player and are sent
 * in order; calls after `dispose()` do nothing. Errors of host calls reject. Times are in milliseconds.
 *
 * A player that can't be created, stalls or breaks off reports `onFailed`; `play()` then tries again.
 *
 * Every start passes the `gate`, by which the view that shows the player holds it back.
 */
export class VideoPlayerController extends ValueNotifier<VideoPlayerValue> {
  textureId?: number;
  /** Clockwise quarter turns to show the picture with. */
  rotate = 0;
  isSystemPlayer?: boolean;
  readonly gate = new PlayGate({
    resume: () => void unwatched(this.play()),
    interrupt: () => void unwatched(this._pause()),
  });

  private _phase: 'new' | 'creating' | 'createFailed' | 'created' | 'disposed' = 'new';
  /** Resolves when the current attempt to create the player has ended, either way. */
  private _creation = new Signal();
  /** Resolves once the host can seek. */
  private readonly _ready = new Signal();
  private _events?: Subscription;
  private _positionTimer?: ReturnType<typeof setInterval>;
  private _stallTimer?: ReturnType<typeof setTimeout>;
  private _progressUpdateIntervalMs = 500;
  private readonly _statusListeners: VideoStatusListener[] = [];

  /** @param dataSource an asset path, URI, file path or video id, as `dataSourceType` says */
  constructor(
    readonly dataSource: string,
    readonly dataSourceType: DataSourceType,
    readonly options: SourceOptions = {},
  ) {
    super(new VideoPlayerValue());
  }

  static asset(path: string, packageName?: string): VideoPlayerController {
    return new VideoPlayerController(path, DataSourceType.asset, { package: packageName });
  }

  static videoId(videoId: string): VideoPlayerController {
    return new VideoPlayerController(videoId, DataSourceType.videoId);
  }

  static file(file: { path: string }): VideoPlayerController {
    return new VideoPlayerController(file.path, DataSourceType.file);
  }

  private get _isDisposed(): boolean {
    return this._phase === 'disposed';
  }

  /** Creates the native player, once. */
  async initialize(): Promise<void> {
    if (this._phase === 'createFailed') this._creation = new Signal();
    else if (this._phase !== 'new') return this._creation.promise;
    this._phase = 'creating';
    const created = createPlayer(this._source());
    try {
      const { textureId, reply } = await withTimeLimit(created, STALL_TIMEOUT_MS, 'create');
      this.textureId = textureId;
      this.rotate = reply.number('rotate') ?? 0;
      this.isSystemPlayer = reply.bool('isSystemPlayer');
      this._events = videoEvents(textureId).listen(
        (event) => this._onEvent(event),
        (error) => this._onError(error),
      );
      this._phase = 'created';
    } catch (error) {
      this._phase = 'createFailed';
      // A player that comes too late has no owner.
      void unwatched(created.then(({ textureId }) => videoPlayerChannel().invoke('dispose', { textureId })));
      this._onError(error);
      throw error;
    } finally {
      this._creation.complete();
    }
  }

  async play(): Promise<void> {
    if (!this.gate.start()) return;
    if (this._phase === 'createFailed') void unwatched(this.initialize());
    await this._creation.promise;
    // It may have been paused while the player was being created.
    if (this._phase !== 'created' || !this.gate.isPlaying) return;
    if (!this.value.isPlaying) this._watchForStall();
    const timestamp = await this._invoke<number | null>('play');
    this._notifyStatus((listener) => listener.onPlayCallBack?.(timestamp ?? 0));
  }

  async pause(): Promise<void> {
    this.gate.stop();
    await this._pause();
  }

  /** Waits until the clip has loaded. Resolves with the host's reply, or with false when there is no player. */
  async seekTo(moment: number): Promise<boolean | undefined> {
    await this._creation.promise;
    // Awaiting a finished signal would let a later `play()` overtake the seek.
    if (this._phase === 'created' && !this._ready.isCompleted) await this._ready.promise;
    if (this._phase !== 'created') return false;
    const position = Math.max(0, Math.min(moment, this.value.duration ?? Infinity));
    const reply = await replyOf('bool', this._invoke('seekTo', { location: Math.trunc(position) }));
    this._update({ position });
    return reply;
  }

  async setSpeed(speed: number): Promise<void> {
    this._update({ speed });
    await this._send('setSpeed', { speed: real(speed) });
  }

  async setLooping(looping: boolean): Promise<void> {
    this._update({ isLooping: looping });
    await this._send('setLooping', { looping });
  }

  async setMute(mute: boolean): Promise<void> {
    await this._send('setMute', { mute });
  }

  /** Makes the host bypass its cache for this clip from now on. */
  async setNoCache(): Promise<void> {
    await this._send('setNoCache');
  }

  /** Asks the host; undefined once disposed. */
  async position(): Promise<number | undefined> {
    if (this._isDisposed) return undefined;
    return (await replyOf('int', this._invoke('position'))) ?? 0;
  }

  /** How often the position is polled, from the next start of playback on. */
  setProgressUpdateInterval(ms: number): void {
    if (ms > 0) this._progressUpdateIntervalMs = ms;
  }

  /** Returns a function that removes the listener. */
  addStatusListener(listener: VideoStatusListener): () => void {
    this._statusListeners.push(listener);
    return () => this.removeStatusListener(listener);
  }

  removeStatusListener(listener: VideoStatusListener): void {
    const at = this._statusListeners.indexOf(listener);
    if (at >= 0) this._statusListeners.splice(at, 1);
  }

  /** Releases the native player, waiting for it first if it doesn't exist yet. Safe to call without awaiting. */
  override dispose(): Promise<void> {
    return unwatched(this._release());
  }

  private async _release(): Promise<void> {
    await this._creation.promise;
    // A `play()` may have retried a failed creation meanwhile.
    if (this._phase === 'creating') return this._release();
    if (this._isDisposed) return;
    this._phase = 'disposed';
    this._stopTimers();
    this._events?.cancel();
    this._ready.complete();
    this._statusListeners.length = 0;
    super.dispose();
    try {
      if (this.textureId !== undefined) await this._invoke('dispose');
    } finally {
      this.textureId = undefined;
    }
  }

  private _source(): Record<string, unknown> {
    const { dataSource, dataSourceType: type, options } = this;
    switch (type) {
      case DataSourceType.asset:
        return { type, asset: dataSource, package: options.package };
      case DataSourceType.network:
      case DataSourceType.file:
        return { type, uri: dataSource };
      case DataSourceType.velmora:
        return { type, videoId: dataSource, urls: options.urls, uri: options.uri };
      case DataSourceType.videoId:
        return { type, videoId: dataSource };
    }
  }

  private async _pause(): Promise<void> {
    await this._creation.promise;
    if (this._phase !== 'created') return;
    clearTimeout(this._stallTimer);
    await this._invoke('pause');
  }

  /** Waits for the player and calls it; resolves with undefined when there is none. */
  private async _send<T>(method: string, args?: object): Promise<T | undefined> {
    await this._creation.promise;
    return this._phase === 'created' ? this._invoke<T>(method, args) : undefined;
  }

  private _invoke<T>(method: string, args?: object): Promise<T> {
    return videoPlayerChannel().invoke<T>(method, { textureId: this.textureId, ...args });
  }

  private _onEvent(event: Record<string, any>): void {
    const fields = new Fields(event);
    const size = () => ({ width: fields.number('width') ?? 0, height: fields.number('height') ?? 0 });
    switch (fields.text('event')) {
      case 'initialized':
        this._update({ duration: fields.number('duration'), size: size() });
        void unwatched(this._send('setLooping', { looping: this.value.isLooping }));
        this._ready.complete();
        break;
      case 'dispose':
        void this.dispose();
        break;
      case 'completed': {
        const isLoop = fields.bool('isLoop') ?? false;
        if (!isLoop) {
          this._stopTimers();
          this.gate.stop();
        }
        this._notifyStatus((listener) => listener.onCompleted?.(isLoop));
        break;
      }
      case 'playbackState':
        this._onPlaybackState(fields.text('state'), fields.number('timestamp') ?? 0);
        break;
      case 'bufferingUpdate':
        this._update({ buffered: event.values.map(([start, end]: number[]) => ({ start, end })) });
        break;
      case 'bufferingStart':
        if (this.value.isPlaying) this._watchForStall();
        this._update({ isBuffering: true });
        this._notifyStatus((listener) => listener.onBufferingStart?.());
        break;
      case 'bufferingEnd':
        if (this.value.isPlaying) clearTimeout(this._stallTimer);
        this._update({ isBuffering: false });
        this._notifyStatus((listener) => listener.onBufferingEnd?.());
        break;
      case 'videoSizeChanged':
        this._update({ size: size() });
        break;
    }
  }

  private _onPlaybackState(state: string | undefined, timestamp: number): void {
    clearInterval(this._positionTimer);
    if (state === 'playing') {
      if (!this.value.isBuffering) clearTimeout(this._stallTimer);
      this._notifyStatus((listener) => listener.onPlayingCallBack?.(timestamp));
      this._update({ playbackState: PlaybackState.playing });
      this._positionTimer = setInterval(() => void unwatched(this._poll()), this._progressUpdateIntervalMs);
    } else if (state === 'stopped' || state === 'paused') {
      if (this.value.isPlaying) clearTimeout(this._stallTimer);
      this._update({ playbackState: PlaybackState[state], position: state === 'stopped' ? 0 : undefined });
    }
  }

  private async _poll(): Promise<void> {
    this._update({ position: await this.position() });
  }

  private _onError(error: unknown): void {
    const message = error instanceof Error ? error.message : undefined;
    const details = error instanceof PlatformError && isMap(error.details) ? error.details : {};
    this._stopTimers();
    this.gate.stop();
    this.value = VideoPlayerValue.erroneous(message, { useCache: details.useCache !== false });
    this._notifyStatus((listener) => listener.onFailed?.(message));
  }

  private _watchForStall(): void {
    clearTimeout(this._stallTimer);
    this._stallTimer = setTimeout(() => {
      // Otherwise the host could start playing behind the error view.
      void unwatched(this.pause());
      this._onError(new Error('The player stalled'));
    }, STALL_TIMEOUT_MS);
  }

  private _stopTimers(): void {
    clearInterval(this._positionTimer);
    clearTimeout(this._stallTimer);
  }

  private _update(changes: Parameters<VideoPlayerValue['copyWith']>[0]): void {
    if (!this._isDisposed) this.value = this.value.copyWith(changes);
  }

  private _notifyStatus(notify: (listener: VideoStatusListener) => void): void {
    for (const listener of [...this._statusListeners]) notify(listener);
  }
}

async function createPlayer(source: Record<string, unknown>): Promise<{ textureId: number; reply: Fields }> {
  const reply = new Fields((await replyOf('map', videoPlayerChannel().invoke('create', source))) ?? {});
  const textureId = reply.number('textureId');
  if (textureId === undefined) throw new TypeError('The host created a player without a texture id');
  return { textureId, reply };
}

/** A promise that is resolved from outside. */
class Signal {
  isCompleted = false;
  private _resolve!: () => void;
  readonly promise = new Promise<void>((resolve) => {
    this._resolve = resolve;
  });

  complete(): void {
    this.isCompleted = true;
    this._resolve();
  }
}
