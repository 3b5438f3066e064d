/** Lets the host show and control the words book's playback on the lock screen. */
import { MethodChannel } from '@/platform';

const channel = new MethodChannel('voice');

/** The page whose playback the host controls. */
export interface LockedScreenPlayer {
  /** "play", "pause", "previous" or "next". */
  onLockedScreenVoiceEvent(command: string): void;
}

export class VoicePlugin {
  /** Set by the page while it exists. */
  static wordsBookState: LockedScreenPlayer | null = null;
  private static _registered = false;

  /** Listens to the host's commands from the first call on. */
  static setup(): void {
    if (VoicePlugin._registered) return;
    VoicePlugin._registered = true;
    channel.setHandler((command) => {
      VoicePlugin.wordsBookState?.onLockedScreenVoiceEvent(command);
    });
  }

  /** @param info "title", "desc" and "duration" of the word that plays. */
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
