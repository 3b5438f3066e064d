/**
 * Shows the server's notices for the mine tab: pop-ups while that tab is visible, red dots at any time. A pop-up is
 * acknowledged once shown, a red dot when the user opens its entry.
 */
import { showPopAboutDialogNotification } from '@/modules/learn/pop_ups';
import {
  MineMessageCenterModel,
  MineMessageCenterRedDotModel,
  mineMessageCenterRedDotNotifier,
} from '@/modules/mine/mine_message_center_model';
import { MinePageModel } from '@/modules/mine/mine_page_model';
import { type AckCallback, WSChannelManager, type WSChannelObserver } from '@/modules/service/channel_message';
import { debugPrint } from '@/platform';
import { WSChannel, type WSNotice, WSNoticeType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { MineTabRedDotModel, mineTabRedDotNotifier } from './home_notifiers';

const PULL_DELAY_MS = 200;

export class HomeChannelObserver implements WSChannelObserver {
  readonly observedChannels = [
    WSChannel.CHANNEL_MY_TAB_POP_UP,
    WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT,
    WSChannel.CHANNEL_COUPON_RED_DOT,
    WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT,
    WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT,
  ];
  private _acknowledge: AckCallback = () => {};

  /** @param _mineTabAtTop returns the context for pop-ups, or null unless the mine tab is visible */
  constructor(private readonly _mineTabAtTop: () => BuildContext | null) {}

  registerAckCallback(callback: AckCallback): void {
    this._acknowledge = callback;
  }

  canProcess(channel: WSChannel): boolean {
    if (channel === WSChannel.CHANNEL_MY_TAB_POP_UP) return this._mineTabAtTop() !== null;
    return this.observedChannels.includes(channel);
  }

  /** Call when the mine tab may have become visible, to pull the pop-ups that are pending on the server. */
  pullSoon(): void {
    setTimeout(() => {
      if (this._mineTabAtTop()) void WSChannelManager.instance.pullChannel(this.observedChannels);
    }, PULL_DELAY_MS);
  }

  setupChannelMessage(channel: WSChannel, notices: WSNotice[]): void {
    switch (channel) {
      case WSChannel.CHANNEL_MY_TAB_POP_UP:
        this._showPopUp(notices);
        break;
      case WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT:
      case WSChannel.CHANNEL_COUPON_RED_DOT:
      case WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT:
        for (const notice of notices) this._showEntryDot(channel, notice);
        break;
      case WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT:
        for (const notice of notices) this._showMessageCount(channel, notice);
    }
  }

  private _showPopUp(notices: WSNotice[]): void {
    const notice = notices.find(({ noticeType }) => noticeType === WSNoticeType.WS_NOTICE_TYPE_COMMON_POP_UP);
    const context = this._mineTabAtTop();
    if (!notice || !context) return;
    showPopAboutDialogNotification(context, notice.commonPopUp, true).catch(debugPrint);
    this._acknowledge(notice, true);
  }

  private _showEntryDot(channel: WSChannel, notice: WSNotice): void {
    const show = notice.noticeKey !== '';
    const onClear = () => {
      if (!show) return;
      this._acknowledge(notice, true);
      mineTabRedDotNotifier.value = new MineTabRedDotModel(channel, false);
    };
    const isChanged = MinePageModel.shared.updateRedDot(channel, show, onClear);
    if (isChanged) mineTabRedDotNotifier.value = new MineTabRedDotModel(channel, show);
  }

  private _showMessageCount(channel: WSChannel, notice: WSNotice): void {
    const model = MineMessageCenterModel.getInstance();
    const tell = (count: number) => {
      mineMessageCenterRedDotNotifier.value = new MineMessageCenterRedDotModel(channel, count);
    };
    const onClear = () => {
      this._acknowledge(notice, true);
      tell(0);
      model.notifierTabRedDotIfNeeded();
    };
    const count = Number(notice.redDotData.redDotNum);
    if (model.updateRedDot(channel, count, onClear)) tell(count);
  }
}
