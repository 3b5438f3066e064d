/** How many messages the user has not read, as the badges show it, and what a tap on the message centre does. */
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { PLAIN_DOT } from '@/infra/widget/vt_red_dot';
import { bottomTabBarNotifier, RedDotModel, TabBarItemType } from '@/modules/home/home_notifiers';
import { WSChannel } from '@/protocol/common';
import { type BuildContext, ValueNotifier } from '@/toolkit';

export class MineMessageCenterRedDotModel {
  constructor(
    readonly type: WSChannel,
    readonly count: number,
  ) {}
}

/** Tells the mine tab's header that the number is another one. */
export const mineMessageCenterRedDotNotifier = new ValueNotifier<MineMessageCenterRedDotModel | null>(null);

type TapAction = (context: BuildContext) => void;

export class MineMessageCenterModel {
  private static instance?: MineMessageCenterModel;

  /** The action counts for the first call only; `setCustomizeTap` replaces it. */
  static getInstance({ onTapCustomiz }: { onTapCustomiz?: TapAction } = {}): MineMessageCenterModel {
    MineMessageCenterModel.instance ??= new MineMessageCenterModel(onTapCustomiz);
    return MineMessageCenterModel.instance;
  }

  /** 0 none, -1000 one, else the number. */
  unreadCount = 0;
  private ackCallBack: (() => void) | undefined = () => {};

  private constructor(private onTapCustomize?: TapAction) {}

  setCustomizeTap({ onTapCustomiz }: { onTapCustomiz: TapAction }): void {
    this.onTapCustomize = onTapCustomiz;
  }

  /** Whether the badge is another one now. */
  updateRedDot(channel: WSChannel, count: number, ackCallBack: () => void): boolean {
    if (channel !== WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT) return false;
    this.ackCallBack = ackCallBack;
    const unreadCount = count === 1 ? PLAIN_DOT : Math.max(0, count);
    if (unreadCount === this.unreadCount) return false;
    this.unreadCount = unreadCount;
    this.notifierTabRedDotIfNeeded();
    return true;
  }

  /** The tab bar shows the number together with the dot of the tab's entries. */
  notifierTabRedDotIfNeeded(): void {
    const shown = bottomTabBarNotifier.value?.mineTabRedDotShow ?? false;
    bottomTabBarNotifier.value = new RedDotModel(TabBarItemType.mine, this.unreadCount, shown);
  }

  onTap(context: BuildContext): void {
    this.doAckCallBack();
    this.notifierTabRedDotIfNeeded();
    this.onTapCustomize?.(context);
  }

  doAckCallBack(): void {
    if (!this.ackCallBack) return;
    void TallyoUtil.onEventV3('click', { content: 'message', position: 'mine_tab' });
    this.ackCallBack();
    this.unreadCount = 0;
    this.ackCallBack = undefined;
  }
}
