/** What the router, the home page, the tab bar and the tabs tell each other. These live as long as the app. */
import type { WSChannel } from '@/protocol/common';
import { ValueNotifier } from '@/toolkit';

/** The tab on screen: 0 learn, 1 mine, -1 before the first one. */
export const homeTabNotifier = new ValueNotifier(-1);

/** The tab that the home page is asked to show. */
export class HomeTabSwitchModel {
  constructor(readonly tabIndex: number) {}
}
export const homeTabSwitchNotifier = new ValueNotifier<HomeTabSwitchModel | null>(null);

export enum TabBarItemType {
  learn,
  mine,
}

/** The badges of one item of the tab bar. */
export class RedDotModel {
  constructor(
    readonly type: TabBarItemType,
    /** 0 no badge, -1000 a plain dot, from 2 on a number. */
    readonly messageCenterRedDotNumber = 0,
    readonly mineTabRedDotShow = false,
  ) {}
}
export const bottomTabBarNotifier = new ValueNotifier<RedDotModel | null>(null);

/** The channel whose notice changed a red dot of the mine tab. */
export class MineTabRedDotModel {
  constructor(
    readonly type: WSChannel,
    readonly showRedDot: boolean,
  ) {}
}
export const mineTabRedDotNotifier = new ValueNotifier<MineTabRedDotModel | null>(null);

export function tabNameToIndex(name: string | null | undefined): number {
  return name === 'mine' ? 1 : 0;
}
