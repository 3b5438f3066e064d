import { beforeEach, describe, expect, test, vi } from 'vitest';
import { buildSettings } from '@/constants/build_settings';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { SmartBundle } from '@/packages/vt_smart_router';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  GroupMentorType,
  NewUserProgress,
  RespOfGetABSettings,
  RespOfGetLevelTestHome,
  RespOfGetNewUserLabel,
  RespOfGetUserGroupGuide,
  RespOfSetUserInfo,
  SpecialEventType,
  UserInfo,
  UserInitLevelInfo,
  UserRole,
} from '@/protocol/common';
import { PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { TaskType } from './chat_steps';
import { ConfirmLabel } from './confirm_user_label';
import { GenerateAILesson } from './grade/generate_ai_lesson';
import { GuideVideo } from './guide_video';
import { showGuidePage } from './testing';
import { JoinWeChatBox } from './training/join_wechat_box';

holdTime();
beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  Account.forget();
});

const roles = ['上班族', '自由职业', '大学生', '中学生'].map((title, i) => UserRole.from({ role: i + 1, title }));
const levels = ['零基础', '初级', '中级', '高级'].map((title, i) =>
  UserInitLevelInfo.from({ initLevel: i + 1, title }),
);
const label = (fields: Partial<RespOfGetNewUserLabel> = {}) =>
  RespOfGetNewUserLabel.from({ errNo: 0, roles, levels, campUrl: 'camp', ...fields });
const accepting = { SetUserInfo: () => RespOfSetUserInfo.from({ errNo: 0 }), GetNewUserLabel: () => label() };

describe('the welcome video', () => {
  test('counts down, and leaves only once although it ends right after GO', async () => {
    const host = fakeHost();
    const players = fakePlayers(host, { duration: 15_900 });
    const app = await showGuidePage(<GuideVideo respOfGetNewUserLabel={label()} />, {}, host);
    await wait(300);
    expect(app.text()).toContain('15s');
    // The player may not have drawn a frame yet.
    expect(app.element.innerHTML).toContain('oral_video_cover_photo.png');
    await app.tapText('GO');
    players[0]!.complete();
    await wait(1200);
    expect(app.text()).toContain('Marlo');
    expect(app.events('enter_page')).toEqual(['launch_page', 'new_guide']);
    expect(app.stored()).toEqual(['welcomeVideo']);
  });

  test('stays silent after GO, also if it was still loading', async () => {
    const host = fakeHost();
    let create = () => {};
    const created = new Promise<void>((resolve) => (create = resolve));
    const players = fakePlayers(host, { duration: 60_000, created });
    const app = await showGuidePage(<GuideVideo respOfGetNewUserLabel={label()} />, {}, host);
    await app.tapText('GO');
    create();
    await wait(100);
    expect(players[0]!.calls).not.toContain('play');
  });

  test.each([
    ['the chat after GO', ['GO'], undefined, 'Marlo'],
    ['the next step of a learner who has logged in there', [], 7n, '//main'],
    ['that step also after GO', ['GO'], 7n, '//main'],
  ])('once a page that a notification opened has closed, gives way to %s', async (_, taps, userID, next) => {
    const host = fakeHost();
    fakePlayers(host, { duration: 15_900 });
    const app = await showGuidePage(<GuideVideo respOfGetNewUserLabel={label()} />, {}, host);
    for (const text of taps) await app.tapText(text);
    void app.navigator.push(new PageRouteBuilder(() => <Text>notice</Text>, { duration: 0 }));
    await wait(1000);
    expect(app.navigator.routes).toHaveLength(3);
    vi.spyOn(Account.instance, 'userID', 'get').mockReturnValue(userID);
    app.navigator.pop();
    await wait(1200);
    expect(app.text()).toContain(next);
  });
});

describe('the chat', () => {
  async function atVocationCard(answers: Parameters<typeof showGuidePage>[1] = accepting) {
    const app = await showGuidePage(<ConfirmLabel result={label()} />, answers);
    await wait(3500);
    return app;
  }

  test('stores each answer once, plays it back and offers the test', async () => {
    const app = await atVocationCard();
    await app.tapText('大学生');
    await app.tapText('上班族');
    await wait(4200);
    expect(app.text()).toContain('我现在是一名 大学生');
    await app.tapText('中级');
    await wait(3600);
    expect(app.text()).toMatch(/我的英语水平是 中级.*开始测试/);
    expect(app.server.requestsOf('SetUserInfo').map((one) => [one.userRole, one.userSelectLevel])).toEqual([
      [3, 0],
      [0, 3],
    ]);
    expect(app.events('show')).toEqual(['occupation', 'english_level', 'level_test']);
    expect(app.events('click')).toEqual(['college', 'intermediate']);
    expect(app.stored()).toEqual(['landingPhoto']);

    await wait(600);
    await app.tapText('开始测试');
    expect(app.text()).toContain('网络异常，请重试');
    await wait(50);
    expect(app.server.requestsOf('GetLevelTestHome')).toHaveLength(2);
  });

  test('shows that a slow answer is being stored', async () => {
    let respond = (_: RespOfSetUserInfo) => {};
    const SetUserInfo = () => new Promise<RespOfSetUserInfo>((resolve) => (respond = resolve));
    const app = await atVocationCard({ SetUserInfo });
    await app.tapText('上班族');
    const isLoading = () => app.element.querySelector('[role=progressbar]') !== null;
    const shown: boolean[] = [];
    for (const pause of [100, 600]) {
      await wait(pause);
      shown.push(isLoading());
    }
    respond(RespOfSetUserInfo.from({ errNo: 0 }));
    await wait(300);
    expect([...shown, isLoading()]).toEqual([false, true, false]);
  });

  test('lets the learner pick again after a failure; only a pick that was sent is logged', async () => {
    const app = await atVocationCard({ SetUserInfo: () => RespOfSetUserInfo.from({ errNo: 3 }) });
    await app.tapText('上班族');
    await wait(100);
    expect(app.text()).toContain('网络不佳，请重试');
    app.host.answer({ platform: { getConnection: () => 'none' } });
    await app.tapText('大学生');
    await wait(100);
    expect(app.text()).toContain('网络未连接，请检查网络设置');
    expect(app.events('click')).toEqual(['work']);
  });

  test.each([
    ['', () => 'wifi'],
    [', also if the host fails to check the network', () => Promise.reject(new Error('no'))],
  ])('puts onboarding off after three failures%s', async (_, getConnection) => {
    const app = await atVocationCard({ SetUserInfo: () => RespOfSetUserInfo.from({ errNo: 3 }) });
    app.host.answer({ platform: { getConnection } });
    for (const title of ['上班族', '上班族', '大学生']) {
      expect(app.opened).toEqual([]);
      await app.tapText(title);
      await wait(100);
    }
    expect(app.opened).toMatchObject([['//main', { skip_onboarding: true }]]);
    expect(app.navigator.routes).toHaveLength(1);
  });

  test.each([
    ['roles', TaskType.chatFirst],
    ['levels', TaskType.chatLevel],
  ] as const)('puts onboarding off if the server sends too few %s', async (field, type) => {
    const app = await showGuidePage(<ConfirmLabel result={label({ [field]: roles.slice(1) })} type={type} />);
    await wait(3500);
    expect(app.opened).toMatchObject([['//main', { skip_onboarding: true }]]);
  });

  test.each([
    ['has no camp', { errNo: 0 }, 0],
    ['keeps failing', { errNo: 3 }, 2],
  ])('puts the test off if its server answer %s', async (_, answer, toasts) => {
    const GetLevelTestHome = () => RespOfGetLevelTestHome.from(answer);
    const page = <ConfirmLabel result={label()} type={TaskType.chatTest} />;
    const app = await showGuidePage(page, { GetLevelTestHome });
    await wait(2500);
    for (let i = 0; i < toasts; i++) {
      await app.tapText('开始测试');
      await wait(100);
      expect(app.text()).toContain('网络异常，请重试');
    }
    expect(app.opened).toEqual([]);
    await app.tapText('开始测试');
    await wait(100);
    expect(app.opened).toMatchObject([['//main', { skip_onboarding: true }]]);
  });

  test.each([
    ['开始测试', TaskType.chatTest, 'none', 'none'],
    ['开始测试', TaskType.chatTest, 'none', 'wifi'],
    ['开始测试', TaskType.chatTest, 'wifi', 'none'],
    ['上班族', TaskType.chatFirst, 'wifi', 'none'],
  ])('goes on however often %s (step %i) fails, if the network is %s before and %s after', async (...row) => {
    const [button, type, before, after] = row;
    let connection = before;
    const host = fakeHost({ platform: { getConnection: () => connection } });
    const fail = () => void (connection = after);
    const page = <ConfirmLabel result={label()} type={type} />;
    const app = await showGuidePage(page, { GetLevelTestHome: fail, SetUserInfo: fail }, host);
    await wait(3500);
    for (let i = 0; i < 5; i++) {
      connection = before;
      await app.tapText(button);
      await wait(100);
    }
    expect(app.opened).toEqual([]);
    expect(app.text()).toContain(button);
  });

  test("starts no test with the previous learner's progress", async () => {
    const host = fakeHost();
    const GetLevelTestHome = () =>
      RespOfGetLevelTestHome.from({ unFinishTestId: Account.instance.userID, campSchema: 'camp' });
    const page = <ConfirmLabel result={label()} type={TaskType.chatTest} />;
    await switchUser(host, 7);
    const app = await showGuidePage(page, { GetLevelTestHome }, host);
    await wait(2500);
    await switchUser(host, 8);
    await wait(500);
    await app.tapText('开始测试');
    await vi.dynamicImportSettled();
    await wait(4000);
    expect(app.server.requestsOf('GetLevelTestInfoV2')).toMatchObject([{ testId: 8n }]);
  });

  test('drops a pending turn when the learner goes back to edit an answer', async () => {
    const result = label({ userRole: roles[0] });
    const app = await showGuidePage(<ConfirmLabel result={result} type={TaskType.chatLevel} />, accepting);
    await wait(3800);
    await app.tapText('初级');
    await wait(1500);
    await app.tapText('上班族');
    await wait(5000);
    expect(app.text()).toContain('我现在是：');
    expect(app.text()).not.toMatch(/英语水平/);
  });

  test('leads a beginner past the test to the camp', async () => {
    const app = await showGuidePage(<ConfirmLabel result={label()} type={TaskType.chatLevel} />, accepting);
    await wait(3100);
    await app.tapText('零基础');
    await wait(6200);
    expect(app.text()).toMatch(/我的英语水平是零基础.*150元奖学金/);
    expect(app.host.argsOf('platform', 'setStatusBarIcons').at(-1)).toBe('light');
    expect([app.events('click'), app.opened]).toEqual([['zero '], []]);
    await wait(800);
    expect(app.opened).toMatchObject([['//join_camp', { camp_url: 'camp', no_level: false }]]);
  });

  describe('after the login of an old friend', () => {
    const returning = { userRole: roles[0], initLevel: levels[2] };
    const finished = { ...returning, progress: NewUserProgress.ProgressFinish };

    async function atLogin(
      GetNewUserLabel: () => RespOfGetNewUserLabel | Promise<RespOfGetNewUserLabel>,
      getUserInfo = async () => new UserInfo(),
    ) {
      const app = await atVocationCard({ ...accepting, GetNewUserLabel });
      Account.server = { setSpecialStatus: vi.fn(), getSpecialStatus: async () => undefined, getUserInfo };
      const logIn = async () => {
        await switchUser(app.host, 7);
        return true;
      };
      vi.spyOn(LoginService, 'requestLogin').mockImplementation(logIn);
      return { ...app, logIn };
    }

    test.each([
      ['', async () => new UserInfo()],
      [' although the user info fails', () => Promise.reject(new Error('no'))],
    ])('goes home%s', async (_, getUserInfo) => {
      const app = await atLogin(() => label(finished), getUserInfo);
      await app.tapText('老朋友，立即登录');
      await wait(500);
      expect(app.stored()).toContain('finishUserLanding7');
      expect(app.opened).toMatchObject([['//main', { log_enter_from: 'new_guide' }]]);
    });

    test('goes home also if another page has asked for the login', async () => {
      const app = await atLogin(() => label(finished));
      void app.navigator.push(new PageRouteBuilder(() => <Text>notice</Text>, { duration: 0 }));
      await app.logIn();
      await wait(500);
      expect(app.opened).toEqual([]);
      app.navigator.pop();
      await wait(100);
      expect(app.opened).toMatchObject([['//main', { log_enter_from: 'new_guide' }]]);
    });

    test('stores nothing until the answers of the account are known, and goes on from those', async () => {
      let errNo = 3;
      const app = await atLogin(() => label({ ...returning, errNo }));
      await app.tapText('老朋友，立即登录');
      await wait(500);
      expect(app.text()).not.toContain('老朋友');
      await app.tapText('大学生');
      await wait(100);
      expect(app.text()).toContain('网络不佳，请重试');
      errNo = 0;
      await app.tapText('大学生');
      await wait(3000);
      expect(app.text()).toMatch(/我现在是一名 上班族.*我的英语水平是 中级.*开始测试/);
      expect(app.server.calls).not.toContain('SetUserInfo');
    });

    test('an answer is not stored for another learner who logs in meanwhile', async () => {
      const held: (() => void)[] = [];
      const app = await atLogin(() => new Promise((resolve) => held.push(() => resolve(label()))));
      await app.tapText('老朋友，立即登录');
      await app.tapText('大学生');
      await switchUser(app.host, 8);
      await wait(100);
      for (const respond of held.reverse()) respond();
      await wait(5000);
      expect(app.server.calls).not.toContain('SetUserInfo');
      expect(app.text()).toContain('我现在是：');
    });

    test.each([
      ['counts if the account has none', {}, /我现在是一名 大学生/, 1],
      ["doesn't replace that of the account", returning, /我现在是一名 上班族.*我的英语水平是 中级.*开始测试/, 0],
    ])('an answer that is picked before the account has loaded %s', async (_, answers, chat, stored) => {
      const SLOW_MS = 1000;
      const slowLabel = () => new Promise((resolve) => setTimeout(resolve, SLOW_MS)).then(() => label(answers));
      const app = await atLogin(slowLabel);
      await app.tapText('老朋友，立即登录');
      await wait(SLOW_MS / 2);
      await app.tapText('大学生');
      await wait(5000);
      expect(app.text()).toMatch(chat);
      expect(app.server.requestsOf('SetUserInfo')).toHaveLength(stored);
    });

    test('takes the first answer of an account that has none', async () => {
      let errNo = 3;
      const app = await atLogin(() => label({ errNo }));
      await app.tapText('老朋友，立即登录');
      await wait(500);
      errNo = 0;
      await app.tapText('大学生');
      await wait(2000);
      expect(app.text()).toContain('我现在是一名 大学生');
      expect(app.server.requestsOf('SetUserInfo')).toHaveLength(1);
    });
  });
});

function webHost() {
  return fakeHost({ common: { getUserAgent: () => '', getVersion: () => '1', getNetworkCommonParams: () => ({}) } });
}

describe('the camp page', () => {
  test.each([
    ['after it has loaded', true, 700],
    ['in the end even if it never loads', false, 4400],
  ])('reveals the web page %s', async (_, loads, delay) => {
    const url = 'https://a.example/camp';
    const app = await showGuidePage(<GenerateAILesson campUrl={url} bundle={new SmartBundle()} />, {}, webHost());
    await wait(950);
    expect(app.text()).toMatch(/(1[6-9]|2[01])%/);
    if (loads) await app.host.invoke('plugins.vantoria.io/webview_1', 'onPageFinished', { url });
    await wait(delay - 200);
    expect(app.text()).toContain(loads ? '100%' : '90%');
    const icons = () => app.host.argsOf('platform', 'setStatusBarIcons').at(-1);
    expect(icons()).toBe('light');
    await wait(300);
    expect(app.text()).not.toContain('正在为你生成专属课程');
    if (loads) expect(icons()).toBe('dark');
  });

  test.each([
    ['has failed to load', 'onPageReceivedError', 5500, '点击返回'],
    ['never loads', 'onPageStarted', 10_000, '返回'],
  ])('lets the learner go home for this launch if it %s', async (_, event, delay, button) => {
    const url = `https://${buildSettings.releaseWebHost}/m/camp`;
    const bundle = new SmartBundle({ enable_title_bar: false, background_color: '0xFF112233' });
    const app = await showGuidePage(<GenerateAILesson campUrl={url} bundle={bundle} />, {}, webHost());
    await app.host.invoke('plugins.vantoria.io/webview_1', event, { url, errorCode: 502, description: '' });
    await wait(delay);
    await (button === '返回' ? app.tapLabel(button) : app.tapText(button));
    expect(app.opened).toMatchObject([['//main', { skip_onboarding: true }]]);
    expect(app.stored()).toEqual([]);
  });
});

describe('the study group', () => {
  const GetUserGroupGuideV2 = () =>
    RespOfGetUserGroupGuide.from({ errNo: 0, weChatId: 'emma', verificationCode: 'Q1' });
  const page = (flags: object) => <JoinWeChatBox newLanding={false} memberGroup={false} webDebug={false} {...flags} />;

  test.each(['none', 'wifi'])('can be put off if it fails to load with the network %s', async (network) => {
    const host = fakeHost({ platform: { getConnection: () => network } });
    const app = await showGuidePage(page({ newLanding: true }), {}, host);
    await wait(500);
    await app.tapText('点击返回');
    expect(app.opened).toMatchObject([['//main', { skip_onboarding: true }]]);
  });

  test('takes a new user through both steps in order before they can start', async () => {
    const host = fakeHost({ common: { openWeChat: () => false } });
    const app = await showGuidePage(page({ newLanding: true }), { GetUserGroupGuideV2 }, host);
    await wait(4400);
    const copy = async (step: number) => {
      await tap([...app.element.querySelectorAll('.tk-text')].filter((one) => one.textContent === '复制')[step]!);
      await wait(300);
    };
    await copy(1);
    expect(app.text()).toContain('请先添加老师微信哦');
    await wait(2000);
    await copy(0);
    await app.tapText('打开微信');
    await wait(700);
    expect(app.text()).toContain('没有安装微信客户端');
    await app.tapText('开始学习');
    await app.navigator.maybePop();
    expect([app.opened, app.route.isCurrent]).toEqual([[], true]);

    await wait(2000);
    await copy(1);
    await app.tapText('取消');
    await wait(400);
    await copy(0);
    expect(app.text()).toContain('已复制');
    void app.tapText('开始学习');
    void app.navigator.push(new PageRouteBuilder(() => <Text>notice</Text>, { duration: 0 }));
    await wait(100);
    expect(app.opened).toEqual([]);
    app.navigator.pop();
    await wait(100);
    expect(host.argsOf('platform', 'setClipboard')).toEqual(['emma', 'Q1', 'emma']);
    expect(app.events('click')).toEqual(['copy_wechat', 'open_wechat', 'copy_code', 'cancel', 'copy_wechat']);
    expect(app.opened).toMatchObject([['//main', { log_enter_from: 'camp_wechat', force: true }]]);
    expect(app.stored()).toEqual(['finishUserLanding0']);
    expect(app.server.calls).not.toContain('ReportUserSpecialEvent');
  });

  test('keeps its steps when a login above it is given up half-way', async () => {
    const app = await showGuidePage(page({ newLanding: true }), { GetUserGroupGuideV2 });
    await wait(4400);
    void app.navigator.push(new PageRouteBuilder(() => <Text>login</Text>, { duration: 0 }));
    for (const userID of [undefined, 8, undefined]) {
      await switchUser(app.host, userID);
      await wait(50);
    }
    app.navigator.pop();
    await wait(4400);
    expect(app.text()).toMatch(/添加班主任微信.*发送入群码给班主任/);
  });

  const settings = { abItem: 'camp_wechat_group' };
  const event = { eventType: SpecialEventType.EVENT_TYPE_ENTER_CAMP_GROUP };

  test.each([
    [{}, 'true', [settings, event], '/m/group?new_landing=false&group_mentor=camp'],
    [{}, 'TRUE', [settings, event, { mentorType: GroupMentorType.MENTOR_TYPE_CAMP }], '入群后可得'],
    [{ memberGroup: true }, 'true', [{ mentorType: GroupMentorType.MENTOR_TYPE_YEAR_VIP }], '成长！加入微信群'],
    [{ webDebug: true }, 'false', [], '/m/add-group?new_landing=false'],
  ])('with %j and the web page set to %s', async (flags, enable, requests, expected) => {
    const abConfig = new Map(Object.entries({ enable, web_link: '/m/group' }));
    const GetABSettings = () => RespOfGetABSettings.from({ abConfig });
    const app = await showGuidePage(page(flags), { GetABSettings, GetUserGroupGuideV2 }, webHost());
    await wait(2000);
    const { calls, requestsOf } = app.server;
    expect([...new Set(calls)].flatMap<unknown>(requestsOf)).toEqual(requests);
    expect(app.text() + JSON.stringify(app.host.argsOf('platform', 'createView'))).toContain(expected);
  });
});
