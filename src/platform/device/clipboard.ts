/** The device's clipboard, for plain text. */
import { askHost } from '../time_limit';
import { platformChannel } from './platform_channel';

export const clipboard = {
  async setText(text: string): Promise<void> {
    await askHost(platformChannel, 'setClipboard', text);
  },
};
