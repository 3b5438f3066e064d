import { expect, test, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import type { FakeHostOptions } from '@/platform/testing';
import {
  Activity,
  ActivityType,
  AiTip,
  ChivoxSpecialWord,
  ExerciseActivity,
  ExerciseTypeV2,
  ExerciseV2,
  IMLessonType,
  OralClozeExercise,
  OralKeyWord,
  PhonemeTip,
  ReadAfterExercise,
  RespOfReportChivoxResult,
  SingleWordTip,
  TextChunk,
  VideoStruct,
  WordTip,
} from '@/protocol/common';
import { Box, PageRoute } from '@/toolkit';
import { holdTime, tap, wait } from '@/toolkit/testing';
import { FOLLOWING_PAGE, showActivity } from '../../testing';
import { withSpeech } from '../testing';

holdTime();

const two = ChivoxSpecialWord.from({ originalText: '2', englishText: 'two', originalEndIndex: 1, englishEndIndex: 3 });
const teas = OralKeyWord.from({ startIndex: 2, endIndex: 6 });
const readAfter = ExerciseV2.from({
  exerciseId: 5n,
  exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
  readAfter: ReadAfterExercise.from({
    englishStem: '2 teas',
    englishAudio: VideoStruct.from({ vid: 'model' }),
    hasChivoxSpecialWords: true,
    specialWords: [two],
    keyWords: [teas],
  }),
});

function show(exercise = readAfter, hostOptions?: FakeHostOptions, lessonType?: IMLessonType) {
  const exerciseActivity = ExerciseActivity.from({ exercise, intros: ['跟我读'], maxAnswerTimes: 2 });
  const activity = Activity.from({ id: 'A', type: ActivityType.ACTIVITY_TYPE_EXERCISE, exerciseActivity });
  return withSpeech((options) => showActivity(activity, { ...options, lessonType }), hostOptions);
}

async function showReady(...args: Parameters<typeof show>) {
  const app = await show(...args);
  await wait(2100);
  await wait(500);
  return app;
}

test('the record bar takes no taps until the stem is there, and the model audio plays once', async () => {
  const { text, startRecording, recordings, speak, players } = await show();
  await wait(1400);
  await startRecording();
  expect([text()!.includes('2 teas'), recordings()]).toEqual([false, []]);
  await wait(500);
  await speak(30);
  await speak(30);
  expect(recordings()).toEqual(['two teas', 'two teas']);
  expect(
    players.filter(({ source }) => source === 'model').flatMap(({ calls }) => calls.filter((call) => call === 'play')),
  ).toHaveLength(1);
});

test('wrong, right, an extra try, and on to the next activity', async () => {
  const { text, speak, scoring, submitted, server, tapText, events } = await showReady();
  scoring.wordTips = ['a', 'b', 'c', 'dog'].map((word) => WordTip.from({ word }));
  vi.setSystemTime(1_700_000_000_000);
  await speak(40);
  expect(text()).not.toContain('40分');
  await wait(700);
  expect(text()).toMatch(/40分，再试一次吧.*去纠正4个单词发音吧/);
  expect(text()).not.toContain('dog');
  const audioAnswer = { sorvexResultJson: '40', refText: '2 teas', specialWords: [two], keyWords: [teas] };
  expect(server.requestsOf('ReportChivoxResult')).toEqual([
    {
      originText: '2 teas',
      studyProgesssId: 7n,
      lessonId: { id: 'L1', type: IMLessonType.LESSON_TYPE_MAIN },
      audioAnswer,
    },
  ]);
  expect(submitted()[0]!.answer).toEqual({
    exerciseId: 5n,
    activityId: 'A',
    exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
    activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
    answerTime: 1,
    answerTimestampUnixSec: 1_700_000_000n,
    audioAnswer,
  });

  scoring.wordTips = [];
  await speak(90);
  await wait(1400);
  expect(text()).toContain('牛，90分，比上次+50分');
  expect(text()).not.toMatch(/40分|跳过口语/);
  await wait(500);
  await tapText('再挑战一次');
  await wait(300);
  await speak(70);
  await wait(300);
  await tapText('下一题');
  await wait(500);

  expect(submitted().map(({ answer, isLastChance }) => [answer.answerTime, isLastChance])).toEqual([
    [1, false],
    [2, true],
    [3, false],
  ]);
  expect(events('close')).toMatchObject([{ question_score: 70, result: 1 }]);
  expect(
    events('show')
      .filter(({ content }) => content)
      .map(({ content }) => content),
  ).toEqual(['oral_help', 'inspire_IM', 'try_again']);
  expect(text()).toContain(FOLLOWING_PAGE);
});

test("a single word's tip leads to the explanations of its phonemes", async () => {
  const { text, speak, scoring, tapText } = await showReady();
  scoring.singleWordTip = SingleWordTip.from({ word: 'teas', phonemeTips: [PhonemeTip.from({ phoneme: 'iː' })] });
  await speak(40);
  await wait(700);
  expect(text()).toContain('注意以下1个音标的发音哦teas');
  await wait(500);
  await tapText('查看发音讲解');
  await wait(400);
  expect(text()).toContain('1个发音讲解');
});

test('a quick new recording drops the pending verdict; the faded record button starts nothing', async () => {
  const { text, speak, startRecording, tapText, recordings, element } = await showReady();
  await speak(40);
  await startRecording();
  await wait(1000);
  expect(text()).not.toContain('40分');
  await tapText('点击波纹，提交录音');
  await wait(500);
  const button = element.querySelector('[aria-label="录音"]')!.getBoundingClientRect();
  await tap({ x: button.left + button.width / 2, y: button.top + 2 });
  expect(recordings()).toHaveLength(2);
});

test('the second half of a double tap does not submit the recording that the first has started', async () => {
  const { text, element } = await showReady();
  const { left, top, width, height } = element.querySelector('[aria-label="录音"]')!.getBoundingClientRect();
  const middle = { x: left + width / 2, y: top + height / 2 };
  await tap(middle);
  await wait(150);
  await tap(middle);
  await wait(200);
  expect(text()).toContain('点击波纹，提交录音');
});

test('a refused scoring submits nothing, and the attempt beyond the limit is final', async () => {
  const { text, speak, scoring, submitted, events } = await showReady();
  await speak(40);
  scoring.errNo = 500;
  await speak(40);
  expect(text()).toContain('录音打分失败，请重试');
  expect(events('oral_record')).toMatchObject([{ error_code: '1004', content: '40' }]);
  scoring.errNo = 0;
  await speak(40);
  expect(submitted().map(({ answer, isLastChance }) => [answer.answerTime, isLastChance])).toEqual([
    [1, false],
    [3, true],
  ]);
});

test.each([
  ['counts', false],
  ['is dropped once the learner records again', true],
])('a score that comes after the time limit %s', async (_, recordsAgain) => {
  const { server, speak, startRecording, submitted } = await showReady();
  let release = (_: RespOfReportChivoxResult) => {};
  server.answer({ ReportChivoxResult: () => new Promise((resolve) => (release = resolve)) });
  await speak(80);
  await wait(30_000);
  if (recordsAgain) await startRecording();
  release(RespOfReportChivoxResult.from({ errNo: 0, score: 80, isCorrect: true }));
  await wait(100);
  expect(submitted().map(({ answer }) => answer.answerTime)).toEqual(recordsAgain ? [] : [1]);
});

test.each<[string, 'android' | 'ios', (app: Awaited<ReturnType<typeof show>>) => unknown]>([
  ['the background', 'android', ({ host }) => host.emit('platform/lifecycle', 'paused')],
  ['a system sheet on iOS', 'ios', ({ host }) => host.emit('platform/lifecycle', 'inactive')],
  ["a notification's page", 'android', ({ navigator }) => void navigator.push(new PageRoute(() => <Box />))],
  ['the leave dialog', 'android', ({ tapLabel }) => tapLabel('返回')],
])('a recording cut short by %s is no wrong answer and costs no attempt', async (_, platform, interrupt) => {
  const app = await showReady(readAfter, { platform });
  const { host, navigator, engine, startRecording, speak, submitted, text } = app;
  engine.score = 10;
  await startRecording();
  const lesson = navigator.routes.at(-1);
  await interrupt(app);
  await wait(700);
  expect([host.argsOf('voice_test_plugin', 'stop').length, submitted()]).toEqual([1, []]);
  expect(text()).not.toContain('录音打分失败');
  host.emit('platform/lifecycle', 'resumed');
  navigator.popUntil((route) => route === lesson);
  await wait(700);
  await speak(40);
  expect(submitted()).toMatchObject([{ answer: { answerTime: 1 } }]);
});

test('a tap on the model audio ends a recording without an answer, and the audio plays on', async () => {
  const { find, engine, players, startRecording, speak, submitted } = await showReady();
  engine.score = 10;
  await startRecording();
  await tap(find('2 teas')!.querySelector('[role=button]')!);
  await wait(700);
  expect([players.map(({ isPlaying }) => isPlaying), submitted()]).toEqual([[true], []]);
  await speak(40);
  expect(submitted()).toMatchObject([{ answer: { answerTime: 1 } }]);
});

test('a recording starts neither behind a page that opened during the prompt nor after it has closed', async () => {
  const { host, navigator, startRecording, speak, recordings } = await showReady();
  let answer = (_: boolean) => {};
  host.answer({ voice_test_plugin: { reqRecordPermission: () => new Promise((resolve) => (answer = resolve)) } });
  await startRecording();
  const page = new PageRoute(() => <Box />);
  void navigator.push(page);
  answer(true);
  await wait(500);
  page.close();
  await wait(500);
  expect(recordings()).toEqual([]);
  host.answer({ voice_test_plugin: { reqRecordPermission: () => true } });
  await speak(40);
  expect(recordings()).toHaveLength(1);
});

test("on iOS a recording starts once the microphone's prompt has closed", async () => {
  const { host, startRecording, recordings } = await showReady(readAfter, { platform: 'ios' });
  const reqRecordPermission = () => {
    host.emit('platform/lifecycle', 'inactive');
    return true;
  };
  host.answer({ voice_test_plugin: { hasAudioPermission: () => -1, reqRecordPermission } });
  await startRecording();
  expect(recordings()).toEqual([]);
  host.emit('platform/lifecycle', 'resumed');
  await wait(100);
  expect(recordings()).toHaveLength(1);
});

test("without the host's answer about the microphone the record button comes back", async () => {
  const { host, text, startRecording, speak, recordings } = await showReady();
  host.answer({ voice_test_plugin: { reqRecordPermission: () => new Promise(() => {}) } });
  await startRecording();
  await wait(10_000);
  expect(text()).toContain('录音打分失败，请重试');
  host.answer({ voice_test_plugin: { reqRecordPermission: () => true } });
  await speak(40);
  expect(recordings()).toHaveLength(1);
});

test('leaving while recording stops the engine and scores nothing', async () => {
  const { host, navigator, startRecording, server } = await showReady();
  await startRecording();
  navigator.pop();
  await wait(1000);
  expect(host.argsOf('voice_test_plugin', 'stop')).toHaveLength(1);
  expect(server.calls).not.toContain('ReportChivoxResult');
});

test('a refused microphone on iOS leads to the settings dialog', async () => {
  const { host, text, startRecording, recordings } = await showReady(readAfter, { platform: 'ios' });
  host.answer({ voice_test_plugin: { hasAudioPermission: () => 0 } });
  await startRecording();
  expect(text()).toContain('"设置-隐私-麦克风"');
  expect(recordings()).toEqual([]);
});

test('no settings dialog opens over a page that was opened before the host answered', async () => {
  const { host, text, navigator, startRecording } = await showReady(readAfter, { platform: 'ios' });
  let answer = (_: number) => {};
  host.answer({ voice_test_plugin: { hasAudioPermission: () => new Promise((resolve) => (answer = resolve)) } });
  await startRecording();
  void navigator.push(new PageRoute(() => <Box />));
  answer(0);
  await wait(500);
  expect(text()).not.toContain('"设置-隐私-麦克风"');
});

test('an oral cloze shows its blanks, is scored against its answer and is submitted as a read-after', async () => {
  const englishStem = ['I ', '', '', '.'].map((text) => TextChunk.from({ text: text || 'secret', isBlank: !text }));
  const oralCloze = OralClozeExercise.from({ englishStem, englishRefAnswer: 'I like tea.' });
  const app = await showReady(ExerciseV2.from({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE, oralCloze }));
  expect(app.text()).toContain('I ___ ___.');
  app.engine.engineName = 'vendor';
  await app.speak(90);
  expect(app.recordings()).toEqual(['I like tea.']);
  expect(app.submitted()[0].answer).toMatchObject({
    exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
    audioAnswer: { chivoxResultJson: '90', sorvexResultJson: '' },
  });
});

test('an exercise without a sentence lets the learner go on', async () => {
  const app = await showReady(ExerciseV2.from({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER }));
  await app.tapText('下一题');
  expect([app.finished(), app.submitted()]).toEqual([['A'], []]);
});

test('the coach mark shows first; skipping asks, remembers the lesson and moves on', async () => {
  const { text, tapText } = await showReady(readAfter, { preferences: {} });
  await tapText('点击可以进行录音或重录哦');
  await wait(300);
  await tapText('现在不方便，跳过口语');
  await wait(300);
  await tapText('跳过口语');
  await wait(500);
  expect((await SpUtil.getInstance()).getString(SpKeys.skipOral)).toBe('L1@LESSON_TYPE_MAIN');
  expect(text()).toContain(FOLLOWING_PAGE);
});

const reviewed = ExerciseV2.from({
  exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
  readAfter: readAfter.readAfter,
  aiTip: AiTip.from({ tips: '再练一次' }),
});

test.each([
  ['follows the opening cells', undefined, true],
  ['stays due while the coach mark covers the page', { preferences: {} }, false],
])('the intro of the experience review %s', async (_, hostOptions, isShown) => {
  const { text } = await showReady(reviewed, hostOptions, IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW);
  expect(text()).not.toContain('推荐理由');
  await wait(1000);
  expect(text()!.includes('推荐理由')).toBe(isShown);
});

test('the intro of the experience review does not interrupt a recording', async () => {
  const app = await showReady(reviewed, undefined, IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW);
  await app.startRecording();
  await wait(1000);
  expect(app.text()).toContain('点击波纹，提交录音');
  expect(app.text()).not.toContain('推荐理由');
});
