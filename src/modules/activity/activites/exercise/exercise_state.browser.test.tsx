import { expect, test, vi } from 'vitest';
import {
  ActivityType,
  AiTip,
  BilingualText,
  ExerciseScene,
  ExerciseTypeV2,
  IMLessonType,
  RespOfSubmitUserAnswerV2,
  SingleTextChoiceExercise,
  VideoStruct,
} from '@/protocol/common';
import { PageRoute } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { FOLLOWING_PAGE } from '../../testing';
import { type ShowExerciseOptions, showExercise, textOptions } from './testing';

holdTime();

const choice = (fields: object = {}) =>
  SingleTextChoiceExercise.from({
    textStem: BilingualText.from({ english: 'How are you?', chinese: '你好吗？' }),
    options: textOptions('Bye', 'Fine', 'Tea'),
    answerIndex: 1,
    ...fields,
  });

function showChoice(fields: Parameters<typeof showExercise>[0] = {}, options?: ShowExerciseOptions) {
  const exerciseType = ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE;
  return showExercise(
    { exerciseType, singleTextChoice: choice(), knowledgePoints: ['问候', 'fine'], ...fields },
    options,
  );
}

async function openChoice(...args: Parameters<typeof showChoice>) {
  const app = await showChoice(...args);
  await wait(1800);
  return app;
}

/** Expects each text to be missing shortly before its time, counted from now, and there shortly after. */
async function expectTimeline(text: () => string, steps: [atMs: number, expected: string][]) {
  const start = Date.now();
  for (const [at, expected] of steps) {
    await wait(start + at - 170 - Date.now());
    expect(text()).not.toContain(expected);
    await wait(start + at - Date.now());
    expect(text()).toContain(expected);
  }
}

test('plays the opening line, the intros, the stem and the options 700 ms apart', async () => {
  const aiTip = AiTip.from({ tips: '高频考点' });
  const { text, host } = await showChoice({ aiTip }, { intros: ['先热个身'], preferences: {} });
  await expectTimeline(text, [
    [300, '高频考点精细设计的练习可以帮助你加深记忆'],
    [1000, '先热个身'],
    [1700, 'How are you?你好吗？'],
    [2400, 'AByeBFineCTea'],
  ]);
  expect(JSON.stringify(host.argsOf('preferences', 'set'))).toContain('introExercise');
});

test('submits a right answer, praises it without waiting for the server, and moves on once', async () => {
  const SubmitUserAnswerV2 = () => new Promise<undefined>(() => {});
  const app = await openChoice({ isAdaptiveExercise: true }, { answers: { SubmitUserAnswerV2 } });
  vi.setSystemTime(1_700_000_000_000);
  await app.tapText('Fine');
  await app.tapText('Bye');
  await expectTimeline(app.text, [
    [880, 'TeaFine'],
    [880 + 1333, 'Great! 加油冲击连对'],
    [880 + 1666, '本题考点问候, fine详细解析暂无解析'],
    [880 + 2366, '下一题'],
  ]);
  expect(app.played()).toEqual(['learn_correct.mp3']);
  expect(app.server.requestsOf('SubmitUserAnswerV2')).toMatchObject([{ isAdaptiveExercise: true, isLastChance: true }]);
  expect(app.answers()).toEqual([
    {
      exerciseId: 9n,
      activityId: 'A1',
      exerciseType: ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE,
      activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
      answerTime: 1,
      answerTimestampUnixSec: 1_700_000_000n,
      exerciseScene: ExerciseScene.EXERCISE_SCENE_ACTIVITY,
      optionAnswer: { options: textOptions('Bye', 'Fine', 'Tea'), refOptAnswer: [1], userOptAnswer: [1] },
    },
  ]);

  await wait(300);
  const button = app.find('下一题')!;
  await Promise.all([tap(button), tap(button)]);
  await wait(500);
  expect(app.events('close')).toMatchObject([{ question_answer: 'Fine', result: 1 }]);
  expect(app.text()).toContain(FOLLOWING_PAGE);
});

test('allows two attempts by default, replays the stem on retry, and then reveals and explains', async () => {
  const audioSetm = VideoStruct.from({ vid: 'stem' });
  const app = await openChoice({ singleTextChoice: choice({ audioSetm }), explanation: '问好的回答' });
  await app.tapText('Bye');
  await expectTimeline(app.text, [[1000, '重新答题']]);
  await wait(300);
  expect(app.colorOf('Fine')).toBe('rgb(31, 34, 41)');
  await app.tapText('重新答题');
  await wait(300);
  expect(app.text()).not.toContain('重新答题');

  await app.tapText('Tea');
  await expectTimeline(app.text, [
    [1060, '正确答案Fine详细解析问好的回答'],
    [1760, '下一题'],
  ]);
  expect([app.colorOf('Tea'), app.colorOf('Bye')]).toEqual(['rgb(255, 114, 114)', 'rgb(31, 34, 41)']);
  expect(app.element.querySelector('img[srcset*="message_answer_true"]')).not.toBeNull();
  expect(app.played()).toEqual(['stem', 'learn_wrong.mp3', 'stem', 'learn_wrong.mp3']);
  expect(app.server.requestsOf('SubmitUserAnswerV2')).toMatchObject([
    { isLastChance: false, answer: { answerTime: 1, optionAnswer: { refOptAnswer: [1], userOptAnswer: [0] } } },
    { isLastChance: true, answer: { answerTime: 2, optionAnswer: { refOptAnswer: [1], userOptAnswer: [2] } } },
  ]);
  await wait(300);
  await app.tapText('下一题');
  expect(app.events('close')).toMatchObject([{ question_answer: 'Tea', result: 0 }]);
});

test('a double tap on the retry button answers nothing', async () => {
  const options = textOptions('Bye', 'Fine', ...Array.from({ length: 12 }, (_, i) => `Tea ${i}`));
  const app = await openChoice({ singleTextChoice: choice({ options }) }, { maxAnswerTimes: 3 });
  await wait(500);
  await app.tapText('Tea 10');
  await wait(1100);
  await wait(300);
  const { left, top } = app.find('重新答题')!.getBoundingClientRect();
  await tap({ x: left + 10, y: top + 10 });
  await wait(100);
  await tap({ x: left + 10, y: top + 10 });
  await wait(1100);
  expect(app.answers()).toHaveLength(1);
});

test('takes taps after the clock was set back', async () => {
  const app = await openChoice();
  const setBack = () => vi.setSystemTime(Date.now() - 3_600_000);
  await app.tapText('Bye');
  await wait(1300);
  await app.tapText('重新答题');
  setBack();
  await wait(300);
  await app.tapText('Fine');
  setBack();
  await wait(3500);
  await app.tapText('下一题');
  await wait(500);
  expect(app.text()).toContain(FOLLOWING_PAGE);
});

test('opens the tip sheet after a wrong answer, and only its button leads on', async () => {
  const app = await openChoice({ tips: '想想怎么问好' });
  await app.tapText('Bye');
  await expectTimeline(app.text, [[1300, '本题考点：「问候, fine」想想怎么问好重新答题']]);
  await wait(300);
  await tap({ x: 100, y: 200 });
  await tap(app.find('想想怎么问好')!);
  await app.navigator.maybePop();
  await wait(300);
  await app.tapText('重新答题');
  await wait(300);
  await app.tapText('Fine');
  await wait(900);
  expect(app.answers().map((answer) => answer.optionAnswer.userOptAnswer)).toEqual([[0], [1]]);
});

test('offers the retry and the tip under a page that opened before the tip sheet', async () => {
  const app = await openChoice({ tips: '想想怎么问好' });
  await app.tapText('Bye');
  const page = new PageRoute(() => null);
  void app.navigator.push(page);
  await wait(1300);
  await wait(300);
  expect(page.isCurrent).toBe(true);
  page.close();
  await wait(500);
  await app.tapText('查看小提示');
  await wait(300);
  await app.tapText('继续答题');
  await wait(300);
  await app.tapText('重新答题');
  await wait(300);
  expect(app.text()).not.toContain('重新答题');
});

test.each([
  ['before', 0],
  ['after', 5000],
])('shows the feedback tip of a response that arrives %s the explanation', async (_, delay) => {
  const response = RespOfSubmitUserAnswerV2.from({ feedbackTip: AiTip.from({ tips: '已掌握' }) });
  const SubmitUserAnswerV2 = () => new Promise<typeof response>((resolve) => setTimeout(resolve, delay, response));
  const app = await openChoice({}, { answers: { SubmitUserAnswerV2 } });
  await app.tapText('Fine');
  await wait(900);
  await wait(5200);
  expect(app.text()).toContain('已掌握本题考点');
});

test('holds the stem back until the intro of a trial review lesson has closed', async () => {
  const lessonType = IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW;
  const app = await showChoice({ aiTip: AiTip.from({ tips: '上次答错' }) }, { lessonType, intros: ['复习一下'] });
  await expectTimeline(app.text, [[940, '这里会展示每道题的推荐理由~']]);
  await wait(3000);
  await tap({ x: 100, y: 500 });
  await expectTimeline(app.text, [[700, 'How are you?']]);
  expect(JSON.stringify(app.host.argsOf('preferences', 'set'))).toContain('introReviewExperience');
});

test.each([
  'EXERCISE_TYPE_SINGLE_CHOICE',
  'EXERCISE_TYPE_SINGLE_IMAGE_CHOICE',
  'EXERCISE_TYPE_SINGLE_AUDIO_CHOICE',
  'EXERCISE_TYPE_BANKED_CLOZE',
  'EXERCISE_TYPE_ASSEMBLE_VOCABULARY',
  'EXERCISE_TYPE_MATCH_VOCABULARY',
] as const)('reports an empty %s after a second and lets the learner go on', async (type) => {
  const errors = vi.spyOn(console, 'error');
  const app = await showExercise({ exerciseType: ExerciseTypeV2[type] }, { intros: ['来吧'] });
  await wait(2000);
  expect(app.events('exercise_data_exception')).toMatchObject([{ lesson_id: 'L1', act_id: 'A1', exercise_id: '9' }]);
  expect(app.text()).toContain('来吧');
  await app.tapText('下一题');
  expect([app.finished(), app.answers()]).toEqual([['A1'], []]);
  expect(errors).not.toHaveBeenCalled();
  errors.mockRestore();
});

test.each([
  ['reports an exercise without an id', { exerciseId: undefined }, 1],
  ["doesn't report a complete exercise", {}, 0],
])('%s', async (_, fields, alarms) => {
  const app = await openChoice(fields);
  expect(app.events('exercise_data_exception')).toHaveLength(alarms);
});

test('judges every option wrong if the answer index lies outside the options', async () => {
  const app = await openChoice({ singleTextChoice: choice({ answerIndex: 7 }) }, { maxAnswerTimes: 1, isLast: true });
  await app.tapText('Fine');
  await wait(2000);
  expect(app.text()).toMatch(/正确答案详细解析.*完成学习/);
});

test('submits nothing for a tap whose animation outlasts the page', async () => {
  const app = await openChoice();
  await app.tapText('Fine');
  app.navigator.pop();
  await wait(500);
  await wait(2000);
  expect(app.answers()).toEqual([]);
});
