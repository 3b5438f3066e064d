import { expect, test } from 'vitest';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { PhonemeTip, VideoStruct, WordTip } from '@/protocol/common';
import type { ModalRoute } from '@/toolkit';
import { Finger, holdTime, wait } from '@/toolkit/testing';
import { showLessonApp } from '../../testing';
import { withSpeech } from '../testing';
import { PhoneticSymbol } from './phonetic_symbol';
import { WordCorrect } from './word_correct';

holdTime();

async function open(route: ModalRoute<void>) {
  const app = await withSpeech(showLessonApp);
  void app.navigator.push(route);
  await wait(400);
  const close = async () => {
    await app.tapLabel('返回');
    await wait(400);
    return app.events('close');
  };
  return { ...app, close, topOf: (text: string) => app.find(text)!.getBoundingClientRect().top };
}

const openWords = (...words: string[]) => open(WordCorrect.pageRoute(words.map((word) => WordTip.from({ word }))));

test('a wrong word stays, a passed word moves on unless the learner did, and passes are counted', async () => {
  const { text, speak, tapText, recordings, close } = await openWords('tea', 'milk', 'cake');
  await speak(30);
  expect(text()).toContain('还差一点');
  await wait(2000);
  await speak(90);
  expect(text()).toContain('非常棒');
  await wait(2000);
  await wait(300);
  await speak(90);
  await tapText('tea');
  await wait(2500);
  await speak(30);
  expect(recordings()).toEqual(['tea', 'tea', 'milk', 'tea']);
  expect(await close()).toMatchObject([{ content: 'voice_correct', pass_cnt: '2', play_cnt: '0' }]);
});

test('the other words ignore taps from the start of a recording until it has been scored', async () => {
  const { startRecording, tapText, scoring, speak, recordings } = await openWords('tea', 'milk');
  scoring.errNo = 1;
  await startRecording();
  await tapText('milk');
  await wait(300);
  await tapText('点击波纹，提交录音');
  await wait(4000);
  await tapText('milk');
  await wait(300);
  await speak(90);
  expect(recordings()).toEqual(['tea', 'milk']);
});

test('the list follows a row that opens below the screen, to the very end', async () => {
  const { tapLabel, element } = await openWords(...'abcdefghi');
  for (let step = 0; step < 8; step++) {
    await tapLabel('下一个单词');
    await wait(300);
  }
  const button = element.querySelector('[aria-label="录音"]')!.getBoundingClientRect();
  expect(element.getBoundingClientRect().bottom - button.bottom).toBeCloseTo(34, -0.5);
});

const openPhonemes = () =>
  open(
    PhoneticSymbol.pageRoute(
      [...'θæv'].map((phoneme) => PhonemeTip.from({ phoneme, video: VideoStruct.from({ vid: phoneme }) })),
    ),
  );

test('starting a video brings it to the top and pauses the other; each video counts once', async () => {
  const { tapLabel, players, topOf, close } = await openPhonemes();
  const restingTop = topOf('/θ/');
  for (const phoneme of 'θθθæ') {
    await tapLabel(`/${phoneme}/ 发音讲解`);
    await wait(300);
  }
  expect(players.map(({ isPlaying }) => isPlaying)).toEqual([false, true, false]);
  expect(topOf('/æ/')).toBeCloseTo(restingTop, 0);
  expect(await close()).toMatchObject([{ content: 'phone_correct', play_cnt: '2' }]);
});

test('a video that is still loading is paused when another one starts or it is scrolled away', async () => {
  const { host, tapLabel, players, find } = await openPhonemes();
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
  const pauses = () => players.map(({ calls }) => calls.filter((call) => call === 'pause').length);
  await tapLabel('/θ/ 发音讲解');
  await tapLabel('/æ/ 发音讲解');
  expect(pauses()).toEqual([1, 0, 0]);
  new Finger('mouse').down(find('/æ/')!).move(0, -20).move(0, -600);
  await wait(300);
  expect(pauses()).toEqual([1, 1, 0]);
});

test('a video shows that it loads and that it has failed, and a tap tries again', async () => {
  const { host, element, text, tapLabel, tapText, players } = await openPhonemes();
  const state = () => [!!element.querySelector('[srcset*="loading_"]'), text().includes('视频加载出错')];
  players[1]!.fail();
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
  const seen = [state()];
  await tapLabel('/θ/ 发音讲解');
  seen.push(state());
  players[0]!.fail();
  await wait(0);
  seen.push(state());
  await tapText('刷新重试');
  seen.push(state());
  players[0]!.setState('playing');
  await wait(0);
  seen.push(state());
  expect(seen).toEqual([
    [false, false],
    [true, false],
    [false, true],
    [true, false],
    [false, false],
  ]);
});

test.each([
  [80, '/θ/', true],
  [160, '/æ/', false],
])('after a drag of %i the list rests on %s', async (distance, phoneme, keepsPlaying) => {
  const { tapLabel, players, topOf, find } = await openPhonemes();
  const restingTop = topOf('/θ/');
  await tapLabel('/θ/ 发音讲解');
  await wait(300);
  const finger = new Finger('mouse')
    .down(find('/θ/')!)
    .move(0, -20)
    .move(0, 20 - distance);
  await wait(300);
  finger.up();
  await wait(1000);
  expect(topOf(phoneme)).toBeCloseTo(restingTop, 0);
  expect(players[0].isPlaying).toBe(keepsPlaying);
});
