/** Process-wide notifiers shared by the router, the home page, the tab bar and the tabs. */
import type { WSChannel } from '@/protocol/common';
import { ValueNotifier } from '@/toolkit';

export const LEARN_TAB = 0;
export const MINE_TAB = 1;

/** The index of the selected tab; -1 before the first selection. */
export const homeTabNotifier = new ValueNotifier(-1);

/** A request for the home page to switch tabs. */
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
    /** 0 for no badge, -1000 for a plain dot, 2 or more for a count. */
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
  return name === 'mine' ? MINE_TAB : LEARN_TAB;
}
