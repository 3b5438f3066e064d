/** Shows the words book's playback on the lock screen and receives its media commands. */
import { MethodChannel } from '@/platform';

const channel = new MethodChannel('voice');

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

  /** @param info "title", "desc" and "duration" of the current word */
  static async play(info: Record<string, unknown>): Promise<void> {
    await channel.invoke('play', info);
  }

  static async pause(info: Record<string, unknown>): Promise<void> {
    await channel.invoke('pause', info);
  }

  static async clear(): Promise<void> {
    await channel.invoke('clear');
  }
}
