/** The host's player plugin for tests: `const players = fakePlayers(fakeHost())`. */
import { PlatformError } from '@/platform';
import type { FakeHost } from '@/platform/testing';
import { VIDEO_PLAYER_CHANNEL } from './channel';

/** Plays, pauses and seeks when asked, but its position moves only when the test sets it. */
export class FakePlayer {
  position = 0;
  isPlaying = false;
  isDisposed = false;
  /** Set by a failure: the next `play` loads the clip again. */
  isBroken = false;
  /** Every call but the position polls, in order: "play", "seekTo 1500". */
  readonly calls: string[] = [];

  constructor(
    private readonly _host: FakeHost,
    readonly textureId: number,
    /** The video id, asset path or URI. */
    readonly source: string,
  ) {}

  private get _channel(): string {
    return `${VIDEO_PLAYER_CHANNEL}/videoEvents${this.textureId}`;
  }

  emit(event: string, fields: object = {}): void {
    this._host.emit(this._channel, { event, ...fields });
  }

  load(duration: number): void {
    this.isBroken = false;
    this.emit('initialized', { duration, width: 720, height: 1280 });
  }

  setState(state: 'playing' | 'paused' | 'stopped'): void {
    this.isPlaying = state === 'playing';
    this.emit('playbackState', { state });
  }

  complete(): void {
    this.position = 0;
    this.emit('completed', { isLoop: false });
    this.setState('stopped');
  }

  fail(message = 'broken', details?: unknown): void {
    this.isPlaying = false;
    this.isBroken = true;
    this._host.emitError(this._channel, new PlatformError('-1', message, details));
  }
}

interface FakePlayersOptions {
  /** With it, each player loads by itself on its first call. */
  duration?: number;
  /** Until it resolves, the host creates no player. */
  created?: Promise<void>;
}

/** Returns the players in order of creation. */
export function fakePlayers(
  host: FakeHost,
  { duration, created }: FakePlayersOptions = { duration: 60_000 },
): FakePlayer[] {
  const players: FakePlayer[] = [];
  const method =
    (name: string, effect?: (player: FakePlayer, args: any) => unknown) =>
    ({ textureId, ...args }: { textureId: number }) => {
      const player = players[textureId - 1]!;
      const loads = player.calls.length === 0 || (player.isBroken && name === 'play');
      if (duration !== undefined && loads) player.load(duration);
      player.calls.push([name, ...Object.values(args)].join(' '));
      return effect?.(player, args) ?? null;
    };
  host.answer({
    [VIDEO_PLAYER_CHANNEL]: {
      init: () => null,
      create: ({ videoId, asset, uri }) => {
        const create = () => ({
          textureId: players.push(new FakePlayer(host, players.length + 1, videoId ?? asset ?? uri)),
        });
        return created ? created.then(create) : create();
      },
      play: method('play', (player) => player.setState('playing')),
      pause: method('pause', (player) => player.setState('paused')),
      seekTo: method('seekTo', (player, { location }) => {
        player.position = location;
        return true;
      }),
      setSpeed: method('setSpeed'),
      setLooping: method('setLooping'),
      setMute: method('setMute'),
      setNoCache: method('setNoCache'),
      position: ({ textureId }) => players[textureId - 1]!.position,
      dispose: method('dispose', (player) => {
        player.isPlaying = false;
        player.isDisposed = true;
      }),
      preloadByVideoIdAndUrls: () => null,
    },
  });
  return players;
}
