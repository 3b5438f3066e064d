/** Hands a link, a text or a picture to WeChat, which shows what it received. */
import { served } from '../address';
import { leaveApp } from '../lifecycle';
import type { ChannelMethods, World } from '../world';

const IMAGE = 1;

export function shareChannel(world: World): ChannelMethods {
  return {
    do_share: ({ shareType, contentType, title, summary, webUrl, imgUrl }) => {
      leaveApp(world, `Shared to WeChat ${shareType === 0 ? 'chat' : 'moments'}`);
      if (contentType === IMAGE) world.overlay.attach({ picture: pictureOf(webUrl) });
      else world.overlay.attach({ picture: pictureOf(imgUrl), texts: [title, summary, webUrl].filter(Boolean) });
      return true;
    },
  };
}

/** The sample server has no image service, so a template suffix is dropped. */
function pictureOf(url: string | null | undefined): string | undefined {
  return url ? served(url.split('~')[0]!) : undefined;
}
