import { beforeEach, expect, it, vi } from 'vitest';
import { MineMessageCenterModel } from '@/modules/mine/mine_message_center_model';
import { MinePageModel } from '@/modules/mine/mine_page_model';
import { fakeHost } from '@/platform/testing';
import { CommonPopUp, RedDotData, WSChannel, WSNotice, WSNoticeType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { HomeChannelObserver } from './home_channel_observer';
import { bottomTabBarNotifier, mineTabRedDotNotifier } from './home_notifiers';

const POP_UP = WSChannel.CHANNEL_MY_TAB_POP_UP;
const FEEDBACK = WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT;
const MESSAGES = WSChannel.CHANNEL_INTERNAL_MESSAGE_RED_DOT;

let atTop: BuildContext | null;
let observer: HomeChannelObserver;
let acknowledged: (string | undefined)[];
const page = {} as BuildContext;

const notice = (noticeKey: string, noticeType = WSNoticeType.WS_NOTICE_TYPE_RED_DOT, redDotNum = 0n) =>
  WSNotice.from({ noticeKey, noticeType, redDotData: RedDotData.from({ redDotNum }) });

beforeEach(() => {
  fakeHost({ tallyo: { onEventV3: () => null } });
  atTop = null;
  acknowledged = [];
  observer = new HomeChannelObserver(() => atTop);
  observer.registerAckCallback((shown) => acknowledged.push(shown?.noticeKey));
});

it('accepts pop-ups only while the mine tab is visible, and red dots always', () => {
  const taken = () => [POP_UP, FEEDBACK, MESSAGES, WSChannel.CHANNEL_UNKNOWN].map((one) => observer.canProcess(one));
  expect(taken()).toEqual([false, true, true, false]);
  atTop = page;
  expect(taken()).toEqual([true, true, true, false]);
});

it('shows only the first pop-up, and acknowledges it even if it is empty', () => {
  atTop = page;
  const popUp = (key: string) =>
    Object.assign(notice(key, WSNoticeType.WS_NOTICE_TYPE_COMMON_POP_UP), {
      commonPopUp: CommonPopUp.from({ id: 0n }),
    });
  observer.setupChannelMessage(POP_UP, [notice('dot'), notice('odd', WSNoticeType.WS_NOTICE_TYPE_UNKNOWN)]);
  expect(acknowledged).toEqual([]);
  observer.setupChannelMessage(POP_UP, [notice('dot'), popUp('first'), popUp('second')]);
  expect(acknowledged).toEqual(['first']);
});

it('an entry keeps its dot until it is opened or the server clears it', () => {
  const item = MinePageModel.shared.settingList.flat().find(({ eventKey }) => eventKey === 'feedback')!;
  const changes = vi.fn();
  mineTabRedDotNotifier.addListener(changes);
  for (const key of ['one', 'two']) observer.setupChannelMessage(FEEDBACK, [notice(key)]);
  expect([item.showRedDot, bottomTabBarNotifier.value!.mineTabRedDotShow]).toEqual([true, true]);
  expect(changes).toHaveBeenCalledOnce();

  item.doAckCallBack();
  expect([item.showRedDot, acknowledged]).toEqual([false, ['one']]);

  observer.setupChannelMessage(FEEDBACK, [notice('three')]);
  observer.setupChannelMessage(FEEDBACK, [notice('')]);
  expect([item.showRedDot, bottomTabBarNotifier.value!.mineTabRedDotShow]).toEqual([false, false]);
  item.doAckCallBack();
  expect(acknowledged).toEqual(['one']);
});

it('counts unread messages: one is a plain dot, and opening the messages clears them', () => {
  const model = MineMessageCenterModel.getInstance();
  const badge = () => bottomTabBarNotifier.value?.messageCenterRedDotNumber;
  const counts = [3n, 1n, 0n, 12n].map((count) => {
    observer.setupChannelMessage(MESSAGES, [notice(`${count}`, WSNoticeType.WS_NOTICE_TYPE_RED_DOT, count)]);
    return badge();
  });
  expect(counts).toEqual([3, -1000, 0, 12]);
  const opened = vi.fn();
  model.setCustomizeTap({ onTapCustomiz: opened });
  model.onTap(page);
  expect([badge(), acknowledged]).toEqual([0, ['12']]);
  expect(opened).toHaveBeenCalledWith(page);
});
