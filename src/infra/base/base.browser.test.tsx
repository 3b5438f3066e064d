import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { routeObserver } from '@/global';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { GlobalKey, Navigator, type NavigatorState, PageRouteBuilder, State, view } from '@/toolkit';
import { Finger, findText, holdTime, type Shown, settle, show, tap, wait } from '@/toolkit/testing';
import { BasePageState, PageStatus, VTAppBar, VTLifecycleState, VTNetPageMixin, VTPressWidget, VTStateMixin } from '.';

holdTime();

let host: FakeHost;
let shown: Shown;
let navigator: NavigatorState;

const page = (content: React.ReactNode) => new PageRouteBuilder(() => content, { duration: 10 });
const see = (text: string) => expect.poll(() => shown.element.textContent).toContain(text);
const button = (text: string) => findText(text, shown.element)!;

async function start(home: React.ReactNode = <p>home</p>) {
  const key = new GlobalKey<NavigatorState>();
  shown = await show(<Navigator globalKey={key} observers={[routeObserver]} initialRoutes={() => [page(home)]} />);
  navigator = key.currentState!;
}

beforeEach(() => {
  host = fakeHost({}, { insets: { top: 44, bottom: 34, left: 0, right: 0 } });
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
});
afterEach(() => {
  shown.unmount();
  vi.restoreAllMocks();
});

describe('VTNetPageMixin', () => {
  let lesson: LessonState;
  type Result = void | (() => void);
  let request: () => Result | Promise<Result>;
  let changes: unknown[];

  class LessonState extends VTNetPageMixin(VTStateMixin(VTLifecycleState<{ name: string }>)) {
    constructor() {
      super();
      lesson = this;
    }
    override initData = (change = {}) => void changes.push(change);
    override request = () => request();
    buildDataWidget = () => <p>lesson {this.widget.name}</p>;
    override buildAppBar = () => <VTAppBar titleText="课程" />;
  }
  const Lesson = view(LessonState);

  beforeEach(async () => {
    changes = [];
    request = () => lesson.setNormalState();
    await start();
    void navigator.push(page(<Lesson name="one" />));
    await wait(30);
  });

  it('shows the network error, then the content after a retry', async () => {
    expect(lesson.pageStatus).toBe(PageStatus.loading);
    host.answer({ platform: { getConnection: () => 'none' } });
    await lesson.loadData();
    await see('你当前的网络不好请稍后再试');
    await tap(button('点击重试'));
    expect(lesson.pageStatus).toBe(PageStatus.netError);
    host.answer({ platform: { getConnection: () => 'wifi' } });
    await tap(button('点击重试'));
    await see('lesson one');
    expect(shown.element.textContent).not.toContain('点击重试');
    lesson.setEmptyState();
    await see('暂时没有内容');
  });

  it.each<[string, () => void | Promise<void>]>([
    [
      'at once',
      () => {
        throw new Error('early');
      },
    ],
    ['later', () => Promise.reject(new Error('late'))],
    ['with a refusal', () => void lesson.serverErrorInterceptor({ errNo: 5 })],
    ['without an answer', () => void lesson.serverErrorInterceptor(undefined)],
  ])('shows the server error when the request fails %s', async (_, failing) => {
    request = failing;
    await lesson.loadData({ netCheck: false });
    await see('你访问的页面加载失败');
    await tap(button('点击返回'));
    await wait(30);
    expect(navigator.routes).toHaveLength(1);
    lesson.setNormalState();
    expect(lesson.pageStatus).toBe(PageStatus.serverError);
  });

  it('keeps the content when a later request rejects', async () => {
    lesson.setNormalState();
    request = () => Promise.reject(new Error('late'));
    await lesson.loadData({ showLoading: false });
    await settle();
    expect(lesson.pageStatus).toBe(PageStatus.normal);
  });

  it('stops loading when the connectivity check throws', async () => {
    host.answer({
      platform: {
        getConnection: () => {
          throw new Error('no answer');
        },
      },
    });
    await expect(lesson.loadData()).rejects.toThrow('no answer');
    await see('你当前的网络不好请稍后再试');
    // Neither of these may leave an unhandled rejection.
    void lesson.loadData({ showLoading: false });
    await tap(button('点击重试'));
  });

  it('shows only the latest of overlapping loads', async () => {
    const finish: ((text: string) => void)[] = [];
    const shownTexts: string[] = [];
    request = async () => {
      const text = await new Promise<string>((resolve) => finish.push(resolve));
      return () => {
        shownTexts.push(text);
        if (text === 'failure') lesson.setServerErrorState();
        else lesson.setNormalState();
      };
    };
    const load = () => lesson.loadData({ netCheck: false, showLoading: false });
    for (let i = 0; i < 4; i++) await load();
    finish[0]!('failure');
    finish[1]!('early');
    finish[3]!('latest');
    finish[2]!('failure');
    await settle();
    expect([shownTexts, lesson.pageStatus]).toEqual([['latest'], PageStatus.normal]);

    await load();
    lesson.dropLoad();
    finish[4]!('older than a change');
    await settle();
    expect(shownTexts).toEqual(['latest']);
  });

  it('calls onBackPressed when interceptBack is set, without remounting the content', async () => {
    lesson.setNormalState();
    await settle();
    const content = shown.element.querySelector('p:last-of-type');
    lesson.onBackPressed = async () => false;
    lesson.setState(() => (lesson.interceptBack = true));
    await settle();
    expect(shown.element.contains(content)).toBe(true);
    await navigator.maybePop();
    expect(navigator.routes).toHaveLength(2);
    lesson.onBackPressed = async () => true;
    await navigator.maybePop();
    expect(navigator.routes).toHaveLength(1);
  });
});

describe('a VTNetPageMixin page after a login', () => {
  let requests: string[];
  let fails: boolean;
  let stalls: boolean;
  let note: NoteState;

  /** Shows whose data was loaded, and has a field. */
  class NoteState extends VTNetPageMixin(VTLifecycleState<{ reloads?: boolean }>) {
    draft = '';
    private _loaded = '';
    override initState() {
      super.initState();
      note = this;
      void this.loadData();
    }
    override onResume() {
      if (this.widget.reloads) void this.loadData({ showLoading: false });
    }
    override async request() {
      const owner = String(Account.instance.userID ?? 'guest');
      requests.push(owner);
      if (stalls) await new Promise(() => {});
      return () => {
        this._loaded = owner;
        if (!this.serverErrorInterceptor({ errNo: fails ? 1 : 0 })) this.setNormalState();
      };
    }
    buildDataWidget = () => <p>{`note of ${this._loaded}${this.draft}`}</p>;
  }
  const Note = view(NoteState);

  /** Logs in on a page above. */
  async function logIn(userID: number) {
    void navigator.push(page(<p>login</p>));
    await wait(30);
    await switchUser(host, userID);
    await wait(30);
    const covered = shown.element.textContent;
    navigator.pop();
    await wait(60);
    return covered;
  }
  async function open(user: number | undefined, reloads = false) {
    requests = [];
    fails = stalls = false;
    Account.forget();
    await switchUser(host, user);
    await start();
    void navigator.push(page(<Note reloads={reloads} />));
    await see(`note of ${user ?? 'guest'}`);
    note.setState(() => (note.draft = ', draft'));
  }

  it.each([false, true])(
    'starts anew for another learner once it is uncovered (reloads by itself: %s)',
    async (reloads) => {
      await open(7, reloads);
      await switchUser(host);
      expect(await logIn(8)).not.toContain('note');
      expect([shown.element.textContent, requests]).toEqual(['homenote of 8', ['7', '8']]);
      // Without a page above it.
      await switchUser(host, 9);
      await see('note of 9');
      expect(requests).toEqual(['7', '8', '9']);
    },
  );

  it('keeps what the same learner sees, also while nobody is logged in', async () => {
    await open(7, true);
    await switchUser(host);
    await note.loadData({ showLoading: false });
    expect(requests).toEqual(['7']);
    await logIn(7);
    expect([shown.element.textContent, requests]).toEqual(['homenote of 7, draft', ['7', '7']]);
  });

  it.each([
    ['a learner', 7, false, 'note of 7, draft'],
    ['a guest', undefined, false, 'note of guest, draft'],
    ['a learner whose data had not arrived', 7, true, '你访问的页面加载失败'],
  ])('is usable again for %s after a login above it was given up half-way', async (_, owner, isLoading, expected) => {
    await open(owner);
    stalls = isLoading;
    if (isLoading) await note.loadData();
    await switchUser(host);
    void navigator.push(page(<p>login</p>));
    await wait(30);
    await switchUser(host, 8);
    await switchUser(host, 8);
    await wait(30);
    expect(shown.element.textContent).toBe('homelogin');
    await switchUser(host);
    navigator.pop();
    await wait(60);
    expect(shown.element.textContent).toContain(expected);
  });

  it('loads again after an error, and for a guest, whose entries it keeps', async () => {
    await open(undefined);
    await logIn(7);
    expect([shown.element.textContent, requests]).toEqual(['homenote of 7, draft', ['guest', '7']]);
    fails = true;
    await note.loadData();
    await see('你访问的页面加载失败');
    await switchUser(host);
    fails = false;
    await logIn(7);
    expect(shown.element.textContent).toContain('note of 7, draft');
  });
});

describe('VTLifecycleState', () => {
  let heard: string[];

  class PlayerState extends VTLifecycleState<{ name: string }> {
    override onPause = (fromApp: boolean) =>
      void heard.push(`${this.widget.name} pauses${fromApp ? ' with the app' : ''}`);
    override onResume = (fromApp: boolean) =>
      void heard.push(`${this.widget.name} goes on${fromApp ? ' with the app' : ''}`);
    build = () => <p>{this.widget.name}</p>;
  }
  const Player = view(PlayerState);
  const app = async (...states: string[]) => {
    heard = [];
    for (const state of states) host.emit('platform/lifecycle', state);
    await settle();
    return heard;
  };

  it.each([
    ['android' as const, ['one goes on with the app'], ['one pauses with the app', 'one goes on with the app']],
    ['ios' as const, ['one pauses with the app', 'one goes on with the app'], undefined],
  ])('on %s pauses and resumes with the app only while its route is current', async (platform, sheet, background) => {
    host = fakeHost({}, { platform });
    heard = [];
    await start(<Player name="one" />);
    expect(await app('inactive', 'resumed')).toEqual(sheet);
    expect(await app('inactive', 'paused', 'paused', 'resumed')).toEqual(background ?? sheet);

    void navigator.push(page(<Player name="two" />));
    await wait(30);
    expect(heard.at(-1)).toBe('one pauses');
    expect(await app('paused')).toEqual(['two pauses with the app']);
    navigator.pop();
    await wait(30);
    expect(heard.at(-1)).toBe('one goes on');
  });

  it('pauses again after the app has returned to a page above', async () => {
    host = fakeHost({}, { platform: 'ios' });
    heard = [];
    await start(<Player name="one" />);
    expect(await app('inactive', 'paused')).toEqual(['one pauses with the app']);
    void navigator.push(page(<Player name="two" />));
    await wait(30);
    await app('inactive', 'resumed');
    navigator.pop();
    await wait(30);
    expect(await app('inactive', 'paused')).toEqual(['one pauses with the app']);
  });
});

describe('the app bar', () => {
  class AboutState extends BasePageState {
    override title = '关于';
    buildContentWidget = () => <div data-content>content</div>;
  }
  const About = view(AboutState);

  it('is as tall as its row plus the status bar, and centres the title', async () => {
    await start();
    void navigator.push(page(<About />));
    await wait(30);
    const title = button('关于').getBoundingClientRect();
    expect(title.left + title.width / 2).toBeCloseTo(window.innerWidth / 2, 0);
    expect(title.top + title.height / 2).toBeCloseTo(44 + 22, 0);
    const content = shown.element.querySelector('[data-content]')!;
    expect(content.getBoundingClientRect().top).toBe(88);
    const back = shown.element.querySelector('img')!;
    expect(back.getBoundingClientRect()).toMatchObject({ left: 16, width: 24 });
    await tap(back);
    await wait(30);
    expect(navigator.routes).toHaveLength(1);
  });
});

it('VTPressWidget is pressed until the pointer is released, and a late setState is harmless', async () => {
  const tapped = vi.fn();
  let key!: KeyState;
  class KeyState extends VTPressWidget(VTStateMixin(State)) {
    override initState() {
      key = this;
    }
    build = () =>
      this.pressWidget({ child: <div style={{ width: 50, height: 50 }}>{String(this.pressed)}</div>, onTap: tapped });
  }
  const Key = view(KeyState);
  await start(<Key />);
  const finger = new Finger().down({ x: 20, y: 20 });
  await wait(120);
  expect(key.pressed).toBe(true);
  finger.move(0, 100).up();
  await settle();
  expect(key.pressed).toBe(false);
  expect(tapped).not.toHaveBeenCalled();
  await tap({ x: 20, y: 20 });
  expect(tapped).toHaveBeenCalledOnce();

  vi.spyOn(console, 'log').mockImplementation(() => {});
  key.setState(() => {
    throw new Error('inside');
  });
  expect(console.log).toHaveBeenCalledWith('Error: inside');
  shown.unmount();
  const late = vi.fn();
  key.setState(late);
  expect(late).not.toHaveBeenCalled();
});
