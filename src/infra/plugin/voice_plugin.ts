/** Shows the words book's playback on the lock screen and receives its media commands. */
import { MethodChannel, real } from '@/platform';

const channel = new MethodChannel('voice');

/** The word being played. */
export interface VoiceInfo {
  title: string;
  desc: string;
  /** In seconds. */
  duration: number;
}

/** Receives the lock screen's media commands. */
export interface LockedScreenPlayer {
  /** @param command "play", "pause", "previous" or "next" */
  onLockedScreenVoiceEvent(command: string): void;
}

export class VoicePlugin {
  /** Set by the words book page while it is mounted. */
  static wordsBookState: LockedScreenPlayer | null = null;
  private static _registered = false;

  /** Subscribes to the host's commands. Safe to call more than once. */
  static setup(): void {
    if (VoicePlugin._registered) return;
    VoicePlugin._registered = true;
    channel.setHandler((command) => {
      VoicePlugin.wordsBookState?.onLockedScreenVoiceEvent(command);
    });
  }

  static async play(info: VoiceInfo): Promise<void> {
    await channel.invoke('play', { ...info, duration: real(info.duration) });
  }

  static async pause(info: VoiceInfo): Promise<void> {
    await channel.invoke('pause', { ...info, duration: real(info.duration) });
  }

  static async clear(): Promise<void> {
    await channel.invoke('clear');
  }
}
