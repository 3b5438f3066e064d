/** The unread message count shown in badges, and the message centre's tap action. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { PLAIN_DOT } from '@/infra/widget/vt_red_dot';
import { bottomTabBarNotifier, RedDotModel, TabBarItemType } from '@/modules/home/home_notifiers';
import { WSChannel } from '@/protocol/common';
import { type BuildContext, ValueNotifier } from '@/toolkit';
import type { TapAction } from './mine_setting_item_model';

export class MineMessageCenterRedDotModel {
  constructor(
    readonly type: WSChannel,
    readonly count: number,
  ) {}
}

/** Notifies the mine tab's header when the count changes. */
export const mineMessageCenterRedDotNotifier = new ValueNotifier<MineMessageCenterRedDotModel | null>(null);

export class MineMessageCenterModel {
  private static _instance?: MineMessageCenterModel;

  /** `onTapCustomiz` is only used on the first call; `setCustomizeTap` replaces it. */
  static getInstance({ onTapCustomiz }: { onTapCustomiz?: TapAction } = {}): MineMessageCenterModel {
    MineMessageCenterModel._instance ??= new MineMessageCenterModel(onTapCustomiz);
    return MineMessageCenterModel._instance;
  }

  /** 0 for none, -1000 for one, otherwise the count. */
  unreadCount = 0;
  private _ackCallBack: (() => void) | undefined = () => {};

  private constructor(private _onTapCustomize?: TapAction) {}

  setCustomizeTap({ onTapCustomiz }: { onTapCustomiz: TapAction }): void {
    this._onTapCustomize = onTapCustomiz;
  }

  /** Returns whether the badge changed. */
  updateRedDot(channel: WSChannel, count: number, ackCallBack: () => void): boolean {
    if (channel !== WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT) return false;
    this._ackCallBack = ackCallBack;
    const unreadCount = count === 1 ? PLAIN_DOT : Math.max(0, count);
    if (unreadCount === this.unreadCount) return false;
    this.unreadCount = unreadCount;
    this.notifierTabRedDotIfNeeded();
    return true;
  }

  /** Forgets the previous user's unread messages without acknowledging them. */
  reset(): void {
    this._ackCallBack &&= () => {};
    this.unreadCount = 0;
    this.notifierTabRedDotIfNeeded();
  }

  /** Publishes the count to the tab bar, together with the entries' red dot. */
  notifierTabRedDotIfNeeded(): void {
    const shown = bottomTabBarNotifier.value?.mineTabRedDotShow ?? false;
    bottomTabBarNotifier.value = new RedDotModel(TabBarItemType.mine, this.unreadCount, shown);
  }

  onTap(context: BuildContext): void {
    this.doAckCallBack();
    this.notifierTabRedDotIfNeeded();
    this._onTapCustomize?.(context);
  }

  doAckCallBack(): void {
    if (!this._ackCallBack) return;
    void TallyoUtil.onEventV3('click', { content: 'message', position: 'mine_tab' });
    this._ackCallBack();
    this.unreadCount = 0;
    this._ackCallBack = undefined;
  }
}
