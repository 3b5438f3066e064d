/*
 * Drives the QA pages in a browser against a fake host and a fake server, with the lesson player
 * and the exam screen replaced by mocks. `start` shows a page with default answers that a test can
 * override, and hands back the app, host and server. The tests then press buttons by their labels
 * and check three things: the visible text, the requests the server received and the props the
 * mocked screens were given. Time is held, so delayed answers arrive only when a test waits for
 * them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { ExamCheckValueNotifier, ExamModel } from '@/infra/web/jsbridge/exam_check_value';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import {
  Activity,
  AdvanceTestPartType,
  DebugKnowledgePoint,
  DebugLesson,
  DebugMilestone,
  DebugUnit,
  ExerciseActivity,
  ExerciseTypeV2,
  ExerciseV2,
  LessonTagType,
  RespOfGetCMSLessonDetail,
  RespOfGetCMSLessonMeta,
  RespOfGetExerciseIdsOfKP,
  RespOfGetTestExercises,
  UserLessonDetail,
} from '@/protocol/common';
import { holdTime, wait } from '@/toolkit/testing';
import { fieldWith, press, typeInto } from '../testing';
import { CMSLesson } from './cms_lesson';
import { ExamTestChoice } from './exam_test_choice';

/**
 * `vi.mock` calls are lifted above the imports, so the mocks they refer to must be created in
 * `vi.hoisted` to exist by then. Both render nothing and only record their props.
 */
const { player, exam } = vi.hoisted(() => ({ player: vi.fn((_props) => null), exam: vi.fn((_props) => null) }));
vi.mock('@/modules/activity/activity_main', () => ({ ActivityMain: player }));
vi.mock('@/modules/exam/exam_main', () => ({ ExamMain: exam }));

holdTime();

afterEach(() => {
  // Clears the recorded calls but keeps the implementations, so `player` and `exam` still render
  // null in the next test.
  vi.clearAllMocks();
});

const { EXERCISE_TYPE_BANKED_CLOZE: CLOZE, EXERCISE_TYPE_READ_AFTER: READ_AFTER } = ExerciseTypeV2;

/**
 * One point in one lesson in one unit, shared by all three milestones. The labels below a
 * milestone are therefore unique only while a single milestone is unfolded.
 */
const knowledgePoints = [DebugKnowledgePoint.from({ knowledgePointId: 7n, desc: 'a point' })];
const units = [DebugUnit.from({ unitId: 5n, lessons: [DebugLesson.from({ lessonId: 6n, knowledgePoints })] })];
const summary = RespOfGetCMSLessonMeta.from({
  courseSummary: [1n, 2n, 3n].map((id) => DebugMilestone.from({ milestoneId: id, milestoneTitle: `L${id}`, units })),
});

function question(exerciseId: bigint, exerciseType: ExerciseTypeV2): Activity {
  const exercise = ExerciseV2.from({ exerciseId, exerciseType });
  return Activity.from({ exerciseActivity: ExerciseActivity.from({ exercise }) });
}

/**
 * The five seconds count from the call, so used inside an answer they start with the request.
 */
const later = <T,>(value: T) => new Promise<T>((resolve) => setTimeout(resolve, 5000, value));
/**
 * Reads the props of the latest exam render and throws if no exam was shown.
 */
const examIds = () =>
  exam.mock.lastCall![0].activities.map((one: Activity) => one.exerciseActivity.exercise.exerciseId);

/**
 * `answers` is spread last and so replaces the defaults of the same name. Default ids follow from
 * the request: point 1 gives exercise 10, and milestone 3 gives cloze question 30 and read-after
 * question 31. The closing wait lets the summary arrive before a test presses anything.
 */
async function start(answers: Parameters<typeof fakeServer>[1] = {}, page = <ExamTestChoice did="42" />) {
  const host = fakeHost();
  const lesson = UserLessonDetail.from({ tagType: LessonTagType.LESSON_TAG_TYPE_NEW });
  const server = fakeServer(host, {
    GetCMSLessonMeta: () => summary,
    GetExerciseIdsOfKP: ({ kpId }) => RespOfGetExerciseIdsOfKP.from({ exerciseIds: [kpId * 10n] }),
    GetCMSLessonDetail: () => RespOfGetCMSLessonDetail.from({ lesson }),
    // The second milestone fails.
    GetTestExercises: ({ milestoneId: id }) =>
      id === 2n
        ? undefined
        : RespOfGetTestExercises.from({ activities: [question(id * 10n, CLOZE), question(id * 10n + 1n, READ_AFTER)] }),
    ...answers,
  });
  const app = await showInApp(page);
  await wait(100);
  return { ...app, host, server };
}

test('knowledge points pile up, and a lookup without a response leaves the page usable', async () => {
  const { server, text, navigator } = await start();
  const lookUp = async (id: string) => {
    await typeInto('请输入知识点id', id);
    await press('前往知识点测试');
  };
  // Not a number, so the page reports the format and sends no lookup.
  await lookUp('12a');
  expect(text()).toContain('格式错误');
  await lookUp('1');
  expect(player.mock.lastCall![0]).toMatchObject({ studyProgressId: 0n, isNew: true, enterFrom: 'cms' });
  navigator.pop();
  await wait(500);

  // From here on point 2 gets no response and any other point yields exercise 30, so the failure
  // falls between two successful lookups.
  server.answer({
    GetExerciseIdsOfKP: ({ kpId }) => (kpId === 2n ? undefined : RespOfGetExerciseIdsOfKP.from({ exerciseIds: [30n] })),
  });
  await lookUp('2');
  expect(text()).toMatch(/接口错误$/);
  await lookUp('3');
  // The second request carries 10 as well as 30: ids from earlier lookups are kept, and the failed
  // lookup of point 2 neither adds an id nor clears the list.
  expect(server.requestsOf('GetCMSLessonDetail').map(({ exerciseIds }) => exerciseIds)).toEqual([[10n], [10n, 30n]]);
});

test('a relayed value fills both fields and the clipboard while the chooser is open', async () => {
  // Set before the page exists, so it must not reach the clipboard; the value set after `remove`
  // must not either. Only 77 falls within the page's lifetime.
  ExamCheckValueNotifier.value = new ExamModel('too early');
  const { host, remove } = await start();
  ExamCheckValueNotifier.value = new ExamModel('77');
  await wait(0);
  expect([fieldWith('请输入知识点id').value, fieldWith('请输入lesson id').value]).toEqual(['77', '77']);
  await remove();
  ExamCheckValueNotifier.value = new ExamModel('too late');
  await wait(0);
  expect(host.argsOf('platform', 'setClipboard')).toEqual(['77']);
});

test('the buttons wait for the summary, and a list opened early fills in', async () => {
  // The summary takes five seconds and `start` waits a tenth of one, so the first presses happen
  // while it is still loading.
  const { text } = await start({ GetCMSLessonMeta: () => later(summary) });
  await press('前往CMSLesson');
  expect(text()).toContain('loading ...');
  // Unlike the CMS button, this list opens without the summary, and its rows show spinners until
  // the data comes.
  await press('定级测试(根据题型)');
  expect(text()).not.toContain('选词填空');
  await wait(5000);
  expect(text()).toContain('选词填空EXERCISE_TYPE_BANKED_CLOZE');
});

test('an exercise type is gathered from the milestones that answer', async () => {
  const { server } = await start();
  await press('进阶测试(根据题型)');
  // No milestone has a question of this type, so nothing is gathered and no exam opens.
  await press('消消乐');
  expect(exam).not.toHaveBeenCalled();
  await press('选词填空');
  // Milestone 2 fails and is passed over, while 11 and 31 are of the other type and are filtered
  // out.
  expect(examIds()).toEqual([10n, 30n]);
  const type = AdvanceTestPartType.PartTypeAllTest;
  expect(exam.mock.lastCall![0]).toMatchObject({ isAdvance: true, isDebug: true, totalCount: 2, type });
  // Covers the requests of both presses. `every` would also hold for an empty list, but the exam
  // checked above could not have opened without requests.
  expect(server.requestsOf('GetTestExercises').every(({ testType }) => testType === 2)).toBe(true);
});

test('a level runs all its questions, or says that it has none', async () => {
  const { text } = await start();
  await press('定级测试');
  // Milestone 2 is the one without an answer, so the page shows its message instead of an exam.
  await press('L2');
  expect(text()).toContain('该等级没有题或网络错误');
  await press('L3');
  // Both types are present: choosing a level applies no type filter.
  expect(examIds()).toEqual([30n, 31n]);
  expect(exam.mock.lastCall![0]).toMatchObject({ isAdvance: false, isDebug: true, enterFrom: 'mine_tab' });
});

test('the tree plays a knowledge point and silently ignores taps meanwhile', async () => {
  const { server, text } = await start({
    GetExerciseIdsOfKP: () => later(RespOfGetExerciseIdsOfKP.from({ exerciseIds: [8n, 9n] })),
  });
  const point = 'knowledgePointId ID: 7 ';
  // The point is pressed twice, the second time while the delayed lookup of the first is still
  // running.
  for (const label of ['自适应题库', 'L1', 'Unite ID: 5', 'lesson ID: 6 ', point, point]) await press(label);
  expect(text()).not.toContain('loading');
  await wait(5000);
  // One request proves that the second tap was dropped and not queued.
  expect(server.requestsOf('GetCMSLessonDetail').map(({ exerciseIds }) => exerciseIds)).toEqual([[8n, 9n]]);
  expect(player).toHaveBeenCalled();
});

test('the CMS page reports empty input, a missing response and a server error', async () => {
  const { server, text } = await start({ GetCMSLessonDetail: () => undefined }, <CMSLesson />);
  await press('Enter');
  expect(text()).toContain('id不能为空');
  await typeInto('请输入lesson id', '12345');
  await press('Enter');
  expect(text()).toContain('接口错误哦');
  // Here a response does arrive, but with an error number, and the page shows the server's own
  // text in place of the general message.
  server.answer({ GetCMSLessonDetail: () => RespOfGetCMSLessonDetail.from({ errNo: 1, errTips: '没有这节课' }) });
  await press('Enter');
  expect(text()).toContain('没有这节课');
  expect(player).not.toHaveBeenCalled();
});
