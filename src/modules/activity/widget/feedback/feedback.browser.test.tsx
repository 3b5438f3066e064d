import { expect, it } from 'vitest';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { fakeHost } from '@/platform/testing';
import { FeedbackOption, FeedbackSource, RespOfGetFeedbackOptions, VideoStruct } from '@/protocol/common';
import { GestureDetector, Text, useBuildContext } from '@/toolkit';
import { holdTime, settle, tap, wait } from '@/toolkit/testing';
import { ActivityInherited } from '../../activity_inherited';
import { FOLLOWING_PAGE, showActivity } from '../../testing';
import { exerciseOf, lessonOf } from '../../testing_lessons';
import { CommonVideo } from '../../video/common_video';
import { ActivityLearnNextTimeFeedback } from './learn_next_time_feedback';

holdTime();

const options = ['太难了', '太简单了', '别的原因'].map((feedback, i) =>
  FeedbackOption.from({ optionId: BigInt(11 + i), feedback }),
);
const response = RespOfGetFeedbackOptions.from({ options });

/** A tap on it leads to the next activity. */
function Page() {
  const context = useBuildContext();
  return (
    <GestureDetector onTap={() => void ActivityInherited.of(context)!.next()}>
      <Text>page</Text>
    </GestureDetector>
  );
}

async function open(
  GetFeedbackOptions: () => RespOfGetFeedbackOptions | Promise<RespOfGetFeedbackOptions> = () => response,
) {
  const app = await showActivity(exerciseOf('A'), { page: () => <Page />, answers: { GetFeedbackOptions } });
  const field = () => app.element.querySelector('textarea')!;
  return {
    ...app,
    field,
    async press(...texts: string[]) {
      for (const text of texts) {
        await app.tapText(text);
        await wait(300);
      }
    },
    async type(text: string) {
      field().value = text;
      field().dispatchEvent(new InputEvent('input', { bubbles: true }));
      await settle();
    },
    reports: () =>
      app
        .events('click')
        .flatMap(({ target, content }) => (target === 'feedback' ? [JSON.parse(content as string)] : [])),
  };
}

it('reports the chips in display order, without the comment of a deselected 其他', async () => {
  const app = await open();
  mediaNotifier.announce(MediaStatus.Pause);
  await app.press('反馈', '提交', '太简单了', '太难了', '其他');
  expect([mediaNotifier.value.status, document.activeElement]).toEqual([MediaStatus.Play, app.field()]);
  await app.press('提交');
  await tap({ x: 100, y: 100 });
  await app.type('没有声音');
  await app.press('其他', '提交');
  expect(app.server.requestsOf('GetFeedbackOptions')).toMatchObject([
    { source: FeedbackSource.FEEDBACK_ACTIVITY, activityFeedback: { id: 'A', type: 5 } },
  ]);
  const selectedOpts = [
    { optionId: '11', feedback: '太难了' },
    { optionId: '12', feedback: '太简单了' },
  ];
  const ids = { lessonId: 'L1', lessonType: 1, activityId: 'A', activityType: 5, exerciseType: 1 };
  expect(app.reports()).toEqual([
    {
      feedbackType: 1,
      requestId: expect.stringMatching(/^[\da-f-]{36}$/),
      activityFeedback: { ...ids, selectedOpts, userComment: null },
    },
  ]);
  expect([app.find('提交'), !!app.find('反馈提交成功，感谢～')]).toEqual([undefined, true]);
});

it('lets a composition run past the limit and cuts it when it ends', async () => {
  const app = await open();
  const start = '好'.repeat(99);
  await app.press('反馈', '其他');
  app.field().dispatchEvent(new CompositionEvent('compositionstart', { bubbles: true }));
  await app.type(`${start}ni men`);
  expect([app.field().value, !!app.find('100/100')]).toEqual([`${start}ni men`, true]);
  await app.type(`${start}你们`);
  app.field().dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }));
  await app.press('提交');
  expect(app.reports()[0].activityFeedback.userComment).toBe(`${start}你`);
});

it('sends one request at a time, and opens nothing once the lesson has closed', async () => {
  let release = (_: RespOfGetFeedbackOptions) => {};
  const app = await open(() => new Promise((resolve) => (release = resolve)));
  await app.press('反馈', '反馈');
  app.navigator.pop();
  release(response);
  await wait(1000);
  expect([app.server.requestsOf('GetFeedbackOptions').length, app.routeNames()]).toEqual([1, ['home']]);
});

it('does not open over the next activity', async () => {
  let release = (_: RespOfGetFeedbackOptions) => {};
  const app = await open(() => new Promise((resolve) => (release = resolve)));
  await app.press('反馈');
  await app.tapText('page');
  await wait(300);
  release(response);
  await wait(1000);
  expect([app.text()!.includes(FOLLOWING_PAGE), app.find('提交')]).toEqual([true, undefined]);
});

it('does not cover a dialog that opened while the options loaded', async () => {
  let release = (_: RespOfGetFeedbackOptions) => {};
  const app = await open(() => new Promise((resolve) => (release = resolve)));
  await app.press('反馈');
  await tap({ x: 28, y: 42 });
  await wait(300);
  release(response);
  await wait(1000);
  expect([!!app.find('下次再学'), !!app.find('提交')]).toEqual([true, false]);
});

it('opens nothing after a failure, and tries again on the next tap', async () => {
  const app = await open(() => Promise.reject(new Error('down')));
  await app.press('反馈');
  expect(app.find('提交')).toBeUndefined();
  app.server.answer({ GetFeedbackOptions: () => response });
  await app.press('反馈');
  expect(app.find('提交')).toBeDefined();
});

it('closes when another learner logs in, with what the first one has written', async () => {
  const app = await open();
  Account.forget();
  await switchUser(app.host, 7);
  await app.press('反馈', '太难了');
  await switchUser(app.host, 7);
  await wait(400);
  expect(app.find('提交')).toBeDefined();
  await switchUser(app.host, 8);
  await wait(400);
  expect([app.find('提交'), app.reports()]).toEqual([undefined, []]);
});

it('lets a video that was still loading start once the form has closed', async () => {
  const host = fakeHost();
  let create = () => {};
  const created = new Promise<void>((resolve) => (create = resolve));
  const players = fakePlayers(host, { duration: 60_000, created });
  const page = () => <CommonVideo videoData={VideoStruct.from({ vid: 'v1' })} width={375} height={812} />;
  const app = await showActivity(exerciseOf('A'), { host, page, answers: { GetFeedbackOptions: () => response } });
  await app.tapText('反馈');
  await wait(400);
  create();
  await wait(400);
  expect([!!app.find('提交'), players[0]!.calls.includes('play')]).toEqual([true, false]);
  app.navigator.pop();
  await wait(400);
  expect(players[0]!.isPlaying).toBe(true);
});

it('asks once for the reason before the player leaves', async () => {
  const app = await open();
  await tap({ x: 28, y: 42 });
  await wait(300);
  await app.press('下次再学', '太难了', '太简单了', '别的原因');
  await app.type('要睡了');
  await app.press('提交');
  await wait(500);
  const params = { page_name: 'lesson', content: 'detain_feedback', lesson_id: 'L1', activity_id: 'A' };
  expect(app.events('show')).toContainEqual(expect.objectContaining(params));
  expect(app.events('click')).toContainEqual(expect.objectContaining({ ...params, feedback_answer: '11;12;要睡了' }));
  expect(app.routeNames()).toEqual(['home']);

  await ActivityLearnNextTimeFeedback.show(app.context, exerciseOf('A'), lessonOf([]));
  expect(app.server.requestsOf('GetFeedbackOptions')).toMatchObject([{ source: FeedbackSource.FEEDBACK_EXIT_LESSON }]);
});

it('leaves without asking for the reason if the options take too long, and shows that it waits', async () => {
  const app = await open(() => new Promise(() => {}));
  const isLoading = () => app.element.querySelector('[role=progressbar]') !== null;
  await tap({ x: 28, y: 42 });
  await wait(300);
  await app.press('下次再学');
  await wait(500);
  expect([isLoading(), app.routeNames()]).toEqual([true, ['home', 'slide']]);
  await wait(3000);
  expect([isLoading(), app.routeNames()]).toEqual([false, ['home']]);
});
