/** Video and audio players. They run on the page's clock, so fake timers advance them. */
import { PlatformError, textures } from '@/platform';
import { type Reel, reelOfFile, reelOfId } from '../clips';
import type { ChannelMethods, World } from '../world';

/**
 * Plays clips for the app through players looked up by texture id. A player loads its reel when
 * its event channel is followed or when play is called, whichever comes first, and reports back as
 * events on that channel. Its position is computed from an anchor and the clock, so the reel
 * follows the player and not the other way round. `_go` starts the clock and `_stand` stops it;
 * the picture and end timers belong to that pair, while a separate timer carries out the behaviour
 * chosen by the `video` switch.
 */
export const VIDEO_PLAYER = 'plugins.vantoria.io/videoPlayer';

const PICTURE_INTERVAL_MS = 100;
const BUFFERING_MS = 2000;
/** How long a clip plays before it stalls or breaks off. */
const TROUBLE_AFTER_MS = 2000;

export function videoPlayerChannel(world: World): ChannelMethods {
  const players = new Map<number, Player>();
  // An unknown or already disposed id throws, so the methods below can use the result unchecked.
  const player = ({ textureId }: { textureId: number }) => {
    const found = players.get(textureId);
    if (!found) throw new PlatformError('no_player', `No player ${textureId}`);
    return found;
  };

  return {
    init: () => null,
    create: async (source) => {
      const textureId = world.nextTextureId();
      players.set(textureId, new Player(world, textureId, source));
      return { textureId, rotate: 0, isSystemPlayer: false };
    },
    play: (args) => player(args).play(),
    pause: (args) => player(args).pause(),
    seekTo: (args) => player(args).seekTo(args.location),
    setSpeed: (args) => player(args).setSpeed(args.speed),
    setLooping: (args) => {
      player(args).looping = args.looping;
    },
    setMute: (args) => player(args).setMute(args.mute),
    setNoCache: (args) => {
      player(args).usesCache = false;
    },
    position: (args) => Math.round(player(args).position),
    dispose: (args) => {
      player(args).dispose();
      players.delete(args.textureId);
    },
    preloadByVideoIdAndUrls: ({ videoId }) => {
      world.app.emit(`${VIDEO_PLAYER}/videoEventsPreload`, { vid: videoId, event: 'preloadSuccess' });
    },
  };
}

interface Source {
  asset?: string;
  videoId?: string;
  uri?: string;
}

function needsNetwork({ videoId, uri }: Source): boolean {
  // A packaged asset or a local path plays without a network; a clip id or a web address doesn't.
  return !!videoId || !!uri?.startsWith('http');
}

function load(world: World, source: Source): Promise<Reel> {
  // The id wins over an asset, and an asset over a URI, when a source names several.
  if (source.videoId) return reelOfId(world, source.videoId);
  return reelOfFile(world, source.asset ? `/${source.asset}` : source.uri!);
}

class Player {
  looping = false;
  usesCache = true;
  private _speed = 1;
  private _muted = false;
  private _disposed = false;
  /** Asked to play, perhaps before the clip had loaded. */
  private _wanted = false;
  private _buffering = false;
  private _loading?: Promise<void>;
  private _reel?: Reel;
  private readonly _events: string;

  /** The position when the clock was last set, and when that was; no time while it stands still. */
  private _anchor = { position: 0, time: undefined as number | undefined };
  private _end?: ReturnType<typeof setTimeout>;
  private _picture?: ReturnType<typeof setInterval>;
  /** The next step of the behaviour that the tester chose. */
  private _script?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly _world: World,
    private readonly _textureId: number,
    private readonly _source: Source,
  ) {
    this._events = `${VIDEO_PLAYER}/videoEvents${_textureId}`;
    // Following the events loads the clip but doesn't start it.
    _world.whenFollowed(this._events, () => void this._load());
  }

  get position(): number {
    const { position, time } = this._anchor;
    // Anchored at 1000 with speed 1.5, the position 400 ms later is 1000 + 400 * 1.5 = 1600. The
    // cap covers the moment before the end timer fires. A running clock implies a loaded reel,
    // because only `_go` sets the time.
    return time === undefined ? position : Math.min(position + (Date.now() - time) * this._speed, this._reel!.duration);
  }

  async play(): Promise<number> {
    this._wanted = true;
    await this._load();
    // A pause, a disposal or a failure during loading clears `_wanted`, so the clip then stays
    // still.
    if (this._wanted && this._reel) this._start();
    return Date.now();
  }

  pause(): void {
    this._halt(this.position);
    this._tell({ event: 'playbackState', state: 'paused' });
  }

  seekTo(position: number): boolean {
    this._moveTo(position);
    this._reel?.show(position);
    return true;
  }

  setSpeed(speed: number): void {
    // Read before the speed changes, or time already played would count at the new speed: 1000 ms
    // played at speed 1 would become 2000 at speed 2.
    const position = this.position;
    this._speed = speed;
    this._moveTo(position);
  }

  setMute(muted: boolean): void {
    if (muted === this._muted) return;
    this._muted = muted;
    // The reel takes muting only as an argument of `play`, so a running clip is started again
    // where it is.
    this._moveTo(this.position);
  }

  dispose(): void {
    this._disposed = true;
    this._halt(0);
    textures.detach(this._textureId);
  }

  /** Loads the clip once; after a failure the next call tries again. */
  private _load(): Promise<void> {
    // Following and playing share this one promise, so the clip isn't loaded twice.
    this._loading ??= load(this._world, this._source).then(
      (reel) => {
        // Attaching now would undo the detaching in `dispose`.
        if (this._disposed) return;
        this._reel = reel;
        const { duration, width, height, element } = reel;
        // A seek may have come before there was a reel to show it.
        if (this.position > 0) reel.show(this.position);
        if (element) textures.attach(this._textureId, element);
        this._tell({ event: 'initialized', duration, width, height });
        this._tell({ event: 'bufferingUpdate', values: [[0, duration]] });
      },
      (error: Error) => this._fail(error.message),
    );
    return this._loading;
  }

  private _start(): void {
    clearTimeout(this._script);
    const { video, network } = this._world.switches;
    // A missing network takes precedence over the chosen behaviour. `fails_with_cache` no longer
    // applies after `setNoCache`, and the clip then simply runs.
    if (needsNetwork(this._source) && network === 'none') this._fail('No network');
    else if (video === 'fails') this._fail('The clip does not play');
    else if (video === 'fails_with_cache' && this.usesCache) this._fail('The cached clip is damaged', false);
    else if (video === 'buffers') {
      this._setBuffering(true);
      this._script = setTimeout(() => this._run(), BUFFERING_MS);
    } else if (video !== 'never_starts') {
      this._run();
      // Counted in clock time, not clip time: at speed 2, a clip started at 0 breaks off near
      // position 4000.
      if (video === 'breaks_off') this._script = setTimeout(() => this._fail('The clip broke off'), TROUBLE_AFTER_MS);
      if (video === 'stalls') this._script = setTimeout(() => this._stall(), TROUBLE_AFTER_MS);
    }
  }

  private _run(): void {
    this._setBuffering(false);
    this._go(this.position);
    this._tell({ event: 'playbackState', state: 'playing', timestamp: Date.now() });
  }

  private _stall(): void {
    // `_wanted` stays set and no timer is left, so the player hangs in buffering until another
    // call, such as play or pause, ends it.
    this._stand(this.position);
    this._setBuffering(true);
  }

  private _setBuffering(buffering: boolean): void {
    // Only a change is told, so callers may repeat the current state.
    if (buffering !== this._buffering) this._tell({ event: buffering ? 'bufferingStart' : 'bufferingEnd' });
    this._buffering = buffering;
  }

  private _fail(message: string, useCache = true): void {
    this._halt(this.position);
    // Lets the next play load again, even if the clip had loaded before it failed.
    this._loading = undefined;
    this._world.app.emitError(this._events, new PlatformError('-1', message, { useCache }));
  }

  private _halt(position: number): void {
    this._wanted = false;
    clearTimeout(this._script);
    this._setBuffering(false);
    this._stand(position);
  }

  private _moveTo(position: number): void {
    // While the clock stands, only the anchor moves; starting it here would make a seek in a
    // paused clip play.
    if (this._anchor.time === undefined) this._anchor.position = position;
    else this._go(position);
  }

  private _go(position: number): void {
    // Clears the timers of the previous run first, or a seek during play would leave two sets
    // going.
    this._stand(position);
    const reel = this._reel!;
    this._anchor.time = Date.now();
    reel.play(position, this._speed, this._muted);
    reel.show(position);
    this._picture = setInterval(() => reel.show(this.position), PICTURE_INTERVAL_MS);
    // From 4000 in a clip of 10000, at speed 2, the end comes after (10000 - 4000) / 2 = 3000 ms.
    this._end = setTimeout(() => this._finish(), (reel.duration - position) / this._speed);
  }

  private _stand(position: number): void {
    clearTimeout(this._end);
    clearInterval(this._picture);
    if (this._anchor.time !== undefined) this._reel?.pause();
    this._anchor = { position, time: undefined };
  }

  private _finish(): void {
    this._tell({ event: 'completed', isLoop: this.looping });
    if (this.looping) {
      // A loop goes on without another `playing` event.
      this._go(0);
    } else {
      this._halt(0);
      this._tell({ event: 'playbackState', state: 'stopped' });
    }
  }

  private _tell(event: Record<string, unknown>): void {
    this._world.app.emit(this._events, event);
  }
}
