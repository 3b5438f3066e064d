/*
 * Runs whole activity pages in a browser against a fake host and fake players, moving time forward
 * by explicit waits. Small builders turn bubbles into activities, and `open` shows one and returns
 * the app with shortcuts for what is playing and which clicks were logged. Waits are split into
 * steps that follow the delays of the page under test, because one timer often starts the next and
 * React has to render in between.
 */
import { describe, expect, it } from 'vitest';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { fakeHost } from '@/platform/testing';
import {
  Activity,
  ActivityType,
  AdaptiveModel,
  BubbleGroup,
  BubbleMsg,
  ExerciseAnswer,
  OralTeachSegment,
  PresentNotesActivity,
  PresentVideoActivity,
  type RespOfSubmitUserAnswerV2,
  SceneVideoActivity,
  VideoStruct,
} from '@/protocol/common';
import { GestureDetector, PageRoute, Text, useBuildContext } from '@/toolkit';
import { holdTime, settle, tap, wait } from '@/toolkit/testing';
import { ActivityInherited } from '../activity_inherited';
import { activityPageOf } from '../activity_pages';
import { getSuspendPresentVideo, getVideoPausePositionInMilliSecond } from '../data/video_stores';
import { FOLLOWING_PAGE, showActivity, showLesson } from '../testing';
import { adaptiveResponse, lessonOf, moduleOf } from '../testing_lessons';

holdTime();

const COMPLETED = '我会了，继续';
const video = VideoStruct.from({ vid: 'film' });

/**
 * A bubble given a `vid` shows up in `playing` under that id; the tests expect no player for one
 * without it.
 */
const bubble = (insert: string, vid = '') =>
  BubbleMsg.from({ text: JSON.stringify([{ insert }]), textAudio: VideoStruct.from({ vid }), showTimeMs: 3000 });
const groupsOf = (groups: BubbleMsg[][]) => groups.map((msgs) => BubbleGroup.from({ msgs }));

function notes(...groups: BubbleMsg[][]): Activity {
  const presentNotesActivity = PresentNotesActivity.from({ noteEntries: groupsOf(groups) });
  return Activity.from({ id: 'A', type: ActivityType.ACTIVITY_TYPE_PRESENT_NOTES, presentNotesActivity });
}

function teaching(...groups: BubbleMsg[][]): Activity {
  const teachSegment = OralTeachSegment.from({ video, bubbleGroups: groupsOf(groups) });
  const presentVideoActivity = PresentVideoActivity.from({ teachSegment });
  return Activity.from({ id: 'A', type: ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO, presentVideoActivity });
}

/** Lets React render between timers that each start the next one. */
async function waitEach(...steps: number[]): Promise<void> {
  for (const ms of steps) await wait(ms);
}

/**
 * `preferences` fills the stored flags, so a test can begin as a learner who has been here before.
 */
async function open(activity: Activity, preferences = {}) {
  const host = fakeHost({}, { preferences });
  const players = fakePlayers(host);
  const app = await showActivity(activity, { host });
  await settle(4);
  return {
    ...app,
    players,
    // Returned as a list so that a comparison also fails when two sounds overlap or none is
    // playing.
    playing: () => players.filter(({ isPlaying }) => isPlaying).map(({ source }) => source),
    clicks: () => app.events('click').map(({ content, target_type }) => content ?? target_type),
    async endVideo() {
      // Takes the last match because a disposed player stays in the array.
      players.findLast(({ source }) => source === 'film')!.complete();
      await waitEach(0, 200);
    },
  };
}

/** Submits an answer and goes on, like an exercise whose learner doesn't wait for the server. */
function Question() {
  const player = ActivityInherited.of(useBuildContext())!;
  const answer = () => {
    // Neither promise is awaited, so the page moves on while the response is still open.
    void player.submitAnswer(new ExerciseAnswer(), { isCorrect: true, isFinal: true });
    void player.next();
  };
  return (
    <GestureDetector onTap={answer}>
      <Text>answer</Text>
    </GestureDetector>
  );
}

describe('notes', () => {
  // Enough bubbles to make the list taller than its view, which the scrolling tests depend on.
  const many = Array.from({ length: 30 }, (_, i) => bubble(`第${i}句`));

  it('plays the newest speaker, obeys the controls and moves on', async () => {
    // The empty group in the middle must not hold up the chat.
    const app = await open(notes([bubble('一', 'a'), bubble('二', 'b')], [], [bubble('三')]));
    await waitEach(700, 0, 500);
    expect([app.playing(), app.text().includes('二')]).toEqual([['a'], false]);
    await app.tapText('提前看下一句要点');
    await app.tapText('暂停讲解');
    // Longer than a bubble's 3000 ms show time, so the third bubble would have appeared if the
    // pause had not held.
    await wait(5000);
    expect([app.playing(), app.text().includes('三')]).toEqual([['b'], false]);
    await app.tapText('继续播放');
    await wait(300);
    await app.tapText(COMPLETED);
    // Pausing and resuming are logged with the same content, hence the two equal entries. The
    // completing tap adds no click and shows up in the close event instead.
    expect(app.clicks()).toEqual(['next_interpret', 'pause_interpret', 'pause_interpret']);
    expect([app.events('close').length, app.finished()]).toEqual([1, ['A']]);
  });

  it('writes itself only once it is in view', async () => {
    const app = await open(notes([bubble('one', 'one'), bubble('two', 'two'), bubble('three', 'three')]));
    const page = new PageRoute(() => null);
    void app.navigator.push(page);
    // Covered for 10 seconds in all, time enough for the 3000 ms bubbles to appear if the hidden
    // page were running.
    await waitEach(1000, 3000, 3000, 3000);
    expect(app.text()).not.toContain('one');
    page.close();
    await waitEach(500, 500);
    // Uncovering starts the chat from its first bubble, not from where the clock would have taken
    // it.
    expect([app.text()!.includes('one'), app.text()!.includes('two'), app.playing()]).toEqual([true, false, ['one']]);
  });

  it('plays the remaining speakers in turn after show-all', async () => {
    const app = await open(notes([bubble('一', 'a'), bubble('二'), bubble('三', 'c')]));
    await waitEach(700, 0);
    await app.tapText('展示全部');
    expect([app.playing(), !!app.find(COMPLETED)]).toEqual([['a'], true]);
    // The second bubble has no audio, so the end of `a` leads directly to `c`.
    app.players[0]!.complete();
    await settle(4);
    expect(app.playing()).toEqual(['c']);
  });

  it('plays on when the late response to an answer inserts exercises', async () => {
    let respond = (_: RespOfSubmitUserAnswerV2) => {};
    const host = fakeHost();
    const players = fakePlayers(host);
    // Replaces the page of the question alone; the notes activity keeps its real page.
    const pageOf = (activity: Activity) => (activity.id === 'question' ? () => <Question /> : activityPageOf(activity));
    const data = lessonOf([moduleOf(['question', notes([bubble('一', 'a'), bubble('二')])])]);
    // Keeps the resolver, so the test decides when the server answers: here after the notes have
    // begun to play.
    const SubmitUserAnswerV2 = () => new Promise<RespOfSubmitUserAnswerV2>((resolve) => (respond = resolve));
    const app = await showLesson({ data, pageOf }, { host, answers: { SubmitUserAnswerV2 } });
    await app.tapText('answer');
    await waitEach(700, 100);
    respond(adaptiveResponse(AdaptiveModel.ADAPTIVE_MODEL_END, 'more'));
    await wait(100);
    // One player, still playing: a page built afresh by the inserted exercises would have left a
    // second or a stopped one.
    expect(players.map(({ isPlaying }) => isPlaying)).toEqual([true]);
  });

  it('offers the completed button of a long chat only at its end', async () => {
    const app = await open(notes(many));
    await waitEach(700, 0);
    await app.tapText('展示全部');
    expect(app.find(COMPLETED)).toBeUndefined();
    // Far past the end on purpose; the browser limits `scrollTop` to the largest possible value.
    app.element.querySelector('.tk-scroll')!.scrollTop = 99_999;
    await settle(4);
    expect(app.find(COMPLETED)).toBeDefined();
  });

  it('follows new cells, and pauses when the next cell is scrolled away', async () => {
    // The 30 bubbles are rebuilt from their text alone, without the 3000 ms show time that the
    // last two keep.
    const app = await open(notes([...many.map(({ text }) => BubbleMsg.from({ text })), bubble('停'), bubble('完')]));
    await waitEach(700, 100, 500, 500, 400);
    const list = app.element.querySelector('.tk-scroll')!;
    // The list has scrolled by itself, and that must not be taken for the learner scrolling away.
    expect([list.scrollTop > 0, app.clicks()]).toEqual([true, []]);
    list.scrollTop = 0;
    // 5400 ms in all, more than the 3000 ms after which the last bubble would otherwise be due.
    await waitEach(0, 400, 5000);
    expect([!!app.find('继续播放'), app.find('完'), app.clicks()]).toEqual([true, undefined, ['pause_interpret']]);
  });
});

describe('teaching video', () => {
  const points = [[bubble('Hello there'), bubble('第二句'), bubble('第三句')]];

  it('moves on by itself when it has no key points', async () => {
    const app = await open(teaching());
    await app.endVideo();
    // Longer than the 5000 ms after which a video that never plays is reported further down, so a
    // block check left running would show here.
    await wait(6000);
    expect([app.finished(), app.clicks(), app.events('lesson_video_block_exception')]).toEqual([['A'], [], []]);
  });

  it('leads to its key points with both intros, losing no bubble', async () => {
    const app = await open(teaching(...points));
    await app.endVideo();
    await app.tapText('重新播放');
    await wait(200);
    // The first player is back at 0: this replay uses the existing view.
    expect([app.playing(), app.players[0]!.position]).toEqual([['film'], 0]);
    await app.endVideo();
    // The 3 counts bubbles, not groups, as `points` is one group of three.
    await app.tapText('查看要点(3)');
    // Uncovering the page must not resume a video that has ended.
    expect(app.playing()).toEqual([]);
    // 1600 and 110 are the delay and the cross-fade, 100 is the list's start delay, and 0 lets the
    // flag be read. Then 1000 covers the two opening items of 500 ms each and 3000 the first
    // bubble.
    await waitEach(1600, 110, 100, 0, 1000, 3000, 200);
    expect(app.text()).toContain('今天学习的重点就是这里的超实用句型哦');
    expect([app.players[0]!.isDisposed, await getSuspendPresentVideo('film')]).toEqual([true, true]);
    await app.tapText('点击单词可以查询释义哦');
    await wait(200);
    // Once the hint is tapped away, the second bubble must come in its turn, with the third still
    // to follow.
    expect([!!app.find('第二句'), !!app.find('第三句'), app.clicks()]).toEqual([
      true,
      false,
      ['play_again', 'review_point'],
    ]);
  });

  it('reopens on its key points, and replays the video from the start', async () => {
    // The film is stored both as suspended and as paused at 20000, so a position of 0 after the
    // replay shows that the old place was forgotten first.
    const preferences = { present_video_data: 'film', video_pause_data: 'film@20000', introPresentBubble: true };
    const app = await open(teaching(...points), preferences);
    await waitEach(100, 0, 600);
    // No player exists yet, because the page went from loading to the key points without building
    // the video.
    expect([app.players, app.text().includes('今天学习')]).toEqual([[], false]);
    await app.tapText('重新播放视频');
    await waitEach(0, 300);
    expect([app.playing(), app.players[0]!.position, app.clicks()]).toEqual([['film'], 0, ['repeat_activity']]);
    expect([await getSuspendPresentVideo('film'), await getVideoPausePositionInMilliSecond('film')]).toEqual([
      false,
      0,
    ]);
  });

  it('reports a video without an id that never plays', async () => {
    // The activity carries no video data, so the missing id and the blocked playback are each
    // reported once.
    const app = await showActivity(Activity.from({ id: 'A', type: ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO }));
    await wait(5000);
    const counts = ['data', 'block'].map((kind) => app.events(`lesson_video_${kind}_exception`).length);
    expect(counts).toEqual([1, 1]);
  });
});

describe('scene video', () => {
  const sceneVideoActivity = SceneVideoActivity.from({ video });
  const scene = Activity.from({ id: 'A', type: ActivityType.ACTIVITY_TYPE_SCENE_VIDEO, sceneVideoActivity });

  it('waits behind its intro the first time', async () => {
    const app = await open(scene);
    expect(app.playing()).toEqual([]);
    await tap(app.find('先看一段场景对话来了解今天学习内容吧！')!);
    await settle();
    expect(app.playing()).toEqual(['film']);
  });

  it('opens one dialog for each ending, replays, and moves on when the countdown ends', async () => {
    const app = await open(scene, { introDialogVideo: true });
    // Two completions in a row must open a single dialog: after one tap on replay, no replay
    // button may be left.
    await app.endVideo();
    await app.endVideo();
    await app.tapText('重新播放');
    await wait(200);
    expect([app.playing(), app.players[0]!.position, app.find('重新播放')]).toEqual([['film'], 0, undefined]);
    await app.endVideo();
    await wait(3000);
    // `begin_study` is logged without a tap, before the activity counts as finished; the following
    // page needs the extra waits below.
    expect([app.clicks(), app.finished()]).toEqual([['play_again', 'begin_study'], []]);
    await waitEach(1000, 200);
    expect(app.text()).toContain(FOLLOWING_PAGE);
  });
});
