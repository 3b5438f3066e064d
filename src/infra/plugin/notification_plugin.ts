/** The system's notification permission. */
import { askHost, MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('notification');

export class NotificationPlugin {
  static async openNotificationSetting(): Promise<void> {
    await channel.invoke('openNotificationSetting');
  }

  /** Resolves with 0 if notifications are not allowed. */
  static async hasPermission(): Promise<number | undefined> {
    return replyOf('int', askHost(channel, 'hasPermission'));
  }
}
