/** The host's speech engine. */
import { MethodChannel } from '@/platform';

export class VoiceTestManager {
  static readonly instance = new VoiceTestManager();

  private readonly _channel = new MethodChannel('voice_test_plugin');

  /** Opens the device's settings for the app, where refused permissions can be allowed. */
  async openPermissionSetting(): Promise<void> {
    await this._channel.invoke('openPermissionSetting');
  }
}
