import { describe, expect, test } from 'vitest';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { showDialog } from '@/infra/widget/dialog/dialog';
import {
  AssembleVocabularyExercise,
  BankedClozeExercise,
  ExerciseOptionV2,
  ExerciseTypeV2,
  ImageStruct,
  MatchVocabularyExercise,
  SingleAudioChoiceExercise,
  SingleImageChoiceExercise,
  TextChunk,
  VideoStruct,
} from '@/protocol/common';
import { findText, holdTime, tap, wait } from '@/toolkit/testing';
import { PICTURE, type ShowExerciseOptions, showExercise, textOptions } from './testing';

holdTime();

const [GREEN, RED, WHITE] = ['rgb(12, 204, 140)', 'rgb(255, 114, 114)', 'rgb(255, 255, 255)'];

async function open(...args: Parameters<typeof showExercise>) {
  const app = await showExercise(...args);
  await wait(1100);
  await wait(400);
  return {
    ...app,
    async tapAll(...texts: string[]) {
      for (const text of texts) await app.tapText(text);
    },
    chosen: () => app.answers().map((answer) => answer.optionAnswer.userOptAnswer),
  };
}

describe('fill-in', () => {
  const chunks = (...texts: string[]) => texts.map((text) => TextChunk.from({ text, isBlank: text === '_' }));
  const openCloze = (answer: number[], fields = {}, options?: ShowExerciseOptions) => {
    const bankedCloze = BankedClozeExercise.from({
      chunkStem: chunks('He', '_', 'green', '_'),
      options: textOptions('tea', 'likes', 'like'),
      answer,
    });
    return open({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE, bankedCloze, ...fields }, options);
  };

  test('fills the first free blank, gives tiles back, and commits only a full stem', async () => {
    const app = await openCloze([1, 0]);
    await app.tapAll('like', '提交', 'tea', 'likes');
    expect(app.text()).toContain('Helikegreentea');
    await tap(findText('like', app.element)!);
    await app.tapAll('提交', 'tea');
    expect(app.text()).toContain('Hegreentealikeslike');
    await app.tapAll('likes', 'tea', '提交', '提交');
    await wait(600);
    expect(app.chosen()).toEqual([[1, 0]]);
    expect(app.text()).toContain('He likes green tea');
    await app.tapText('下一题');
    expect(app.events('close')).toMatchObject([{ question_answer: '10', result: 1 }]);
  });

  test('empties the blanks on retry, offers the tip, and colours the explanation blank by blank', async () => {
    const app = await openCloze([1, 0], { tips: '第三人称' });
    await app.tapAll('like', 'tea', '提交');
    await wait(1100);
    await wait(300);
    await app.tapText('重新答题');
    await wait(300);
    expect(app.text()).toContain('Hegreentealikeslike');
    await app.tapText('查看小提示');
    await wait(300);
    await app.tapText('继续答题');
    await wait(300);
    await app.tapAll('like', 'tea', '提交');
    const spans = [...app.find('He likes green tea')!.querySelectorAll('span')];
    expect([spans[1], spans[3]].map((span) => getComputedStyle(span!).color)).toEqual([RED, GREEN]);
    const optionAnswer = { options: textOptions('tea', 'likes', 'like'), refOptAnswer: [1, 0], userOptAnswer: [2, 0] };
    expect(app.answers()).toMatchObject([{ optionAnswer }, { optionAnswer }]);
  });

  test('judges a blank wrong whose answer lies outside the options', async () => {
    const app = await openCloze([9, 0], {}, { maxAnswerTimes: 1 });
    await app.tapAll('likes', 'tea', '提交');
    expect(app.text()).toContain('正确答案He  green tea');
  });

  test('a double tap on 提交 does not skip the explanation of the last wrong answer', async () => {
    const app = await openCloze([1, 0], {}, { maxAnswerTimes: 1 });
    await app.tapAll('like', 'tea');
    const { left, top } = app.find('提交')!.getBoundingClientRect();
    for (const _ of ['first tap', 'second tap']) {
      await tap({ x: left + 10, y: top + 10 });
      await wait(100);
    }
    expect([app.chosen(), app.finished()]).toEqual([[[2, 0]], []]);
    await wait(300);
    await app.tapText('下一题');
    expect(app.finished()).toEqual(['A1']);
  });

  test('accepts a tile that reads like the right one, and joins fragments without spaces', async () => {
    const assembleVocabulary = AssembleVocabularyExercise.from({
      chunkStem: chunks('ap', '_', 'le'),
      options: textOptions('p', 'p'),
      answer: [0],
    });
    const app = await open({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY, assembleVocabulary });
    await app.tapAll('p', '提交');
    await wait(600);
    expect(app.chosen()).toEqual([[1]]);
    expect(app.colorOf('apple')).toBe(GREEN);
  });
});

describe('matching', () => {
  const openMatch = (answer = [2, 0, 1]) => {
    const matchVocabulary = MatchVocabularyExercise.from({
      stems: ['one', 'two', 'three'],
      options: textOptions('二', '三', '一'),
      answer,
    });
    return open({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY, matchVocabulary });
  };

  test('pairs from either side, locks a half-made pair, and reuses the colour of a pair taken back', async () => {
    const app = await openMatch();
    const fill = (text: string) => getComputedStyle(app.find(text)!.parentElement!).backgroundColor;
    await app.tapAll('two', 'one', 'two', '三', '一', 'one');
    const [first, second] = ['rgb(25, 140, 255)', 'rgb(51, 221, 255)'];
    expect(['two', '三', 'one', '一'].map(fill)).toEqual([first, first, second, second]);
    await app.tapAll('three', '二', '三', '提交', '二', '三', 'three');
    expect(fill('three')).toBe(first);
    await app.tapAll('two', '二', '提交', '提交');
    await wait(600);
    expect(app.chosen()).toEqual([[2, 0, 1]]);
    expect(app.text()).toContain('one - 一\ntwo - 二\nthree - 三');
  });

  test('marks only the wrong pairs, and unpairs everything on retry', async () => {
    const app = await openMatch();
    await app.tapAll('one', '一', 'two', '三', 'three', '二', '提交');
    expect(['one', '一', 'two', '二'].map(app.colorOf)).toEqual([WHITE, WHITE, RED, RED]);
    await wait(800);
    await app.tapAll('重新答题', '提交');
    expect(app.colorOf('two')).toBe('rgb(31, 34, 41)');
    const options = textOptions('二', '三', '一');
    expect(app.answers().map(({ optionAnswer }) => optionAnswer)).toEqual([
      { options, refOptAnswer: [2, 0, 1], userOptAnswer: [2, 1, 0] },
    ]);
  });

  test('shows no tiles if the answer has another length', async () => {
    expect((await openMatch([0, 1])).text()).not.toContain('one');
  });
});

describe('pictures', () => {
  const openPictures = (...names: string[]) => openPicturesWith({}, ...names);
  async function openPicturesWith(showOptions: ShowExerciseOptions, ...names: string[]) {
    const options = names.map((name) =>
      ExerciseOptionV2.from({ image: ImageStruct.from({ url: name && `https://p/${name}` }) }),
    );
    const singleImageChoice = SingleImageChoiceExercise.from({ options, answerIndex: 0 });
    const exerciseType = ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE;
    const app = await open({ exerciseType, singleImageChoice }, showOptions);
    const tapPicture = (index: number) => tap({ x: 100 + 180 * (index % 2), y: 190 + 180 * Math.floor(index / 2) });
    return { ...app, tapPicture };
  }

  test('reloads instead of answering while two pictures are missing', async () => {
    const app = await openPictures('broken-1', 'broken-2', 'cat');
    await wait(6100);
    const errorViews = () => app.text().split('重新加载').length - 1;
    expect(errorViews()).toBe(2);
    await app.tapPicture(0);
    expect([errorViews(), app.played()]).toEqual([1, []]);
    await app.tapPicture(2);
    await wait(400);
    expect(app.chosen()).toEqual([[2]]);
  });

  test('reloads as often as it is tapped, and answers only after the pictures have arrived', async () => {
    const app = await openPictures('broken-4', 'broken-5');
    await wait(6100);
    expect(app.text()).not.toContain('下一题');
    await app.tapPicture(1);
    expect(app.text()).not.toContain('重新加载');
    await wait(6100);
    expect(app.text()).toMatch(/重新加载.*下一题/);
    // The button has just appeared under a finger that was tapping a picture.
    await app.tapText('下一题');
    expect(app.finished()).toEqual([]);
    app.host.answer({ vl_image: { fetchImage: () => ({ data: PICTURE }) } });
    await app.tapPicture(1);
    await expect.poll(() => app.element.querySelectorAll('img[srcset^="blob:"]').length).toBe(2);
    await app.tapPicture(1);
    await wait(400);
    expect([app.text().includes('下一题'), app.chosen()]).toEqual([false, []]);
    await app.tapPicture(1);
    await wait(400);
    expect(app.chosen()).toEqual([[1]]);
  });

  test('reloads the last missing picture, too, as often as it is tapped', async () => {
    const app = await openPictures('broken-6', 'broken-7', 'dog');
    await wait(6100);
    app.host.answer({ vl_image: { fetchImage: () => ({ data: PICTURE }) } });
    await app.tapPicture(0);
    await expect.poll(() => app.element.querySelectorAll('img[srcset^="blob:"]').length).toBe(2);
    await app.tapPicture(0);
    app.host.answer({ vl_image: { fetchImage: () => null } });
    for (let times = 0; times < 3; times++) {
      expect(app.text()).toContain('重新加载');
      await app.tapPicture(1);
      await app.tapPicture(1);
      expect(app.text()).not.toContain('重新加载');
      await wait(6100);
    }
    expect(app.chosen()).toEqual([]);
    await app.tapPicture(2);
    await wait(400);
    expect(app.chosen()).toEqual([[2]]);
  });

  test('offers to reload the only missing picture between two answers', async () => {
    const app = await openPictures('cat', 'broken-10', 'dog');
    await wait(6100);
    expect(app.text()).not.toContain('重新加载');
    await app.tapPicture(2);
    await wait(400);
    expect(app.text()).toContain('重新加载');
    await app.tapPicture(1);
    await wait(800);
    expect([app.text().includes('重新加载'), app.chosen()]).toEqual([false, [[2]]]);
    await app.tapText('重新答题');
    await wait(6100);
    await app.tapPicture(1);
    await wait(1100);
    expect(app.chosen()).toEqual([[2], [1]]);
  });

  test.each([
    ['never load', ['broken-8', 'broken-9']],
    ['have no URL', ['', '']],
  ])('lets the learner go on if the pictures %s', async (_, names) => {
    const app = await openPictures(...names);
    for (let times = 0; times < 3; times++) {
      await wait(6100);
      await app.tapPicture(0);
    }
    await app.tapText('下一题');
    expect([app.finished(), app.answers()]).toEqual([['A1'], []]);
  });

  test('takes no answer from pictures that arrive after the learner has gone on', async () => {
    const isCompleting = { isLast: true, answers: { CompleteLesson: () => new Promise<never>(() => {}) } };
    const app = await openPicturesWith(isCompleting, 'broken-11', 'broken-12');
    await wait(6100);
    let arrive = (_: unknown) => {};
    const picture = new Promise((resolve) => (arrive = resolve));
    app.host.answer({ vl_image: { fetchImage: () => picture } });
    await app.tapPicture(0);
    await wait(6100);
    await wait(300);
    await app.tapText('完成学习');
    arrive({ data: PICTURE });
    await expect.poll(() => app.element.querySelectorAll('img[srcset^="blob:"]').length).toBe(2);
    await wait(300);
    await app.tapPicture(1);
    await wait(400);
    expect([app.text().includes('完成学习'), app.chosen()]).toEqual([true, []]);
  });

  test('answers with the only missing picture, and logs its URL', async () => {
    const app = await openPictures('broken-3', 'dog');
    await expect.poll(() => app.element.querySelector('img[srcset^="blob:"]')).not.toBeNull();
    await app.tapPicture(0);
    await wait(3300);
    await wait(300);
    await app.tapText('下一题');
    expect(app.events('close')).toMatchObject([{ question_answer: 'https://p/broken-3', result: 1 }]);
  });
});

describe('audio', () => {
  /** The options appear at 300 ms, so their turns are at 2600 and 5900 ms. */
  async function openClips(isCovered = false, audioStem?: VideoStruct) {
    const clip = (vid: string, duration: bigint) =>
      ExerciseOptionV2.from({ video: VideoStruct.from({ vid, duration }) });
    const singleAudioChoice = SingleAudioChoiceExercise.from({
      options: [clip('a', 2n), clip('b', 3n)],
      answerIndex: 1,
      audioStem,
    });
    const app = await open({ exerciseType: ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE, singleAudioChoice });
    await app.tapText('提交');
    if (audioStem) return app;
    expect(app.played()).toEqual([]);
    if (isCovered) void showDialog(app.navigator.overlayContext!, () => null);
    await wait(1100);
    expect(app.played()).toEqual(isCovered ? [] : ['a']);
    return app;
  }
  type App = Awaited<ReturnType<typeof openClips>>;
  const QUESTION = VideoStruct.from({ vid: 'question', duration: 1n });

  test('plays the options in turn and commits the last one played', async () => {
    const app = await openClips();
    app.players[0]!.complete();
    await wait(3400);
    await app.tapText('提交');
    await wait(1000);
    expect(app.played()).toEqual(['a', 'b', 'learn_correct.mp3']);
    expect(app.chosen()).toEqual([[1]]);
    await app.tapText('下一题');
    expect(app.events('close')).toMatchObject([{ question_answer: 'B' }]);
  });

  test.each<[string, (app: App) => unknown]>([
    ['a tap', (app) => app.tapText('A')],
    ['a commit between two clips', (app) => app.tapText('提交')],
    ['leaving the lesson', (app) => app.navigator.pop()],
  ])('ends the series after %s', async (_, interrupt) => {
    const app = await openClips();
    app.players[0]!.complete();
    await interrupt(app);
    await wait(500);
    await wait(4000);
    expect(app.played()).not.toContain('b');
  });

  test('skips no option while a dialog covers the page', async () => {
    const app = await openClips(true);
    await wait(4000);
    app.navigator.pop();
    await wait(600);
    expect(app.played()).toEqual(['a']);
    app.players[0]!.complete();
    await wait(3300);
    expect(app.played()).toEqual(['a', 'b']);
  });

  test.each([
    ['a long question', QUESTION, ['question', 'a']],
    ['a longer clip before it', undefined, ['a', 'b']],
  ])('an option waits for the end of %s', async (_, audioStem, played) => {
    const app = await openClips(false, audioStem);
    await wait(6000);
    expect(app.played()).toEqual(played.slice(0, 1));
    app.players[0]!.complete();
    await wait(300);
    expect(app.played()).toEqual(played);
  });

  test('the first option waits for a question that goes on after a dialog with a clip of its own', async () => {
    const app = await openClips(false, QUESTION);
    await wait(3000);
    // Each dialog closes 30 ms later in the interval at which the option tries again.
    for (let i = 0; i < 10; i++) {
      void showDialog(app.context, () => <HornPlay vid="word" autoPlay />);
      await wait(566);
      app.navigator.pop();
      await wait(0);
    }
    expect(app.played()).not.toContain('a');
  });

  test('withdraws the selection when another medium cuts the clip short', async () => {
    const app = await openClips();
    mediaNotifier.announce(MediaStatus.Play);
    await wait(4000);
    await app.tapText('提交');
    expect([app.played(), app.chosen()]).toEqual([['a'], []]);
  });
});
