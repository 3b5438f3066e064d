import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page as screen } from 'vitest/browser';
import { OKToast } from '@/infra/widget/toast/toast';
import { Account } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { GlobalKey, Navigator, PageRoute, ScreenMedia, ScrollController, State, view } from '@/toolkit';
import { findText, holdTime, type Shown, settle, show, tap, wait } from '@/toolkit/testing';
import { learnMapEvents, learnMapFinishAniNotifier, learnMapSpeedNotifier } from '../learn_notification';
import {
  learnEnterLessonDetail,
  learnLessonAni,
  learnMapLevelNotifier,
  learnMapPosVisibleNotifier,
  learnNodeTapNotifier,
  learnScrollPrepareLesson,
} from '../learn_notifier';
import { type CoursePlace, courseMap, courseNodes } from '../testing';
import { LearnLessonAni } from './avatar/learn_lesson_ani';
import { LearnMap, type LearnMapProps } from './learn_map';
import { LearnMapDataCenter } from './learn_map_data_center';

holdTime();

const nodes = courseNodes([4, 6, 12], 3);
let host: FakeHost;
let shown: Shown;
let controller: ScrollController;

class TabState extends State {
  props: Pick<LearnMapProps, 'milestoneMap' | 'pauseAni' | 'needRefreshAni'> = {
    milestoneMap: courseMap(nodes, { at: 10 }),
    pauseAni: false,
    needRefreshAni: true,
  };
  readonly cardKey = new GlobalKey();

  build() {
    const { cardKey } = this;
    return (
      <LearnMap
        {...this.props}
        companions={undefined}
        scrollController={controller}
        isFromHomeReq
        cardKey={cardKey}
        studyCount={5}
      />
    );
  }
}
const Tab = view(TabState);
const tab = new GlobalKey<TabState>();

async function update(place: CoursePlace, props: Partial<TabState['props']> = {}): Promise<void> {
  const state = tab.currentState!;
  state.setState(() => {
    state.props = { ...state.props, ...props, milestoneMap: courseMap(nodes, place) };
  });
  await settle();
}

const FRAMES_SKIPPED = 7;

/** Like `wait`, at a low frame rate. Each frame of a walk renders the map, and hundreds of them time out under load. */
async function play(milliseconds: number): Promise<void> {
  const request = window.requestAnimationFrame;
  const after = (skips: number, callback: FrameRequestCallback): number =>
    request((now) => (skips > 0 ? after(skips - 1, callback) : callback(now)));
  window.requestAnimationFrame = (callback) => after(FRAMES_SKIPPED, callback);
  try {
    await wait(milliseconds);
  } finally {
    window.requestAnimationFrame = request;
  }
}

/** Locates a node's title, or a toast, on screen. */
const textAt = (text: string) => findText(text, shown.element);
const topOf = (text: string) => Math.round(textAt(text)!.parentElement!.getBoundingClientRect().top);

beforeEach(async () => {
  host = fakeHost({ tallyo: { onEventV3: () => null } });
  Account.forget();
  LearnMapDataCenter.forget();
  vi.spyOn(Account.instance, 'isLogin', 'get').mockReturnValue(true);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  learnNodeTapNotifier.value = null;
  controller = new ScrollController();
  const page = new PageRoute(() => <Tab globalKey={tab} />);
  shown = await show(
    <ScreenMedia>
      <OKToast>
        <Navigator initialRoutes={() => [page]} />
      </OKToast>
    </ScreenMedia>,
  );
  await settle();
});

const events = (event: string) =>
  host
    .argsOf('tallyo', 'onEventV3')
    .map((args) => JSON.stringify(args))
    .filter((args) => args.includes(event));

test('positions the user two thirds down, and reports avatar visibility and scroll speed', async () => {
  // The screen is 812 high, 50 of it under the tab bar and 20 under the status bar.
  const above = '1-3';
  const top = topOf(above);
  const place = LearnMapDataCenter.instance.curInfo!.currentIndex! * 300 + 150 - controller.offset;
  expect(place).toBeCloseTo(((812 - 50 - 20) * 2) / 3, 0);
  expect(learnMapPosVisibleNotifier.value).toBe(false);

  controller.jumpTo(controller.offset - 20);
  await wait(120);
  controller.jumpTo(controller.offset - 580);
  expect(learnMapPosVisibleNotifier.value).toBe(true);
  expect(learnMapSpeedNotifier.value!.speed).toBeGreaterThan(1);
  expect(topOf(above) - top).toBe(600);

  const last = learnMapSpeedNotifier.value;
  vi.setSystemTime(Date.now() - 3_600_000);
  controller.jumpTo(controller.offset + 20);
  expect(learnMapSpeedNotifier.value).not.toBe(last);
});

test('a tap selects a node and a second opens its lesson; units and locked tests show a toast', async () => {
  const opened = learnEnterLessonDetail.value;
  await tap(textAt('1-3')!);
  const selected = learnNodeTapNotifier.value!.tapNodeId;
  expect([selected.lessonId, learnEnterLessonDetail.value]).toEqual([21010003n, opened]);
  expect(learnMapEvents.mapTapNodeInfo).toMatchObject({ isLocked: true, isCurrent: false });
  await tap(textAt('1-3')!);
  expect(learnEnterLessonDetail.value).toBe(opened + 1);
  expect(events('lock_unit')).toHaveLength(2);

  controller.jumpTo(controller.offset - 300);
  await settle();
  await tap(textAt('U2')!);
  expect(textAt('请点击其它课程节点')).toBeDefined();
  controller.jumpTo(controller.offset - 1200);
  await settle();
  await tap(textAt('A1·中级')!);
  expect(textAt('先学完本级别所有课程才能测试哦')).toBeDefined();
  expect(learnNodeTapNotifier.value!.tapNodeId).toBe(selected);
  await wait(1000);
  expect(learnMapEvents.mapTapNodeInfo).toBeNull();
});

describe('after a lesson', () => {
  test('the avatar walks on and the map follows it', async () => {
    const before = controller.offset;
    await update({ at: 11 });
    expect(learnLessonAni.value).not.toBeNull();
    await wait(700);
    const halfway = controller.offset;
    expect(halfway).toBeLessThan(before);
    expect(halfway).toBeGreaterThan(before - 300);
    await play(1700);
    expect(controller.offset).toBeCloseTo(before - 300, 0);
    expect([learnLessonAni.value, learnMapFinishAniNotifier.value!.studyCount]).toEqual([null, 5]);
    expect(LearnMapDataCenter.instance.prevInfo).toBeUndefined();
    expect(events('after_study')).toHaveLength(1);
  });

  test('a held walk waits; an update right after it starts its own walk', async () => {
    await update({ at: 11 }, { pauseAni: true });
    const walk = learnLessonAni.value;
    await play(600);
    expect(walk!.pathValue).toBe(0);
    await update({ at: 12 }, { pauseAni: false });
    await play(600);
    expect(learnLessonAni.value).toBe(walk);
    expect(walk!.pathValue).toBeGreaterThan(0);
    expect(walk!.pathInfo!.pathLength).toBe(1);
    await play(1500);
    expect([learnLessonAni.value === walk, learnLessonAni.value?.pathInfo?.pathLength]).toEqual([false, 1]);
    await play(2000);
    const { curInfo } = LearnMapDataCenter.instance;
    expect([learnLessonAni.value, curInfo!.currentIndex]).toEqual([null, nodes.length - 12]);
  });

  test('a long walk plays to the end despite updates', async () => {
    await update({ at: 14 });
    const walk = learnLessonAni.value;
    await play(3100);
    await update({ at: 15 });
    await play(300);
    const { curInfo } = LearnMapDataCenter.instance;
    expect([learnLessonAni.value === walk, curInfo!.currentIndex]).toEqual([true, nodes.length - 14]);
    await play(1800);
    expect(learnLessonAni.value?.pathInfo?.pathLength).toBe(1);
  });

  test('an error of its set-up ends the walk and is logged', async () => {
    const print = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
    vi.spyOn(LearnLessonAni.prototype, 'setupAni').mockImplementationOnce(() => {
      throw new Error('no path');
    });
    await update({ at: 11 });
    expect(learnLessonAni.value).toBeNull();
    expect(print).toHaveBeenCalledWith('Error: no path');
    print.mockRestore();
  });

  test('a far jump plays no walk', async () => {
    await update({ at: 24 });
    expect(learnLessonAni.value).toBeNull();
    await wait(1500);
    expect(learnMapPosVisibleNotifier.value).toBe(false);
    expect(textAt('3-2')).toBeDefined();
  });
});

describe('on a phone that is unfolded', () => {
  async function resize(width: number, height: number) {
    await screen.viewport(width, height);
    await settle();
  }

  /** Where a scroll to a node puts it: two thirds down what the bars leave free. */
  const focus = () => ((window.innerHeight - 50 - 20) * 2) / 3;
  /** The node there, in rows from the map's top. */
  const rowInFocus = () => (controller.offset + focus()) / ((window.innerWidth * 300) / 375);

  beforeEach(() => onTestFinished(() => screen.viewport(375, 812)));

  test('the rows grow with the width, and the same part of the course stays in view', async () => {
    expect(rowInFocus()).toBeCloseTo(LearnMapDataCenter.instance.curInfo!.currentIndex! + 0.5, 1);
    for (const scrolled of [0, -1000]) {
      controller.jumpTo(controller.offset + scrolled);
      await settle();
      const before = rowInFocus();
      await resize(750, 600);
      expect(rowInFocus()).toBeCloseTo(before, 1);
      const [row] = shown.element.querySelectorAll<HTMLElement>('.tk-row-at');
      expect(row!.offsetHeight).toBe(600);
      expect(learnMapPosVisibleNotifier.value).toBe(scrolled !== 0);
      await resize(375, 812);
      expect(rowInFocus()).toBeCloseTo(before, 1);
    }
  });

  test.each([
    [750, 600],
    [390, 812],
  ])('at %i × %i, a walk that has begun starts again and ends at the new node', async (width, height) => {
    await update({ at: 11 });
    await play(700);
    await resize(width, height);
    const avatar = shown.element.querySelector('[aria-label="当前位置"] img')!;
    expect(avatar.checkVisibility({ opacityProperty: true })).toBe(true);
    await play(4000);
    expect(learnLessonAni.value).toBeNull();
    expect(rowInFocus()).toBeCloseTo(LearnMapDataCenter.instance.curInfo!.currentIndex! + 0.5, 1);
  });
});

test("a hidden map reappears at the user's position, and can scroll to the preparation lesson", async () => {
  const place = controller.offset;
  controller.jumpTo(0);
  learnMapLevelNotifier.value = 1;
  await settle();
  expect(textAt('全面检测英语水平')).toBeDefined();
  learnMapLevelNotifier.value = 0;
  await settle();
  expect(controller.offset).toBeCloseTo(place, 0);

  learnMapEvents.scrollPrepareLessonIndex = nodes.length - 2;
  learnScrollPrepareLesson.value++;
  await wait(1200);
  expect(textAt('U1')).toBeDefined();
  expect(controller.offset).toBeGreaterThan(place);
});
