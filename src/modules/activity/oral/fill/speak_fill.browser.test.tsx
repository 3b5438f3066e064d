import { expect, test } from 'vitest';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { Activity, ActivityType, OralDialogueActivity, VideoStruct, VideoSubtitle } from '@/protocol/common';
import { PageRouteBuilder } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { FOLLOWING_PAGE, showActivity } from '../../testing';
import { withSpeech } from '../testing';
import { getStarByWidth } from './star_mask';

holdTime();

async function show(conclusionVideo?: VideoStruct, stem = 'Yes, ___.') {
  const oralDialogueActivity = OralDialogueActivity.from({
    dialogueVideo: VideoStruct.from({ vid: 'dialogue' }),
    subtitles: [VideoSubtitle.from({ english: 'Can I help you?', end: 1000 })],
    stem,
    englishAnswer: 'Yes, please.',
    maxAnswerTimes: 2,
    conclusionVideo,
  });
  const activity = Activity.from({ id: 'D', type: ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE, oralDialogueActivity });
  const app = await withSpeech((options) => showActivity(activity, options));
  await wait(600);
  const player = (vid: string) => app.players.findLast(({ source }) => source === vid)!;
  const finishVideo = async () => {
    player('dialogue').complete();
    await wait(1500);
    await wait(500);
  };
  return { ...app, player, finishVideo };
}

test('the dialogue plays, the learner answers, and the conclusion ends the activity once', async () => {
  const { text, player, finishVideo, speak, tapText, submitted, events } = await show(VideoStruct.from({ vid: 'end' }));
  expect(text()).toContain('Can I help you?');
  await finishVideo();
  await speak(40);
  expect(text()).toMatch(/Yes, please\..*听原声.*40分，再试一次吧/);
  await speak(80);
  await wait(300);
  await tapText('下一题');
  await wait(300);
  await wait(300);
  expect(submitted()).toMatchObject([
    { isLastChance: false, answer: { activityType: ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE, answerTime: 1 } },
    { isLastChance: true, answer: { activityId: 'D', answerTime: 2, audioAnswer: { refText: 'Yes, please.' } } },
  ]);
  expect([player('dialogue').isDisposed, player('end').isPlaying, events('close')]).toEqual([true, true, []]);

  player('end').complete();
  player('end').complete();
  await wait(500);
  expect(events('close')).toMatchObject([{ question_score: 80, result: 1 }]);
  expect(text()).toContain(FOLLOWING_PAGE);
});

test('the mask survives a look at the answer, and cannot be changed during it', async () => {
  const { text, finishVideo, tapText } = await show();
  await finishVideo();
  await tapText('隐藏字幕');
  await tapText('隐藏提示');
  expect(text()).not.toMatch(/help|Yes/);
  await tapText('查看全文');
  await tapText('显示提示');
  expect(text()).toContain('Yes, please.');
  await wait(2400);
  expect(text()).not.toContain('___');
  await tapText('显示提示');
  expect(text()).toContain('___');
});

test('the stars of a long line take one line', async () => {
  const stem = 'Yes, I would like to try on this shirt and those trousers, ___.';
  const { element, finishVideo, tapText } = await show(undefined, stem);
  await finishVideo();
  const heightAround = (text: string) =>
    [...element.querySelectorAll('.tk-text')]
      .findLast((one) => one.textContent.includes(text))!
      .closest('.tk-stack')!
      .getBoundingClientRect().height;
  const shown = heightAround('trousers');
  await tapText('隐藏提示');
  await wait(500);
  expect(heightAround('*   *')).toBeLessThan(shown / 1.5);
});

test.each([
  ['the app leaves', 'background'],
  ['a page covers it', 'page'],
  ['it fails and is retried', 'failure'],
])('the question waits for the end of the video when %s', async (_, cause) => {
  const { host, navigator, text, player, tapText, finishVideo } = await show();
  if (cause === 'background') host.emit('platform/lifecycle', 'paused');
  else if (cause === 'page') void navigator.push(new PageRouteBuilder(() => null));
  else player('dialogue').fail();
  await wait(1500);
  if (cause === 'background') host.emit('platform/lifecycle', 'resumed');
  else if (cause === 'page') navigator.pop();
  else await tapText('刷新重试');
  await wait(1500);
  expect([player('dialogue').isPlaying, text().includes('Yes, ')]).toEqual([true, false]);
  await finishVideo();
  expect(text()).toContain('Yes, ');
});

test('the question waits for a video that has to buffer after an interruption', async () => {
  const { host, text, player, finishVideo } = await show();
  host.emit('platform/lifecycle', 'paused');
  await wait(100);
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
  host.emit('platform/lifecycle', 'resumed');
  await wait(100);
  player('dialogue').emit('bufferingStart');
  await wait(1500);
  expect(text()).not.toContain('Yes, ');
  player('dialogue').emit('bufferingEnd');
  player('dialogue').setState('playing');
  await finishVideo();
  expect(text()).toContain('Yes, ');
});

test('a failed video can be retried', async () => {
  const { host, element, text, player, tapText, events } = await show();
  const isLoading = () => !!element.querySelector('[srcset*="loading_"]');
  player('dialogue').fail();
  await wait(0);
  host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
  await tapText('刷新重试');
  await wait(100);
  expect([text().includes('视频加载出错'), isLoading()]).toEqual([false, true]);
  player('dialogue').setState('playing');
  await wait(0);
  expect(isLoading()).toBe(false);
  expect(events('video_track')).toContainEqual(expect.objectContaining({ action: 'video_retry', vid: 'dialogue' }));
});

test('stars stand for a width', () => {
  const stars = (width: number) => getStarByWidth(width).toPlainText().replace(/[^* ]/g, '_');
  expect([0, 8, 9, 20, 47, 59].map(stars)).toEqual(['', '_', '*_', '*   ', '*   *   _', '*   *   *_']);
});
