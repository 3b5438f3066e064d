/** The device's lock screen, with a player for whatever the app announced on the "voice" channel. */
import { leaveApp } from './lifecycle';
import type { OverlayPlayer } from './overlay';
import type { StandIn } from './switches';
import type { World } from './world';

type Button = Parameters<StandIn['lockScreen']>[0];

export interface Track {
  title: string;
  desc: string;
  isPlaying: boolean;
}

export class LockScreen {
  private _track?: Track;

  constructor(private readonly _world: World) {}

  lock(): void {
    leaveApp(this._world, 'The screen is locked.');
    this._world.overlay.makeLockScreen();
    this.setTrack(this._track);
  }

  /** Without a track the lock screen has no player. */
  setTrack(track: Track | undefined): void {
    this._track = track;
    this._world.overlay.showPlayer(track && this._playerOf(track));
  }

  press(button: Button): void {
    this._world.app.invoke('voice', button).catch(() => {});
  }

  private _playerOf({ title, desc, isPlaying }: Track): OverlayPlayer {
    const buttons: Button[] = ['previous', isPlaying ? 'pause' : 'play', 'next'];
    return { texts: [title, desc], actions: buttons.map((label) => ({ label, run: () => this.press(label) })) };
  }
}
