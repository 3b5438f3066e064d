/** The device's clipboard, for plain text. */
import { platformChannel } from './platform_channel';

export const clipboard = {
  async setText(text: string): Promise<void> {
    await platformChannel.invoke('setClipboard', text);
  },
};
