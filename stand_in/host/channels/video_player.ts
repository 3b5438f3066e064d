/** Video and audio players. They run on the page's clock, so fake timers advance them. */
import { PlatformError, textures } from '@/platform';
import { type Reel, reelOfFile, reelOfId } from '../clips';
import type { ChannelMethods, World } from '../world';

export const VIDEO_PLAYER = 'plugins.vantoria.io/videoPlayer';

const PICTURE_INTERVAL = 100;
const BUFFERING_TIME = 2000;

export function videoPlayerChannel(world: World): ChannelMethods {
  const players = new Map<number, Player>();
  const player = ({ textureId }: { textureId: number }) => {
    const found = players.get(textureId);
    if (!found) throw new PlatformError('no_player', `No player ${textureId}`);
    return found;
  };

  return {
    init: () => null,
    create: async (source) => {
      const textureId = world.nextTextureId();
      players.set(textureId, new Player(world, textureId, load(source), needsNetwork(source)));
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
  return !!videoId || !!uri?.startsWith('http');
}

function load(source: Source): Promise<Reel> {
  if (source.videoId) return reelOfId(source.videoId);
  return reelOfFile(source.asset ? `/${source.asset}` : source.uri!);
}

class Player {
  looping = false;
  usesCache = true;
  private speed = 1;
  private muted = false;
  private disposed = false;
  /** Whether `play` was called, possibly before the clip loaded. */
  private wanted = false;
  private reel?: Reel;
  private readonly events: string;

  /** The position at the last clock update, and its time; `time` is undefined while paused. */
  private anchor = { position: 0, time: undefined as number | undefined };
  private end?: ReturnType<typeof setTimeout>;
  private picture?: ReturnType<typeof setInterval>;
  private start?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly world: World,
    private readonly textureId: number,
    private readonly loading: Promise<Reel>,
    private readonly needsNetwork: boolean,
  ) {
    this.events = `${VIDEO_PLAYER}/videoEvents${textureId}`;
    world.whenFollowed(this.events, () => void this.initialize());
  }

  get position(): number {
    const { position, time } = this.anchor;
    return time === undefined ? position : Math.min(position + (Date.now() - time) * this.speed, this.reel!.duration);
  }

  async play(): Promise<number> {
    this.wanted = true;
    this.reel = await this.loading;
    if (!this.wanted) return Date.now();
    clearTimeout(this.start);
    const { video, network } = this.world.switches;
    const offline = this.needsNetwork && network === 'none';
    if (offline || video === 'fails' || (video === 'fails_with_cache' && this.usesCache)) {
      const details = { useCache: video !== 'fails_with_cache' };
      this.world.app.emitError(this.events, new PlatformError('-1', 'The clip does not play', details));
    } else if (video === 'buffers') {
      this.tell({ event: 'bufferingStart' });
      this.start = setTimeout(() => {
        this.tell({ event: 'bufferingEnd' });
        this.run();
      }, BUFFERING_TIME);
    } else if (video !== 'never_starts') {
      this.run();
    }
    return Date.now();
  }

  pause(): void {
    this.wanted = false;
    clearTimeout(this.start);
    this.stand(this.position);
    this.tell({ event: 'playbackState', state: 'paused' });
  }

  seekTo(position: number): boolean {
    this.moveTo(position);
    this.reel?.show(position);
    return true;
  }

  setSpeed(speed: number): void {
    const position = this.position;
    this.speed = speed;
    this.moveTo(position);
  }

  setMute(muted: boolean): void {
    this.muted = muted;
    this.moveTo(this.position);
  }

  dispose(): void {
    this.disposed = true;
    this.wanted = false;
    clearTimeout(this.start);
    this.stand(0);
    textures.detach(this.textureId);
  }

  private async initialize(): Promise<void> {
    this.reel = await this.loading;
    if (this.disposed) return;
    textures.attach(this.textureId, this.reel.element);
    const { duration, width, height } = this.reel;
    this.tell({ event: 'initialized', duration, width, height });
    this.tell({ event: 'bufferingUpdate', values: [[0, duration]] });
  }

  private run(): void {
    this.go(this.position);
    this.tell({ event: 'playbackState', state: 'playing', timestamp: Date.now() });
  }

  private moveTo(position: number): void {
    if (this.anchor.time === undefined) this.anchor.position = position;
    else this.go(position);
  }

  private go(position: number): void {
    this.stand(position);
    const reel = this.reel!;
    this.anchor.time = Date.now();
    reel.play(position, this.speed, !this.muted && this.world.switches.sound);
    reel.show(position);
    this.picture = setInterval(() => reel.show(this.position), PICTURE_INTERVAL);
    this.end = setTimeout(() => this.finish(), (reel.duration - position) / this.speed);
  }

  private stand(position: number): void {
    clearTimeout(this.end);
    clearInterval(this.picture);
    if (this.anchor.time !== undefined) this.reel?.pause();
    this.anchor = { position, time: undefined };
  }

  private finish(): void {
    this.tell({ event: 'completed', isLoop: this.looping });
    if (this.looping) {
      this.go(0);
    } else {
      this.stand(0);
      this.tell({ event: 'playbackState', state: 'stopped' });
    }
  }

  private tell(event: Record<string, unknown>): void {
    this.world.app.emit(this.events, event);
  }
}
