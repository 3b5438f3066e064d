/** Whether the system lets the app notify the learner. */
import { MethodChannel, replyOf } from '@/platform';

const channel = new MethodChannel('notification');

export class NotificationPlugin {
  static async openNotificationSetting(): Promise<void> {
    await channel.invoke('openNotificationSetting');
  }

  /** 0 when notifications are not allowed. */
  static async hasPermission(): Promise<number | undefined> {
    return replyOf('int', channel.invoke('hasPermission'));
  }
}
