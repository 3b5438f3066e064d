/** The device's vibrator. */
import { platformChannel } from './platform_channel';

export const vibration = {
  hasVibrator(): Promise<boolean> {
    return platformChannel.invoke<boolean>('hasVibrator');
  },

  hasAmplitudeControl(): Promise<boolean> {
    return platformChannel.invoke<boolean>('hasAmplitudeControl');
  },

  /** `duration` in milliseconds, `amplitude` from 1 to 255. */
  async vibrate(pulse: { duration: number; amplitude?: number }): Promise<void> {
    await platformChannel.invoke('vibrate', pulse);
  },

  /** The system's haptic impact feedback (iOS). */
  async impact(strength: 'light' | 'medium' | 'heavy'): Promise<void> {
    await platformChannel.invoke('impact', strength);
  },
};
