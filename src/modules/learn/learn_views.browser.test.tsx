/*
 * Mounts the learn tab's overlay widgets in a browser against a fake host, then checks the text,
 * images, inline styles and logged events they produce. State reaches the widgets by two routes:
 * props passed through `show` and `shown.show`, which updates the mounted tree, and module-level
 * notifiers. Those notifiers outlive a test, so each test that depends on one sets it first.
 * Animated results are awaited, since the old content is still shown right after an update.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { homeTabNotifier } from '@/modules/home/home_notifiers';
import { Account } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import {
  CalendarEntrance,
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeNotice,
  HomePopUp,
  HomePopUpType,
  RespOfPopUpAck,
  StudyCompanion,
} from '@/protocol/common';
import { NotificationListener } from '@/toolkit';
import { holdTime, type Shown, settle, show, tap, wait } from '@/toolkit/testing';
import { LearnCardLayer } from './learn_card_layer';
import { LearnNodeNotification } from './learn_notification';
import { learnLessonAni, learnMapPosVisibleNotifier, learnNodeTapNotifier } from './learn_notifier';
import { LearnLessonAni } from './map/avatar/learn_lesson_ani';
import { LearnReviewInfo } from './map/review/learn_review_info';
import { LearnStudyInfo } from './map/study_strip/learn_study_info';
import { LearnStudyLevel } from './map/study_strip/learn_study_level';
import { homePopIMTopACK } from './notification/home_pop_im_top_ack';
import { LearnDialogIntroManager } from './notification/learn_dialog_intro_manager';
import { StudyTime } from './study_time';

holdTime();

let host: FakeHost;
let shown: Shown;
const text = () => shown.element.textContent;
/**
 * Pairs of event name and content; the content sits in a JSON string inside the event's arguments.
 */
const events = () =>
  host.argsOf('tallyo', 'onEventV3').map(({ event, extJsonStr }) => [event, JSON.parse(extJsonStr).content]);

beforeEach(async () => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  host = fakeHost({
    tallyo: { onEventV3: () => null },
    'plugins.vantoria.io/account_method': {
      getLoginStatus: () => true,
      getUserProfile: () => ({ status: true, userID: 7n }),
    },
  });
  // The account is a shared instance, so it is dropped before `init` runs against this test's new
  // host.
  Account.forget();
  await Account.instance.init();
});

describe('the card layer', () => {
  const lessonCard = (title: string) =>
    HomeCard.from({
      cardType: HomeCardType.HOME_CARD_TYPE_LESSON,
      lessonCard: HomeLessonCard.from({ title }),
    });
  const layer = (card: HomeCard, notice?: HomeNotice) => (
    <LearnCardLayer card={card} notice={notice} calendarEntrance={new CalendarEntrance()} isFromHomeReq />
  );
  const anchor = () => shown.element.querySelector('[aria-label="回到当前课程"]');

  it('shows the back-to-position button while the avatar is off screen', async () => {
    const heard = vi.fn();
    // True stands for the button being shown, so the test starts from false and sees it appear on
    // the change.
    learnMapPosVisibleNotifier.value = false;
    shown = await show(
      <NotificationListener type={LearnNodeNotification} onNotification={heard}>
        {layer(lessonCard('Hello'))}
      </NotificationListener>,
    );
    expect(anchor()).toBeNull();
    learnMapPosVisibleNotifier.value = true;
    await settle();
    await tap(anchor()!);
    // The listener takes the place of the tab, which scrolls to the current node only if the
    // notification's flag is true.
    expect(heard).toHaveBeenCalledExactlyOnceWith(new LearnNodeNotification(true));
    expect(learnNodeTapNotifier.value).not.toBeNull();
    // Filtered by content, so that other events logged by the layer don't matter; the order shows
    // that appearing is logged before the tap.
    expect(events().filter(([, content]) => content === 'anchor_point')).toEqual([
      ['show', 'anchor_point'],
      ['click', 'anchor_point'],
    ]);
  });

  it('hides its overlays while the map is hidden', async () => {
    shown = await show(layer(HomeCard.from({ cardType: HomeCardType.HOME_CARD_TYPE_LEVEL_TEST })));
    // An earlier test may have left the value at true; passing through false gives the mounted
    // layer a real change to true, which it must ignore for this card.
    learnMapPosVisibleNotifier.value = false;
    learnMapPosVisibleNotifier.value = true;
    await settle();
    expect([anchor(), text()]).toEqual([null, '开始测试']);
    // The notifier is not touched again: the button comes back from the value it already holds
    // once a lesson card replaces the level test.
    await shown.show(layer(lessonCard('Hello')));
    expect(anchor()).not.toBeNull();
    expect(text()).toContain('分钟');
  });

  it('triggers pop-ups, deferring lesson pop-ups until the walk ends', async () => {
    const ask = vi.spyOn(LearnDialogIntroManager.instance, 'show');
    // The fifth argument of each `show` call: true for the first request after the walk, false
    // when the tab is merely selected again.
    const mayUpdate = () => ask.mock.calls.map((call) => call[4]);
    homeTabNotifier.value = 0;
    // A non-null value means that a walk is under way, so the pop-up has to wait until it becomes
    // null.
    learnLessonAni.value = new LearnLessonAni();
    const popUp = HomePopUp.from({ popType: HomePopUpType.HomeCLockInPop });
    shown = await show(layer(lessonCard('Hello'), HomeNotice.from({ popUp })));
    await wait(40);
    expect(ask).not.toHaveBeenCalled();
    learnLessonAni.value = null;
    await wait(40);
    expect(mayUpdate()).toEqual([true]);
    homeTabNotifier.value = 1;
    homeTabNotifier.value = 0;
    await wait(40);
    expect(mayUpdate()).toEqual([true, false]);
  });
});

test('only notices with a key are acknowledged', async () => {
  const server = fakeServer(host, { PopUpAck: () => RespOfPopUpAck.from({ errNo: 0 }) });
  expect(await homePopIMTopACK({ imKey: '' })).toBeUndefined();
  expect((await homePopIMTopACK({ topKey: 'top' }))!.errNo).toBe(0);
  // The single entry also proves that the call with an empty key sent nothing; keys that were not
  // given arrive as empty strings.
  expect(server.requestsOf('PopUpAck').map(({ popKey, imKey, topNoticeKey }) => [popKey, imKey, topNoticeKey])).toEqual(
    [['', '', 'top']],
  );
});

describe('the study time', () => {
  const entrance = (userStudyDuration: number, clockInThreshold: number, newRecord = false) =>
    CalendarEntrance.from({ userStudyDuration, clockInThreshold, newRecord });

  // Both times are in seconds and shown as whole minutes, rounded down and padded to two digits:
  // 59 s reads 00, and 3900 s reads 65 without turning into hours. A threshold of 0 never counts
  // as reached, although 59 is above it.
  it.each([
    [300, 600, '05/10', false],
    [3900, 1800, '65/30', true],
    [59, 0, '00/00', false],
  ])('of %i s for %i s reads %s', async (studied, threshold, minutes, isDone) => {
    shown = await show(<StudyTime calendarEntrance={entrance(studied, threshold)} />);
    expect(text()).toContain(`${minutes}分钟`);
    expect(shown.element.querySelector('[srcset*=ic_check_finish]') !== null).toBe(isDone);
  });

  it('expands for a new record and shrinks back without one', async () => {
    // The two stacked contents in document order, compact first and expanded second.
    const opacities = () =>
      [...shown.element.querySelectorAll<HTMLElement>('[style*=translateY]')].map(({ style }) => Number(style.opacity));
    shown = await show(<StudyTime calendarEntrance={entrance(1200, 600, true)} />);
    expect(opacities()).toEqual([1, 0]);
    await vi.waitFor(() => expect(opacities()).toEqual([0, 1]));
    await shown.show(<StudyTime calendarEntrance={entrance(1200, 600)} />);
    expect(opacities()).toEqual([1, 0]);
  });
});

describe('the strip at a node', () => {
  // Ids start at 1, so two calls yield different objects for the same users.
  const people = (count: number) =>
    Array.from({ length: count }, (_, i) => StudyCompanion.from({ userId: BigInt(i + 1) }));
  const faces = () => shown.element.querySelectorAll('[srcset*=user_avatar]').length;

  // The third argument is a place counted from 0, so 0 reads 第1名 and 3 is already too low to show.
  // Up to three companions appear as faces; beyond that two faces remain and the rest become a
  // number: 4 - 2 = 2, while 10 - 2 = 8 is capped at 5.
  it.each([
    ['a title and three companions', new LearnStudyInfo('1-2', people(3)), '1-2', 3],
    ['four companions, two of them as a number', new LearnStudyInfo(undefined, people(4)), '2', 2],
    ['ten companions, at most five in the number', new LearnStudyInfo(undefined, people(10)), '5', 2],
    ['a place, which leaves room for one companion', new LearnStudyInfo('1-2', people(3), 0), '1-2第1名', 1],
    ['no place after the third', new LearnStudyInfo(undefined, people(1), 3), '', 1],
    ['nothing', new LearnStudyInfo(), '', 0],
  ])('shows %s', async (_, info, words, count) => {
    shown = await show(<LearnStudyLevel info={info} />);
    expect([text(), faces()]).toEqual([words, count]);
  });

  it('animates from the old content to the new', async () => {
    const strip = (info: LearnStudyInfo) => <LearnStudyLevel info={info} />;
    shown = await show(strip(new LearnStudyInfo('1-2', people(2))));
    await shown.show(strip(new LearnStudyInfo('1-3', undefined, 1)));
    // Directly after the update the old title must still stand, or the change would have skipped
    // its animation.
    expect(text()).toBe('1-2');
    await vi.waitFor(() => expect(text()).toBe('1-3第2名'));
  });

  it("keeps a remaining companion's image mounted, so that it does not reload", async () => {
    shown = await show(<LearnStudyLevel info={new LearnStudyInfo('1-2', people(1))} />);
    const face = () => shown.element.querySelector('[srcset*=user_avatar]');
    const before = face();
    await shown.show(<LearnStudyLevel info={new LearnStudyInfo('1-3', people(1), 1)} />);
    // Long enough for the transition to end; the text check below confirms it, so the face is
    // compared after the swap and not before.
    await wait(500);
    expect(text()).toBe('1-3第2名');
    // Compares the DOM element itself: an equal but newly created image would fail.
    expect(face()).toBe(before);
  });
});

test('the review bubble rolls from one count to the next', async () => {
  const width = () => shown.element.querySelector('.tk-picture')!.closest<HTMLElement>('.tk-h')!.offsetWidth;
  shown = await show(<LearnReviewInfo reviewCount={0} needExpand={false} />);
  expect([text(), width()]).toEqual(['复习课', 62]);
  await shown.show(<LearnReviewInfo reviewCount={2} needExpand={false} />);
  // During the roll both labels are mounted, so their texts run together; a count of 0 has no
  // suffix.
  expect(text()).toBe('复习课复习课-2');
  await vi.waitFor(() => expect(width()).toBe(70));
});
