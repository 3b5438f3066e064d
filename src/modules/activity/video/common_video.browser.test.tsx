/*
 * Exercises `CommonVideo` inside the real lesson player, with a fake host, server and video
 * players in place of the platform's. `showVideo` opens the player on a made-up activity whose
 * page is the video, and `showQuestion` goes on from there until a question attached to a subtitle
 * line is open. Position is driven by hand: a test sets it on the fake player and lets time pass,
 * so that the widget picks it up. Results are read from the shown text, the calls that reached the
 * player, the logged events and the submitted answers. The first group covers playback, the second
 * the questions that interrupt it.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SpKeys } from '@/constants/sp_keys';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { SpUtil } from '@/infra/util/sp_util';
import { Util } from '@/infra/util/util';
import { showDialog } from '@/infra/widget/dialog/dialog';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { STALL_TIMEOUT_MS } from '@/packages/vt_video_player/video_player_controller';
import { PlatformError } from '@/platform';
import {
  type Activity,
  ActivityType,
  ExerciseOptionV2,
  ExerciseScene,
  ExerciseTypeV2,
  ReadAfterExercise,
  SelectAnyExercise,
  SingleTextChoiceExercise,
  VideoStruct,
} from '@/protocol/common';
import { GlobalKey, PageRouteBuilder } from '@/toolkit';
import { Finger, holdTime, tap, wait } from '@/toolkit/testing';
import type { ActivityPage } from '../activity_pages';
import type { ActivityModel } from '../data/activity_model';
import { HEADER_HEIGHT } from '../header/header_height';
import { withSpeech } from '../oral/testing';
import { type ShowActivityOptions, showActivity } from '../testing';
import { exerciseOf } from '../testing_lessons';
import { CommonVideo, type CommonVideoProps, type CommonVideoState } from './common_video';
import { lineOf } from './testing_videos';

// Timers stand still from here on. Time passes only when a test lets it, which makes the waits
// below exact.
holdTime();

// Saving the pause point is throttled across videos.
beforeEach(() => void vi.advanceTimersByTime(2000));

/**
 * The notice shown after a jump to a saved pause point, matched literally by the resume tests.
 */
const RESUME_NOTICE = '已为你跳转至上次播放进度';

/** A video of 60 s inside the lesson player. */
async function showVideo(
  props: Partial<CommonVideoProps> = {},
  preferences: Record<string, unknown> = {},
  failsToCreate = false,
) {
  // Gives `replay` a way to the mounted state, whose `initialSeekPlay` the tests call directly.
  const key = new GlobalKey<CommonVideoState>();
  const onVideoCompleted = vi.fn();
  const videoData = VideoStruct.from({ vid: 'v1' });
  // Assigned while the page is being built, so it is set by the time the object below is returned.
  let model!: ActivityModel;
  const page: ActivityPage = (_, lesson) => {
    model = lesson;
    // `props` comes after the defaults, so a test can replace the video or the callback, but not
    // the key or the size.
    return <CommonVideo {...{ videoData, onVideoCompleted, ...props }} globalKey={key} width={375} height={812} />;
  };
  const show = (options: ShowActivityOptions) => {
    const create = () => Promise.reject(new PlatformError('-1', 'No decoder'));
    // The failing answer has to be in place before the lesson opens, because the page creates its
    // player as it appears.
    if (failsToCreate) options.host!.answer({ [VIDEO_PLAYER_CHANNEL]: { create } });
    return showActivity(exerciseOf('video'), { ...options, page });
  };
  const app = await withSpeech(show, {
    preferences: { [SpKeys.videoLookUpWord]: true, ...preferences },
  });
  await wait(100);
  // The video's player is the first one created; sounds add theirs behind it. The test whose
  // player can't be created leaves this one unused and installs its own fake players later.
  const player = app.players[0]!;
  return {
    ...app,
    player,
    model,
    onVideoCompleted,
    replay: () => key.currentState!.initialSeekPlay(),
    // Reads the stored value anew at each call. It has the form `vid@milliseconds`, such as
    // `v1@4000`, and is empty once the video has finished.
    pausePoint: async () => (await SpUtil.getInstance()).getString(SpKeys.videoPauseData),
    operations: () => app.events('video_operation').map(({ content }) => content),
    tapVideo: () => tap({ x: 180, y: 200 }),
    // Visits the positions one by one and waits after each, so that the widget sees them all.
    // `playTo(8500, 9050)` is thus first inside a line that ends at 9000 and then past it, which
    // is what poses the line's question.
    async playTo(...positions: number[]) {
      for (const position of positions) {
        player.position = position;
        await wait(50);
      }
    },
  };
}

/**
 * The kind doubles as the activity's id. `exerciseOf` makes a read-after of "oral" and a single
 * choice of the other two, so only the poll needs its type changed. All three contents are filled
 * in, and the type decides which one is used. "milk", at index 1, is the right choice.
 */
function questionOf(kind: 'choice' | 'poll' | 'oral', maxAnswerTimes = 0): Activity {
  const activity = exerciseOf(kind);
  // `Object.assign` returns the object it has changed, so `exercise` is the activity's own and the
  // assignments below reach it.
  const { exercise } = Object.assign(activity.exerciseActivity, { maxAnswerTimes });
  const options = ['tea', 'milk'].map((text) => ExerciseOptionV2.from({ text, selectedPercent: 35 }));
  exercise.exerciseId = 6n;
  exercise.singleTextChoice = SingleTextChoiceExercise.from({ options, answerIndex: 1 });
  exercise.selectAny = SelectAnyExercise.from({ options });
  exercise.readAfter = ReadAfterExercise.from({ englishStem: 'Good morning' });
  if (kind === 'poll') exercise.exerciseType = ExerciseTypeV2.EXERCISE_TYPE_SELECT_ANY;
  return activity;
}

/**
 * Returns with the question open: the position has gone from inside the line, 8500, to just past
 * its end, 9050, and the panel has had a second to appear.
 */
async function showQuestion(
  question: Activity,
  props?: Partial<CommonVideoProps>,
  preferences?: Record<string, unknown>,
) {
  const subtitles = [lineOf(8000, 9000, 'Listen', { questions: [question] })];
  const video = await showVideo({ subtitles, ...props }, preferences);
  await video.playTo(8500, 9050);
  await wait(1000);
  // One entry for each submitted answer, telling whether it was the last attempt, not whether it
  // was right. A right first answer out of two attempts gives `[false]`.
  const verdicts = () => video.submitted().map(({ isLastChance }) => isLastChance);
  return { ...video, verdicts };
}

describe('playback', () => {
  it('shows the line or key point at the position, as the settings say', async () => {
    const video = await showVideo({
      subtitles: [lineOf(0, 900, 'Hello'), lineOf(1000, 2000, 'x', { keyPoint: 'try on' })],
    });
    await video.playTo(500);
    expect(video.text()).toContain('Hello译文');
    await video.playTo(1500);
    // A line with a key point shows the key point and its meaning instead of its own text.
    expect(video.text()).toContain('try on要点');

    await video.tapVideo();
    await video.tapLabel('播放设置');
    await wait(300);
    await video.tapText('英文字幕');
    // The lookahead demands the English without the meaning behind it, which a plain `toContain`
    // could not tell apart.
    expect(video.text()).toMatch(/try on(?!要点)/);
    await video.tapText('无字幕');
    expect(video.text()).toMatch(/^(?!.*try on).*- 字幕已隐藏 -/);
    await video.tapText('0.75X');
    expect(video.player.calls.at(-1)).toBe('setSpeed 0.75');
    // The tap that brought up the controls also paused the video, hence the leading `suspend`.
    expect(video.operations()).toEqual(['suspend', 'english_subtitles', 'no_subtitles', '0.75x']);
    expect(video.events('show').at(-1)).toMatchObject({ content: 'lesson_control', lesson_id: 'L1', rank: '1' });
  });

  it('seeks when the handle is released, without posing the question it was dragged past', async () => {
    // The position 6000 lies inside this line, and the drag ends far behind its end at 7000. Only
    // playing past the end may pose the question, not seeking.
    const video = await showVideo({ subtitles: [lineOf(5000, 7000, 'Listen', { questions: [questionOf('choice')] })] });
    await video.playTo(6000);
    await video.tapVideo();
    expect(video.text()).toContain('00:0601:00');
    const handle = video.element.querySelector('[aria-label="播放进度"]')!;
    const finger = new Finger().down(handle).move(20);
    await wait(0);
    finger.move(500);
    await wait(0);
    // A buffering report in the middle of a drag must not pull the handle back to the player's
    // position; the text still has to read 01:00 afterwards.
    video.player.emit('bufferingUpdate', { values: [[0, 20_000]] });
    await wait(0);
    expect(video.text()).toContain('01:0001:00');
    const atEnd = handle.getBoundingClientRect().left;
    // The track is `innerWidth - 200` pixels wide. Half of it back from the end at 60 s gives 30
    // s, the one seek expected below; the moves before the release cause none.
    finger.move(-(innerWidth - 200) / 2).up();
    await wait(0);
    expect(video.player.calls.filter((call) => call.startsWith('seekTo'))).toEqual(['seekTo 30000']);
    expect(atEnd - handle.getBoundingClientRect().left).toBeCloseTo((innerWidth - 200) / 2, 0);
    expect(video.operations()).toEqual(['suspend', 'forward']);
    expect(video.find('tea')).toBeUndefined();
  });

  it('pauses for another medium, and saves its position and releases its player with its page', async () => {
    const video = await showVideo();
    await video.playTo(4000);
    mediaNotifier.announce(MediaStatus.Play);
    // Long enough for the pause point to be stored, and for the throttle to let the second save
    // through when the page closes.
    await wait(2000);
    expect([video.player.isPlaying, await video.pausePoint()]).toEqual([false, 'v1@4000']);
    await video.tapVideo();
    await video.playTo(7000);
    video.navigator.pop();
    await wait(1000);
    expect([video.player.isDisposed, await video.pausePoint()]).toEqual([true, 'v1@7000']);
  });

  it('is silent as soon as another page replaces its own', async () => {
    const video = await showVideo();
    void video.navigator.pushReplacement(new PageRouteBuilder(() => 'next'));
    // The replaced page still exists at this moment, so its player is already paused but not yet
    // disposed.
    await wait(50);
    expect([video.player.isPlaying, video.player.isDisposed]).toEqual([false, false]);
  });

  it('silences what still sounds from the page above when it resumes', async () => {
    const video = await showVideo();
    // `pausedWithState={false}` lets the word go on sounding when its page goes, so the video
    // itself has to silence it on resuming.
    void video.navigator.push(new PageRouteBuilder(() => <HornPlay vid="word" autoPlay pausedWithState={false} />));
    await wait(400);
    const sounds = () => video.players.filter(({ isPlaying }) => isPlaying).map(({ source }) => source);
    expect(sounds()).toEqual(['word']);
    video.navigator.pop();
    await wait(50);
    expect(sounds()).toEqual(['v1']);
  });

  // Playback resumes 3 s before the saved point: 10000 gives 7000. From 2500 that would fall
  // before the start, so it begins at 0, as it does when the saved point belongs to another video.
  it.each([
    ['v1@10000', 7000],
    ['v1@2500', 0],
    ['v2@10000', 0],
  ])('resumes from the pause point %s at %i ms', async (saved, start) => {
    const video = await showVideo({ enableContinuePlay: true }, { [SpKeys.videoPauseData]: saved });
    expect([video.player.position, video.player.isPlaying]).toEqual([start, true]);
    // The notice appears only if there really was a jump, and is gone within 1.5 s.
    expect(video.text().includes(RESUME_NOTICE)).toBe(start > 0);
    await wait(1500);
    expect(video.text()).not.toContain(RESUME_NOTICE);
  });

  it('replays a finished video from its start', async () => {
    const video = await showVideo({ enableContinuePlay: true, subtitles: [lineOf(0, 60_000, 'Hello')] });
    await video.playTo(59_950);
    video.player.complete();
    await wait(0);
    expect(video.onVideoCompleted).toHaveBeenCalledOnce();
    // Finishing clears the pause point. Had it been kept, the replay below would resume near the
    // end, because `enableContinuePlay` is on.
    expect([video.find('Hello'), await video.pausePoint()]).toEqual([undefined, '']);
    video.replay();
    await wait(0);
    expect([video.player.position, video.player.isPlaying]).toEqual([0, true]);
    // The line returns only with the next position, as the end of the video had removed it.
    await video.playTo(50);
    expect(video.find('Hello')).toBeDefined();
  });

  it('offers a retry when the player fails, and keeps its place', async () => {
    const video = await showVideo({ subtitles: [lineOf(5000, 9000, 'Listen', { questions: [questionOf('choice')] })] });
    // Makes this one retry bypass the cache, which shows up as `setNoCache` ahead of `play` in the
    // calls.
    vi.spyOn(Util, 'isVideoFailedNoCachePlay').mockResolvedValueOnce(true);
    await video.playTo(6000);
    video.player.fail();
    await wait(0);
    await video.tapText('刷新重试');
    // Still inside the line from 5000 to 9000, so the failure and the retry must not count as the
    // end of the line and pose its question.
    await video.playTo(6050);
    expect(video.player.calls.slice(-3)).toEqual(['setNoCache', 'play', 'setLooping false']);
    expect([video.player.isPlaying, video.find('刷新重试'), video.find('tea')]).toEqual([true, undefined, undefined]);
    expect(video.events('video_track')).toContainEqual(
      expect.objectContaining({ action: 'video_retry', act_id: 'video' }),
    );
    await video.tapVideo();
    expect(video.text()).toContain('00:0601:00');
  });

  it('shows neither the pause icon nor the touch bar while it plays again after a failure', async () => {
    const video = await showVideo();
    await video.playTo(6000);
    // The video is paused when it fails, so the pause icon and touch bar were on screen and have
    // to be cleared by the retry.
    await video.tapVideo();
    video.player.fail();
    await wait(0);
    await video.tapText('刷新重试');
    expect([video.player.isPlaying, video.find('00:06')]).toEqual([true, undefined]);
    expect(video.element.querySelector('[srcset*="video_pause"], [src*="video_pause"]')).toBeNull();
  });

  it('can be paused while it still buffers after a pause', async () => {
    const video = await showVideo();
    await video.playTo(6000);
    await video.tapVideo();
    // The player now accepts `play` without ever reporting that it plays. The next tap must still
    // be taken as a pause, although `isPlaying` is false.
    video.host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
    await video.tapVideo();
    video.player.emit('bufferingStart');
    await wait(0);
    await video.tapVideo();
    expect(video.player.calls.at(-1)).toBe('pause');
    expect(video.text()).toContain('00:0601:00');
  });

  it('goes on from the handle when a second finger resumes it during a drag', async () => {
    const video = await showVideo({ subtitles: [lineOf(30_000, 32_000, 'Hello')] });
    await video.playTo(6000);
    await video.tapVideo();
    const finger = new Finger().down(video.element.querySelector('[aria-label="播放进度"]')!).move(20);
    await wait(0);
    // 6 s is a tenth of the 60 s track, and 0.4 more makes 30 s. The pattern below accepts 29 to
    // 39 s, which leaves room for the 20 pixels of the first move.
    finger.move((innerWidth - 200) * 0.4);
    await wait(0);
    new Finger().down({ x: 180, y: 200 }).up();
    await wait(50);
    finger.up();
    await wait(50);
    const seeks = video.player.calls.filter((call) => call.startsWith('seekTo'));
    // Exactly one seek: resuming already applies the handle's position, and lifting the first
    // finger afterwards must not seek again.
    expect(seeks).toEqual([expect.stringMatching(/^seekTo (29|3\d)\d{3}$/)]);
    await video.playTo(31_000);
    expect([video.player.isPlaying, !!video.find('Hello')]).toEqual([true, true]);
  });

  it('shows the loading animation until it plays, also on a retry, and while it buffers', async () => {
    const video = await showVideo({ autoPlay: false });
    const isLoading = () => !!video.element.querySelector('[srcset*="loading_"]');
    // `play` gets an answer but no change of state follows, so the player seems to be loading
    // until the test itself sets `playing`.
    video.host.answer({ [VIDEO_PLAYER_CHANNEL]: { play: () => null } });
    video.replay();
    await wait(1000);
    const seen = [isLoading()];
    // After this time without playback the loading animation gives way to the retry button.
    await wait(STALL_TIMEOUT_MS);
    seen.push(isLoading());
    await video.tapText('刷新重试');
    await wait(1000);
    seen.push(isLoading());
    video.player.setState('playing');
    await wait(0);
    seen.push(isLoading());
    video.player.emit('bufferingStart');
    await wait(2000);
    seen.push(isLoading());
    video.player.emit('bufferingEnd');
    await wait(0);
    expect([...seen, isLoading()]).toEqual([true, false, true, false, true, false]);
    // The single event measures the 2 s of buffering. The waits before the first playback are not
    // reported as loading.
    expect(video.events('video_loading')).toMatchObject([{ duration: expect.stringMatching(/^20\d\d$/) }]);
  });

  it('still resumes from the pause point when its player could only be created on a retry', async () => {
    const video = await showVideo(
      { enableContinuePlay: true, autoPlay: false },
      { [SpKeys.videoPauseData]: 'v1@9000' },
      true,
    );
    video.replay();
    await wait(0);
    // Replaces the failing `create` with working players, which has to happen before the retry
    // asks for one.
    const players = fakePlayers(video.host);
    await video.tapText('刷新重试');
    await wait(100);
    // 9000 less the 3 s of rewind: the failed first attempt has not used up the pause point.
    expect([players[0]!.position, players[0]!.isPlaying]).toEqual([6000, true]);
  });

  it('points once at the first word of the second line, and waits meanwhile', async () => {
    const subtitles = [lineOf(0, 900, 'Hi there'), lineOf(1000, 3000, 'Good morning')];
    const video = await showVideo({ subtitles }, { [SpKeys.videoLookUpWord]: false });
    video.player.position = 500;
    await wait(50);
    video.player.position = 1100;
    // On a busy phone several updates arrive before the line has been rendered.
    vi.advanceTimersByTime(150);
    await wait(0);
    await wait(200);
    expect(video.player.isPlaying).toBe(false);
    // The hint draws the word a second time above the line. It must lie on the line's first word,
    // so the two left and top edges may differ by less than 15 pixels in total.
    const [chip, line] = [video.find('Good')!, video.find('Good morning')!].map((one) => one.getBoundingClientRect());
    expect(Math.abs(chip!.left - line!.left) + Math.abs(chip!.top - line!.top)).toBeLessThan(15);
    await video.tapText('点击单词可以查询释义哦');
    expect(video.player.isPlaying).toBe(true);
    expect((await SpUtil.getInstance()).getBool(SpKeys.videoLookUpWord, false)).toBe(true);
  });
});

describe('questions', () => {
  it('pause the video until they are answered; a choice allows its number of attempts', async () => {
    const video = await showQuestion(questionOf('choice', 2));
    // Fixes the clock so that the timestamp of the second answer can be stated exactly.
    vi.setSystemTime(1_700_000_000_000);
    // A tap on the video must not resume it while a question is open.
    await video.tapVideo();
    expect(video.player.isPlaying).toBe(false);
    await video.tapText('tea');
    // Comes while the verdict on "tea" is still showing and must be ignored. Otherwise the right
    // answer would be submitted and the second attempt would never take place.
    await video.tapText('milk');
    await wait(1100);
    await video.tapText('tea');
    await wait(1100);
    // The right option's letter has given way to a tick.
    expect(video.text()).toContain('teamilk');
    expect(video.verdicts()).toEqual([false, true]);
    expect(video.submitted()[1]!.answer).toMatchObject({
      exerciseId: 6n,
      activityId: 'choice',
      exerciseType: ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE,
      activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
      answerTime: 2,
      answerTimestampUnixSec: 1_700_000_002n,
      exerciseScene: ExerciseScene.EXERCISE_SCENE_EXPLAIN,
      optionAnswer: { options: [{ text: 'tea' }, { text: 'milk' }], refOptAnswer: [1], userOptAnswer: [0] },
    });
    await wait(1100);
    expect([video.player.isPlaying, video.find('tea')]).toEqual([true, undefined]);
  });

  it('scroll below the header if they are too high for the screen', async () => {
    const question = questionOf('choice', 2);
    // Makes each option many lines high, so the panel outgrows the screen and has to scroll
    // instead of sliding under the header.
    for (const option of question.exerciseActivity.exercise.singleTextChoice.options) option.text += '长'.repeat(500);
    const video = await showQuestion(question);
    const panel = video.element.querySelector('.tk-scroll-y')!;
    expect(panel.getBoundingClientRect().top).toBeGreaterThanOrEqual(HEADER_HEIGHT);
    expect(panel.scrollHeight).toBeGreaterThan(panel.clientHeight);
  });

  it('count an answer even if the page closes right after the tap', async () => {
    const video = await showQuestion(questionOf('choice', 2));
    await video.tapText('milk');
    // Closes the page while the verdict is showing. The answer must be sent all the same, and
    // `dispose` must stay the last call, so nothing may try to resume the video afterwards.
    video.navigator.pop();
    await wait(3000);
    expect(video.verdicts()).toEqual([false]);
    expect(video.player.calls.at(-1)).toBe('dispose');
  });

  it('a poll takes any option and shows its share', async () => {
    const video = await showQuestion(questionOf('poll', 3));
    await video.tapText('tea');
    expect(video.text()).toContain('35%的同学和你一样哦！');
    expect(video.players.at(-1)!.source).toBe('assets/audio/learn_correct.mp3');
    await wait(2100);
    // `{ length: 2 }` matches any two options. A poll has no right answer, so the reference list
    // is empty.
    const optionAnswer = { options: { length: 2 }, refOptAnswer: [], userOptAnswer: [0] };
    // One answer settles a poll: it counts as the last chance although three attempts were
    // allowed.
    expect(video.submitted()).toMatchObject([{ isLastChance: true, answer: { answerTime: 1, optionAnswer } }]);
    expect(video.player.isPlaying).toBe(true);
    // It doesn't lengthen the lesson's run of right answers.
    expect(video.model.continuousCorrectNum).toBe(0);
  });

  it('a read-after is retried up to its limit', async () => {
    const video = await showQuestion(questionOf('oral', 2));
    // The score must be set before recording starts, since the fake engine hands it out as the
    // result of that attempt.
    const speak = async (button: string, score: number) => {
      video.engine.score = score;
      await video.tapLabel(button);
      await wait(300);
      await video.tapText('点击波纹，提交录音');
      await wait(150);
    };
    await speak('点击录音', 40);
    await video.tapText('40分，再试一次！');
    await speak('点击重录', 50);
    await wait(1000);
    expect(video.text()).toContain('50分，下次会更好！');
    expect(video.server.requestsOf('ReportChivoxResult')[0]).toMatchObject({
      studyProgesssId: 7n,
      lessonId: { id: 'L1' },
    });
    expect(video.verdicts()).toEqual([false, true]);
    // `toEqual` also rejects additional fields, so an audio answer must come without the
    // `answerTime` and option lists that a choice sends.
    expect(video.submitted()[0]!.answer).toEqual({
      exerciseId: 6n,
      activityId: 'oral',
      exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
      activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
      answerTimestampUnixSec: expect.any(BigInt),
      exerciseScene: ExerciseScene.EXERCISE_SCENE_EXPLAIN,
      audioAnswer: { sorvexResultJson: '40', refText: 'Good morning', keyWords: [], specialWords: [] },
    });
    await wait(900);
    expect(video.player.isPlaying).toBe(true);
  });

  it('a skipped read-after sends nothing, and the resume notice is not repeated after it', async () => {
    const video = await showQuestion(
      questionOf('oral'),
      { enableContinuePlay: true },
      { [SpKeys.videoPauseData]: 'v1@9000' },
    );
    await video.tapText('跳过口语');
    await wait(350);
    expect([video.player.isPlaying, video.submitted(), video.find(RESUME_NOTICE)]).toEqual([true, [], undefined]);
  });

  it('keep the video still when it is retried behind them', async () => {
    const video = await showQuestion(questionOf('poll'));
    video.player.fail();
    await wait(0);
    await video.tapText('刷新重试');
    await wait(1000);
    // The retry has removed the error, but the open question still keeps the video paused, and
    // that must not look like loading either.
    expect([video.player.isPlaying, video.find('刷新重试')]).toEqual([false, undefined]);
    expect(video.element.querySelector('[srcset*="loading_"]')).toBeNull();
    await video.tapText('tea');
    await wait(2100);
    expect([video.player.isPlaying, video.find('tea')]).toEqual([true, undefined]);
  });

  it('closed in the background, they let the video play only on return', async () => {
    const video = await showQuestion(questionOf('poll'));
    await video.tapText('tea');
    video.host.emit('platform/lifecycle', 'paused');
    // The question closes during this wait, while the app is in the background. Resuming is put
    // off until the `resumed` event.
    await wait(2100);
    expect(video.player.isPlaying).toBe(false);
    video.host.emit('platform/lifecycle', 'resumed');
    await wait(0);
    expect(video.player.isPlaying).toBe(true);
  });

  it('closed behind a dialog, they let the video play only once that has closed', async () => {
    const video = await showQuestion(questionOf('poll'));
    await video.tapText('tea');
    void showDialog(video.navigator.overlayContext!, () => null);
    await wait(2100);
    expect(video.player.isPlaying).toBe(false);
    // Removes the dialog, not the lesson page. The question behind it has closed by itself in the
    // meantime.
    video.navigator.pop();
    await wait(0);
    expect(video.player.isPlaying).toBe(true);
  });

  it("hold back the video's end until they close, and the video can then be replayed", async () => {
    const video = await showQuestion(questionOf('poll'));
    // The video ends while the question is open. Completion has to be kept until the question
    // closes and then reported once, without starting playback again.
    video.player.complete();
    await wait(0);
    expect(video.onVideoCompleted).not.toHaveBeenCalled();
    await video.tapText('tea');
    await wait(2100);
    expect([video.onVideoCompleted.mock.calls.length, video.player.isPlaying]).toEqual([1, false]);
    video.replay();
    await wait(0);
    expect(video.player.isPlaying).toBe(true);
  });

  // The last position seen, 59940, is inside the line for both ends, so no update ever shows the
  // line as passed. The video's end itself has to pose the question, and completion waits for the
  // answer.
  it.each([59_980, 60_000])("on a last line until %i ms come before the video's end", async (end) => {
    const subtitles = [lineOf(0, 1000, 'Hello'), lineOf(55_000, end, 'Listen', { questions: [questionOf('poll')] })];
    const video = await showVideo({ subtitles });
    await video.playTo(59_940);
    video.player.complete();
    await wait(1000);
    expect([video.operations(), video.onVideoCompleted.mock.calls.length]).toEqual([['show_question'], 0]);
    await video.tapText('tea');
    await wait(2100);
    expect([video.submitted().length, video.onVideoCompleted.mock.calls.length]).toEqual([1, 1]);
    expect(video.player.isPlaying).toBe(false);
  });

  it('are not posed when switched off', async () => {
    // The position passes the line's end as in the other tests, but the video simply plays on.
    const video = await showQuestion(questionOf('choice'), { showQuestions: false });
    expect([video.player.isPlaying, video.find('tea')]).toEqual([true, undefined]);
  });
});
