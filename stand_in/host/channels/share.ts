/** Shares content to WeChat. */
import { leaveApp } from '../lifecycle';
import type { ChannelMethods, World } from '../world';

export function shareChannel(world: World): ChannelMethods {
  return {
    do_share: ({ shareType, title, webUrl }) => {
      leaveApp(world, `WeChat ${shareType === 0 ? 'chat' : 'moments'}: ${title ?? webUrl}`);
      return true;
    },
  };
}
