/** Shares a web page, a text or an image to WeChat. */
import { MethodChannel } from '@/platform';

const channel = new MethodChannel('share');

const TEXT = 0;
const IMAGE = 1;
const WEB_PAGE = 4;

type Text = string | null | undefined;

export class ShareMethodChannel {
  /** Shares a web page if `webUrl` is set, otherwise `title` as plain text. Does nothing without either. */
  static async doShare(shareType: number, title: Text, webUrl: Text, imgUrl: Text, summary: Text): Promise<void> {
    if (webUrl) {
      const thumbnail = imgUrl && !imgUrl.includes('~') ? `${imgUrl}~300x300.jpg` : imgUrl;
      const page = { shareType, contentType: WEB_PAGE, title, webUrl, imgUrl: thumbnail, summary };
      await channel.invoke('do_share', page);
    } else if (title) {
      await channel.invoke('do_share', { shareType, contentType: TEXT, title });
    }
  }

  /** The host downloads the image. */
  static async shareImg(shareType: number, url: Text): Promise<void> {
    if (url) await channel.invoke('do_share', { shareType, contentType: IMAGE, webUrl: url });
  }
}
