/**
 * The learn tab's pop-up, top notice and teacher's message. Each is sent with the home data until it is acknowledged.
 * Only the day's check-in comes by itself; testers order the rest.
 */
import {
  Button,
  HomeNotice,
  type HomePopUp,
  IMNotice,
  ImageStruct,
  RespOfEffectTestResult,
  RespOfGetHomeNotice,
  RespOfHandlePopUp,
  RespOfPopUpAck,
  TopNotice,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import type { OrderHandlers } from '../control';
import { checkInDays } from '../course/study_time';
import type { Answers } from '../operations';
import type { User } from '../world';
import type { PopUpName } from './pop_up_names';
import { samplePopUp } from './pop_ups';

export interface HomeNoticeOrder {
  popUp?: PopUpName;
  topNotice?: boolean;
  teacherMessage?: boolean;
}

declare module '../control' {
  interface AreaOrders {
    homeNotices: HomeNoticeOrder;
  }
}

interface Pending {
  popUp?: HomePopUp;
  topNotice?: TopNotice;
  imNotice?: IMNotice;
  /** Seeded from the clock, as the app remembers the ids of an earlier server run. */
  lastId: bigint;
  /** The check-ins that need no pop-up any more. */
  celebrated: number;
}

const LIFETIME_SECONDS = 60 * 60;

const newPending = (user: User): Pending => ({ lastId: BigInt(Date.now()), celebrated: checkInDays(user).length });
const pending = (user: User) => user.part(newPending);
const expiry = () => Math.floor(Date.now() / 1000) + LIFETIME_SECONDS;

/** Returns undefined while nothing is pending. */
export function homeNotice(user: User): HomeNotice | undefined {
  const state = pending(user);
  const checkIns = checkInDays(user).length;
  if (checkIns > state.celebrated && !state.popUp) {
    state.celebrated = checkIns;
    addNotices(user, { popUp: 'clock_in' });
  }
  const { popUp, topNotice, imNotice } = state;
  return popUp || topNotice || imNotice ? HomeNotice.from({ popUp, topNotice, imNotice }) : undefined;
}

export function addNotices(user: User, { popUp, topNotice, teacherMessage }: HomeNoticeOrder): void {
  const state = pending(user);
  const id = ++state.lastId;
  const common = { id, expiredTimeUtc: expiry(), templateCode: 'sample' };
  if (popUp) state.popUp = samplePopUp(popUp, user, id);
  if (topNotice) {
    state.topNotice = TopNotice.from({
      ...common,
      text: '你有一张训练营优惠券，记得在到期前使用',
      icon: ImageStruct.from({ url: pictureUrl('gift') }),
      button: Button.from({ text: '去查看', schema: '//mine_coupon' }),
      topNoticeKey: `top-${id}`,
    });
  }
  if (teacherMessage) {
    const text = '每天学习 10 分钟就能打卡，加油！';
    state.imNotice = IMNotice.from({ ...common, text, schema: '//attendance', imKey: `im-${id}` });
  }
}

export const orders: OrderHandlers = { homeNotices: addNotices };

export const answers: Answers = {
  PopUpAck({ popKey, imKey, topNoticeKey }, user) {
    const state = pending(user);
    if (state.popUp?.popKey === popKey) state.popUp = undefined;
    if (state.imNotice?.imKey === imKey) state.imNotice = undefined;
    if (state.topNotice?.topNoticeKey === topNoticeKey) state.topNotice = undefined;
    return RespOfPopUpAck.from({ errNo: 0 });
  },

  /** The teacher follows a refusal with some encouragement. */
  HandlePopUp({ enter }, user) {
    if (!enter) addNotices(user, { teacherMessage: true });
    return RespOfHandlePopUp.from({ errNo: 0 });
  },

  GetHomeNotice: (_, user) => RespOfGetHomeNotice.from({ errNo: 0, notice: homeNotice(user) }),

  EffectTestResult: () => RespOfEffectTestResult.from({ errNo: 0 }),
};
