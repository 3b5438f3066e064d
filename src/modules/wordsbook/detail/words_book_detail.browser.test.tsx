import { expect, it, onTestFinished, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import {
  Pronounce,
  PronounceType,
  RespOfFavorVocabulary,
  RespOfGetVocabularyInfo,
  VocabularyDetailInfo,
  VocabularyExplainData,
  WordsData,
} from '@/protocol/common';
import { PageRoute } from '@/toolkit';
import { holdTime, settle } from '@/toolkit/testing';
import { held, showWordsApp } from '../testing';

holdTime();

const examples = (count: number, text: string) =>
  Array.from({ length: count }, (_, i) =>
    VocabularyExplainData.from({ enWords: WordsData.from({ words: `${text}${i}` }) }),
  );
const info = (fields: Parameters<typeof VocabularyDetailInfo.from>[0] = {}) =>
  RespOfGetVocabularyInfo.from({ errNo: 0, vocabularyInfo: VocabularyDetailInfo.from({ spell: 'tea', ...fields }) });

async function openDetail(response: RespOfGetVocabularyInfo) {
  const app = await showWordsApp({
    GetVocabularyInfo: () => response,
    FavorVocabulary: () => RespOfFavorVocabulary.from({ errNo: 0, vocabularyId: 7n }),
  });
  await app.open('//words_book_detail?word=Tea');
  return app;
}

it('shows the usable pronunciations and three examples, and opens all of a longer list', async () => {
  const pronounces = [
    Pronounce.from({ type: PronounceType.PRONOUNCE_TYPE_US, pronounce: '' }),
    Pronounce.from({ pronounce: 'unknown' }),
    Pronounce.from({ type: PronounceType.PRONOUNCE_TYPE_UK, pronounce: 'ti' }),
  ];
  const app = await openDetail(info({ pronounces, sentences: examples(3, 's'), phrases: examples(4, 'p') }));
  expect(app.text()).toBe('单词释义tea英 /ti/例句1s02s13s2常用搭配1p02p13p2查看更多');
  app.find('查看更多')!.scrollIntoView();
  await app.tapText('查看更多');
  await app.arrive();
  expect(app.text()).toContain('常用搭配1p02p13p24p3');
});

it('shows the error view for a response without the word', async () => {
  const app = await openDetail(RespOfGetVocabularyInfo.from({ errNo: 0 }));
  expect(app.text()).toContain('网络');
});

it('removes a word by the id it got when collected, even if an older reload arrives in between', async () => {
  const app = await openDetail(info());
  const reload = held<RespOfGetVocabularyInfo>();
  app.server.answer({ GetVocabularyInfo: reload.answer });
  for (const state of ['paused', 'resumed']) app.host.emit('platform/lifecycle', state);
  await app.tapLabel('加入单词本');
  await settle(4);
  reload.release(info());
  await settle(4);
  await app.tapLabel('从单词本移除');
  await settle(4);
  const [collect] = app.server.requestsOf('FavorVocabulary');
  expect([collect!.spell, collect!.has('sentence')]).toEqual(['tea', false]);
  expect(app.server.requestsOf('DelFavorVocabulary')[0]!.vocabularyIds).toEqual([7n]);
  expect(app.text()).toContain('已从单词本移除');
});

it.each([
  ['a page that was already open', ['open', 'log out']],
  ['a page that opened afterwards', ['log out', 'open']],
  ["a word's card", ['log out', 'open', 'look up']],
])('asks a learner who has been logged out for the login when they tap the star on %s', async (_, steps) => {
  Account.forget();
  const app = await showWordsApp({
    GetVocabularyInfo: () => info({ sentences: examples(1, 'drink') }),
    FavorVocabulary: () => RespOfFavorVocabulary.from({ errNo: 0, vocabularyId: 7n }),
  });
  await switchUser(app.host, 7);
  for (const step of steps) {
    if (step === 'open') await app.open('//words_book_detail?word=Tea');
    else if (step === 'log out') await switchUser(app.host);
    else await app.lookUp('drink');
    await app.arrive();
  }
  const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockImplementation(() => switchUser(app.host, 7));
  onTestFinished(() => requestLogin.mockRestore());
  for (const collected of [0, 1]) {
    await app.tapLabel('加入单词本');
    await settle(4);
    expect([requestLogin.mock.calls.length, app.server.requestsOf('FavorVocabulary').length]).toEqual([1, collected]);
  }
});

it.each([
  ['opens the word of a card', 0],
  ['opens nothing over a page that opened while the card closed', 1],
])('%s', async (_, count) => {
  const app = await openDetail(info({ sentences: examples(1, 'drink') }));
  await app.lookUp('drink');
  await app.tapText('查看完整释义');
  for (let i = 0; i < count; i++) void app.navigator.push(new PageRoute(() => null, { name: 'notice' }));
  await app.arrive();
  expect(app.navigator.routes.at(-1)!.settings.name).toMatch(count ? 'notice' : 'words_book_detail');
  expect(app.navigator.routes).toHaveLength(3);
});

it('offers a close button from the fourth page on, which returns to the first', async () => {
  const app = await openDetail(info());
  for (const url of ['detail', 'example_more', 'detail']) await app.open(`//words_book_${url}`);
  expect(app.labelled('关闭')).toBeUndefined();
  await app.open('//words_book_detail');
  await app.tapLabel('关闭');
  expect(app.navigator.routes).toHaveLength(2);
});
