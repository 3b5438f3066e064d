/** Sharing to WeChat: a link, or the check-in card as a picture. */
import { ShareMethodChannel } from '@/infra/plugin/share_method_channel';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { isOnline } from '@/infra/util/net_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { Util } from '@/infra/util/util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import { debugPrint, unwatched } from '@/platform';
import { ReqOfGenerateSharePic } from '@/protocol/common';
import { type BuildContext, GlobalKey } from '@/toolkit';
import { ShareCardPage } from './share_card';
import { SHARE_PLATFORMS, type ShareType } from './share_type';
import { ShareWidget } from './share_widget';

export interface LinkShare {
  shareType: ShareType;
  /** Without a `webUrl` it is shared as plain text. */
  title?: string;
  webUrl?: string;
  imgUrl?: string;
  summary?: string;
  /** Runs after the result toast, whether the share succeeded or not; never when WeChat is missing. */
  callback?(): void;
  /** Added to the "share_to_platform" event. */
  logParams?: Record<string, unknown>;
}

const TRY_LATER = '分享失败，请稍候再试';

export class ShareUtil {
  static async doShare({ shareType, title, webUrl, imgUrl, summary, callback, logParams }: LinkShare): Promise<void> {
    if (!(await requireWeChat())) return;
    void TallyoUtil.onEventV3('share_to_platform', { ...logParams, platform: SHARE_PLATFORMS[shareType] });
    // Without a link or a title nothing is sent.
    let isShared = Boolean(webUrl || title);
    try {
      await ShareMethodChannel.doShare(shareType, title, webUrl, imgUrl, summary);
    } catch (error) {
      debugPrint(error);
      isShared = false;
    }
    ToastUtil.showShortToast(isShared ? '分享成功' : '分享失败', { position: { align: 'bottomCenter', offset: -30 } });
    callback?.();
  }

  /**
   * Shows the check-in card with its share buttons. Resolves with its overlay, or with undefined when none was shown.
   * @param position where the card was opened, for analytics
   */
  static readonly doCutShare = waitingTap(async (context: BuildContext, position: string) => {
    // A pop-up that opens the card may close while the request runs.
    const place = context.overlay?.context;
    const isLate = context.navigator?.watchPages();
    if (!(await isOnline())) return void ToastUtil.showShortToast('网络未连接');
    const request = ReqOfGenerateSharePic.from({ placeHolder: 'place_holder' });
    const data = await askServer((api) => api.GenerateSharePic(request));
    if (data?.errNo !== 0) return void ToastUtil.showShortToast(TRY_LATER);
    // The card would cover a page that opened meanwhile, for instance from a notification.
    if (!place?.mounted || isLate?.()) return undefined;

    const cardKey = new GlobalKey();
    const close = () => {
      void TallyoUtil.onEventV3('close', { content: 'popup' });
      overlay.tryRemoveEntry();
    };
    const share = waitingTap(async (shareType: ShareType) => {
      if (!(await requireWeChat())) return;
      void TallyoUtil.onEventV3('share', { target_type: 'clock', position, content: SHARE_PLATFORMS[shareType] });
      await sharePicture(shareType, cardKey);
      overlay.tryRemoveEntry();
    });
    const overlay = new ShareWidget(<ShareCardPage data={data} cardKey={cardKey} onClose={close} onShare={share} />);
    overlay.show(place);
    return overlay;
  });
}

/** Tells the learner when WeChat is missing. */
async function requireWeChat(): Promise<boolean> {
  const isInstalled = await Account.instance.isWXAppInstalled();
  if (!isInstalled) ToastUtil.showShortToast('未安装微信，无法分享');
  return isInstalled;
}

async function sharePicture(shareType: ShareType, cardKey: GlobalKey): Promise<void> {
  const url = await ToastUtil.duringLoading(() => Util.cutScreen(cardKey));
  if (url) void unwatched(ShareMethodChannel.shareImg(shareType, url));
  else ToastUtil.showShortToast(TRY_LATER);
}
