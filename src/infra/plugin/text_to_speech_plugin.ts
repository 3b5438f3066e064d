/** The host's text-to-speech engine. No screen uses it at present: all speech is recorded audio. */
import { MethodChannel } from '@/platform';

const channel = new MethodChannel('text_to_speech');

export class TextToSpeechPlugin {
  static async play(text?: string | null): Promise<void> {
    if (text) await channel.invoke('play', { text });
  }

  static async stop(): Promise<void> {
    await channel.invoke('stop');
  }
}
