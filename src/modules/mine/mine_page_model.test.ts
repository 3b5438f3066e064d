import { expect, it, vi } from 'vitest';
// Compiles the modules before the first test's timeout starts to run.
import './mine_page_model';

const ACCOUNT_EVENTS = 'plugins.vantoria.io/account_event';

/** Imports everything anew, as the models are singletons. */
async function start({ isInReview = false, isProjectMode = false, isOnline = true } = {}) {
  vi.resetModules();
  const { fakeHost } = await import('@/platform/testing');
  const { fakeServer } = await import('@/protocol/client/testing');
  const messages = await import('@/protocol/common');
  const host = fakeHost(
    { project_mode: { isProjectMode: () => isProjectMode }, mirel: { mirel_error: () => null } },
    { preferences: { wordsBook: true, teamClockIn: true } },
  );
  const tabInfo = messages.RespOfGetMyTabInfo.from({
    studyGroupEntrance: messages.StudyGroupEntrance.from({ mentorType: messages.GroupMentorType.MENTOR_TYPE_YEAR_VIP }),
  });
  const server = fakeServer(host, { GetMyTabInfo: () => (isOnline ? tabInfo : undefined) });
  const { AppStatus } = await import('@/modules/service/app_status');
  vi.spyOn(AppStatus.instance, 'getLocalAppStatus').mockReturnValue(isInReview);
  const { bottomTabBarNotifier } = await import('@/modules/home/home_notifiers');
  const { Account } = await import('@/packages/account');
  const model = (await import('./mine_page_model')).MinePageModel.shared;
  const logIn = async (userID: bigint) => {
    host.emit(ACCOUNT_EVENTS, { type: 1, status: true, userID });
    await vi.waitFor(() => expect(Account.instance.userID).toBe(userID));
  };
  void Account.instance;
  await vi.waitFor(() => expect(host.isFollowed(ACCOUNT_EVENTS)).toBe(true));
  await logIn(1n);
  await model.requestAll();
  return {
    model,
    server,
    tabInfo,
    refusal: messages.RespOfGetMyTabInfo.from({ errNo: 5 }),
    logIn,
    channels: messages.WSChannel,
    messageCenter: (await import('./mine_message_center_model')).MineMessageCenterModel.getInstance(),
    groups: () => model.settingList.map((group) => group.map((item) => item.eventKey ?? item.title).join(' ')),
    badges: () => [
      bottomTabBarNotifier.value!.mineTabRedDotShow,
      bottomTabBarNotifier.value!.messageCenterRedDotNumber,
    ],
  };
}

it.each([
  [{ isOnline: false }, ['partner test vocabulary_dict plan notice', 'feedback info']],
  [{ isInReview: true }, ['partner team_clock test vocabulary_dict plan notice', 'feedback info']],
  [
    { isProjectMode: true },
    [
      'year_group partner team_clock test vocabulary_dict plan notice',
      'coupon reward',
      'feedback info',
      'Debug:工程模式',
    ],
  ],
])('lists the entries for %o', async (options, expected) => {
  expect((await start(options)).groups()).toEqual(expected);
});

it.each([true, false])('keeps its entries when a load fails, loaded before: %s', async (isOnline) => {
  const { model, server, refusal, groups } = await start({ isOnline });
  const before = groups();
  for (const failure of [undefined, refusal]) {
    server.answer({ GetMyTabInfo: () => failure });
    await model.requestData();
    expect(groups()).toEqual(before);
  }
});

it("keeps the study group's dot over a reload, and a coupon's until its entry is listed", async () => {
  const { model, channels, badges } = await start();
  const ack = vi.fn();
  model.updateRedDot(channels.CHANNEL_MY_STUDY_GROUP_RED_DOT, true, ack);
  await model.requestData();
  expect(badges()).toEqual([true, 0]);
  model.studyGroupItem!.doAckCallBack();
  expect(ack).toHaveBeenCalledOnce();

  model.resetModel();
  model.updateRedDot(channels.CHANNEL_COUPON_RED_DOT, true, ack);
  expect(badges()).toEqual([false, 0]);
  await model.requestData();
  expect(badges()).toEqual([true, 0]);
});

it("drops the previous user's dots, notices and late tab info, although the tab isn't mounted", async () => {
  const { model, server, tabInfo, messageCenter, channels, badges, logIn } = await start();
  const ack = vi.fn();
  model.updateRedDot(channels.CHANNEL_COUPON_RED_DOT, true, ack);
  model.updateRedDot(channels.CHANNEL_IM_FEEDBACK_RED_DOT, true, ack);
  messageCenter.updateRedDot(channels.CHANNEL_INTERNAL_MESSAGE_RED_DOT, 3, ack);
  expect(badges()).toEqual([true, 3]);
  let release: (() => void) | undefined;
  server.answer({ GetMyTabInfo: () => new Promise((resolve) => (release = () => resolve(tabInfo))) });
  const late = model.requestData();
  await vi.waitFor(() => expect(release).toBeDefined());

  await logIn(2n);
  expect([badges(), model.myTabInfo]).toEqual([[false, 0], undefined]);
  for (const holder of [model.couponItem, model.feedbackItem, messageCenter]) holder.doAckCallBack();
  expect(ack).not.toHaveBeenCalled();

  server.answer({ GetMyTabInfo: () => tabInfo });
  await model.requestData();
  release!();
  await late;
  expect(model.myTabInfo).toBeDefined();
});
