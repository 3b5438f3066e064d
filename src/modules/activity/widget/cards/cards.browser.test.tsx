import type { ReactNode } from 'react';
import { describe, expect, it, vi } from 'vitest';
import { RecognizerWordText } from '@/infra/rich_text/recognizer_word_text';
import { RouterUtil } from '@/infra/router/router_util';
import {
  BubbleContent,
  GrammarBubble,
  Pronounce,
  PronounceType,
  RespOfDelFavorVocabulary,
  RespOfFavorVocabulary,
  RespOfGetVocabularyInfo,
  SentenceBubble,
  VocabularyDetailInfo,
} from '@/protocol/common';
import { Center } from '@/toolkit';
import { Finger, holdTime, tap, wait } from '@/toolkit/testing';
import type { ActivityPage } from '../../activity_pages';
import { type LessonAppOptions, showActivity } from '../../testing';
import { exerciseOf } from '../../testing_lessons';
import { GrammarCell } from './grammar_cell';
import { SentenceCell } from './sentence_cell';

holdTime();

const rich = (insert: string) => JSON.stringify([{ insert }]);

/** A `number` would round it. */
const LESSON_ID = 9_007_199_254_740_993n;

async function open(content: ReactNode, answers: LessonAppOptions['answers'] = {}) {
  const page: ActivityPage = (_, { data }) => {
    data.id.id = String(LESSON_ID);
    return <Center>{content}</Center>;
  };
  const app = await showActivity(exerciseOf('A'), { page, answers });
  return {
    ...app,
    async lookUp(word: string) {
      await tap([...app.element.querySelectorAll('[data-run]')].find((run) => run.textContent === word)!);
      await wait(240);
      await wait(200);
    },
  };
}

describe('knowledge cards', () => {
  it('reports its position only for lookups in the English sentence', async () => {
    const bubble = SentenceBubble.from({ englishSentence: rich('Try it'), exampleSentences: [rich('Sure')] });
    const app = await open(<SentenceCell sentenceBubble={bubble} position="lesson_profile" />);
    for (const word of ['Try', 'Sure']) {
      await app.lookUp(word);
      await tap({ x: 100, y: 100 });
      await wait(500);
    }
    expect(app.events('click').map(({ position }) => position)).toEqual(['lesson_profile', 'bubble']);
  });

  it('puts 12 between the texts and pictures of a grammar point', async () => {
    const content = [
      BubbleContent.from({ text: rich('上'), imageUri: 'a.png' }),
      BubbleContent.from({ text: rich('下') }),
    ];
    const app = await open(<GrammarCell grammarBubble={GrammarBubble.from({ content })} />);
    const gap = app.find('下')!.getBoundingClientRect().top - app.find('上')!.getBoundingClientRect().bottom;
    expect(gap).toBeCloseTo(12 + (innerWidth - 116) * 0.745 + 12, 0);
  });
});

describe('word card', () => {
  const { PRONOUNCE_TYPE_UK: UK, PRONOUNCE_TYPE_US: US } = PronounceType;
  const pronounces = [UK, US, US].map((type, i) => Pronounce.from({ type, pronounce: `p${i}` }));
  const explains = Array.from({ length: 5 }, (_, i) => `释义${i}`);
  const vocabularyInfo = VocabularyDetailInfo.from({ spell: 'hat', pronounces, explains });
  const known = { GetVocabularyInfo: () => RespOfGetVocabularyInfo.from({ vocabularyInfo }) };
  const text = <RecognizerWordText data="Red Hats" originalSentence="Red Hats sell." needWordDetail />;

  it('shows the whole entry, collects the word with its origin and removes it by the new id', async () => {
    const app = await open(text, {
      ...known,
      FavorVocabulary: () => RespOfFavorVocabulary.from({ vocabularyId: 9n }),
      DelFavorVocabulary: () => new RespOfDelFavorVocabulary(),
    });
    await app.lookUp('Hats');
    await wait(200);
    expect(app.find('美 [p2]')).toBeDefined();
    expect(app.find('查看完整释义')!.getBoundingClientRect().bottom).toBeLessThan(innerHeight);
    const star = (label: string) => app.element.querySelector(`[aria-label="${label}"]`)!;
    const collect = star('加入单词本');
    new Finger().down(collect).up();
    await tap(collect);
    await wait(0);
    await tap(star('从单词本移除'));
    await wait(0);
    expect(app.server.requestsOf('FavorVocabulary')[0]).toEqual({
      spell: 'Hats',
      sentence: 'Red Hats sell.',
      lessonTitle: '问候',
      lessonId: LESSON_ID,
    });
    expect(app.server.requestsOf('DelFavorVocabulary')).toEqual([{ vocabularyIds: [9n] }]);
    expect(app.find('已从单词本移除')).toBeDefined();
  });

  it("closes, then opens the detail page for the dictionary's spelling", async () => {
    const navigate = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(null);
    const app = await open(text, known);
    await app.lookUp('Hats');
    await wait(200);
    await app.tapText('查看完整释义');
    await wait(240);
    expect(navigate).toHaveBeenCalledExactlyOnceWith(expect.anything(), '//words_book_detail', {
      params: { word: 'hat' },
    });
    expect(app.navigator.routes).toHaveLength(2);
    navigate.mockRestore();
  });

  it.each([
    ['抱歉，暂时查不到该词释义', () => new RespOfGetVocabularyInfo()],
    ['查词失败，请重试', () => Promise.reject(new Error('down'))],
  ])('shows %s, and closes on a drag down but not up', async (message, GetVocabularyInfo) => {
    const app = await open(text, { GetVocabularyInfo });
    await app.lookUp('Red');
    for (const [dy, routes] of [
      [-60, 3],
      [60, 2],
    ]) {
      new Finger().down(app.find(message)!).swipe(0, dy).up();
      await wait(500);
      expect(app.navigator.routes).toHaveLength(routes!);
    }
  });
});
