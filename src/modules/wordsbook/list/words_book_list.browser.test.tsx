import { beforeAll, describe, expect, it, vi } from 'vitest';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { VoicePlugin } from '@/infra/plugin/voice_plugin';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { AudioStruct, RespOfDelFavorVocabulary, RespOfGetMyVocabularyList, VocabularyProfile } from '@/protocol/common';
import { Align, Box, fontsReady } from '@/toolkit';
import { Finger, holdTime, settle, tap, wait } from '@/toolkit/testing';
import { held, showWordsApp } from '../testing';
import { WordsBookListIndex } from './views/words_book_list_index';
import { WordsBookList } from './words_book_list';

beforeAll(fontsReady);
holdTime();

/** A word lasts 2 s; one whose spelling begins with "mute" has no audio. */
const word = (spell: string, id: number) =>
  VocabularyProfile.from({
    spell,
    vocabularyId: BigInt(id),
    explain: ' n. 释\n义 ',
    favorTime: BigInt(Date.now() - id),
    audio: spell.startsWith('mute') ? undefined : AudioStruct.from({ vid: spell, duration: 1n }),
  });
const listOf = (data: VocabularyProfile[], total = data.length) =>
  RespOfGetMyVocabularyList.from({ errNo: 0, data, total, hasMore: data.length < total });
const alphabet = [...'abcdefgh'].flatMap((letter) => [1, 2, 3, 4].map((n) => `${letter}${n}`));

async function openBook(spells: string[], answers: Parameters<typeof showWordsApp>[0] = {}) {
  const app = await showWordsApp({ GetMyVocabularyList: () => listOf(spells.map(word)), ...answers });
  await app.push(<WordsBookList />);
  const rect = (text: string) => app.find(text)!.getBoundingClientRect();
  return {
    ...app,
    rect,
    played: () => app.host.argsOf('voice', 'play').map(({ title }) => title),
    async choose(item: string) {
      await app.tapLabel('更多');
      await wait(300);
      await app.tapText(item);
      await wait(300);
    },
    async swipe(spell: string, distance: number) {
      const finger = new Finger().down({ x: innerWidth - 10, y: rect(spell).bottom + 10 });
      finger.move(-20).swipe(-distance).up();
      await wait(250);
    },
    async press(command: string) {
      VoicePlugin.wordsBookState!.onLockedScreenVoiceEvent(command);
      await settle();
    },
    async reload() {
      await app.push(null);
      app.navigator.pop();
      await app.arrive();
    },
  };
}

describe('loading', () => {
  const page = (offset: number) => listOf([word(`w${offset}`, offset)], 3500);

  it('requests the later pages at once and drops those that arrive after a failure', async () => {
    const [failing, late] = [held<undefined>(), held<RespOfGetMyVocabularyList>()];
    const app = await openBook([], {
      GetMyVocabularyList: ({ offset }) => ({ 1000: late.answer(), 2000: failing.answer() })[offset] ?? page(offset),
    });
    expect(app.server.requestsOf('GetMyVocabularyList').map(({ offset }) => offset)).toEqual([0, 1000, 2000, 3000]);
    failing.release(undefined);
    await settle(4);
    late.release(page(1000));
    await settle(4);
    expect(app.text()).toMatch(/共2个词汇.*w0.*w3000/s);
    expect(JSON.stringify(app.host.argsOf('tallyo', 'onEventV3'))).toContain('vocabulary_cnt');
    expect(JSON.stringify(app.host.argsOf('preferences', 'set'))).toContain('wordsBook');
  });

  it('hides no word if a reload loses a page, but follows what the learner has deleted', async () => {
    const app = await openBook([], { GetMyVocabularyList: ({ offset }) => page(offset) });
    const reload = async (first: VocabularyProfile[], lostOffset?: number) => {
      const pageOf = (offset: number) => (offset ? page(offset) : listOf(first, 3500));
      const answer = ({ offset }: { offset: number }) => (offset === lostOffset ? undefined : pageOf(offset));
      app.server.answer({ GetMyVocabularyList: answer });
      await app.reload();
    };
    await reload([word('new', -9000), word('w0', 0)], 1000);
    expect(app.text()).toMatch(/共5个词汇.*new.*w0.*w1000.*w2000.*w3000/s);
    await app.swipe('w2000', innerWidth - 40);
    await wait(600);
    await reload([word('new', -9000)], 1000);
    expect(app.text()).toMatch(/共4个词汇.*new.*w0.*w1000.*w3000/s);
    await reload([word('new', -9000)]);
    expect(app.text()).toMatch(/共4个词汇.*new.*w1000.*w2000.*w3000/s);
  });

  it('is empty if no word begins with a letter', async () => {
    expect((await openBook(['3D'])).text()).toContain('暂无内容');
  });

  it('reloads after a page closes but not after the menu, and keeps its rows if that fails', async () => {
    const app = await openBook(['a']);
    await app.choose('取消');
    expect(app.server.calls).toHaveLength(1);
    app.server.answer({ GetMyVocabularyList: () => undefined });
    await app.reload();
    expect(app.server.calls).toHaveLength(2);
    expect(app.text()).toContain('共1个词汇');
  });

  it('lets the series go on and keeps the selection if a reload brings the same words', async () => {
    const spells = ['a', 'b'];
    const rows = spells.map(word);
    const reload = held<RespOfGetMyVocabularyList>();
    const app = await openBook([], { GetMyVocabularyList: () => listOf(rows) });
    app.server.answer({ GetMyVocabularyList: reload.answer });
    await app.reload();
    await app.tapText('播放全部');
    reload.release(listOf(rows.map((row) => row.copy())));
    await wait(2400);
    expect(app.played()).toEqual(['a', 'b']);

    await app.choose('编辑');
    await app.tapText('b');
    app.server.answer({ GetMyVocabularyList: () => listOf([word('new', -9000), ...rows]) });
    await app.reload();
    await app.tapLabel('删除所选');
    await wait(100);
    expect(app.server.requestsOf('DelFavorVocabulary')[0]!.vocabularyIds).toEqual([1n]);
  });

  it.each([
    ['empty', () => listOf([])],
    ['failing', () => undefined],
  ])("hides the previous user's words when the next user's book is %s", async (_, answer) => {
    Account.forget();
    LoginService.forget();
    const app = await openBook(['a']);
    await switchUser(app.host, 7);
    await app.reload();
    expect(app.text()).toContain('共1个词汇');
    await app.push(null);
    app.server.answer({ GetMyVocabularyList: answer });
    await switchUser(app.host, 8);
    await settle(6);
    expect(app.text()).not.toContain('共1个词汇');
    app.navigator.pop();
    await app.arrive();
    expect(app.text()).not.toContain('共1个词汇');
  });
});

describe('deleting', () => {
  it('keeps one row open, and deletes through its action or by a full swipe', async () => {
    const app = await openBook(['a', 'b']);
    await app.swipe('a', 80);
    await app.swipe('b', 80);
    expect(app.rect('a').left).toBe(16);
    await app.tapText('删除');
    await wait(600);
    expect(app.text()).toContain('共1个词汇');
    await app.swipe('a', innerWidth - 40);
    await wait(600);
    expect(app.server.requestsOf('DelFavorVocabulary').map((one) => one.vocabularyIds)).toEqual([[1n], [0n]]);
    expect(app.text()).toContain('暂无内容');
  });

  it('slides the row back and accepts touches again when the server refuses', async () => {
    const app = await openBook(['a', 'b'], { DelFavorVocabulary: () => undefined });
    const before = [app.rect('a'), app.rect('b')];
    await app.swipe('a', innerWidth - 40);
    await wait(600);
    await wait(600);
    expect([app.rect('a'), app.rect('b')]).toEqual(before);
    await app.tapText('播放全部');
    expect(app.played()).toEqual(['a']);
  });

  it.each(['before', 'after'])('removes the right word when a reload arrives %s the deletion', async (order) => {
    const [reload, deletion] = [held<RespOfGetMyVocabularyList>(), held<RespOfDelFavorVocabulary>()];
    const app = await openBook(['a', 'b'], { DelFavorVocabulary: deletion.answer });
    const [added, a, b] = [word('new', -9000), word('a', 0), word('b', 1)];
    app.server.answer({ GetMyVocabularyList: reload.answer });
    await app.reload();
    app.server.answer({ GetMyVocabularyList: () => listOf([added, b]) });
    await app.swipe('a', innerWidth - 40);
    const steps = [
      () => reload.release(listOf([added, a, b])),
      () => deletion.release(RespOfDelFavorVocabulary.from({ errNo: 0 })),
    ];
    for (const step of order === 'before' ? steps : steps.reverse()) {
      step();
      await wait(400);
      await settle(4);
    }
    expect([!!app.find('a'), !!app.find('b'), !!app.find('new')]).toEqual([false, true, true]);
  });

  it('shows that it waits, and can neither be cancelled nor repeated meanwhile', async () => {
    const deletion = held<RespOfDelFavorVocabulary>();
    const app = await openBook(['a', 'b'], { DelFavorVocabulary: deletion.answer });
    await app.choose('编辑');
    await app.tapText('a');
    await app.tapLabel('删除所选');
    await wait(700);
    expect(app.element.querySelector('[role=progressbar]')).not.toBeNull();
    for (const text of ['取消', 'b']) await app.tapText(text);
    expect(app.find('取消')).toBeDefined();
    deletion.release(RespOfDelFavorVocabulary.from({ errNo: 0 }));
    await wait(100);
    expect(app.text()).toContain('共1个词汇播放全部');
    expect(app.server.requestsOf('DelFavorVocabulary')).toHaveLength(1);
  });

  it('keeps a long explanation on the screen in edit mode', async () => {
    const explain = '一二三四五六七八九十'.repeat(5);
    const app = await openBook([], { GetMyVocabularyList: () => listOf([Object.assign(word('a', 0), { explain })]) });
    const before = app.rect(explain);
    await app.choose('编辑');
    const after = app.rect(explain);
    expect([after.right <= innerWidth - 16, after.height]).toEqual([true, before.height]);
  });

  it('deletes the selection in edit mode and leaves the mode', async () => {
    const app = await openBook(['a', 'b', 'c']);
    await app.choose('编辑');
    expect(app.labelled('删除所选')).toBeUndefined();
    await app.tapText('全部选中');
    await app.tapText('b');
    await app.tapLabel('删除所选');
    await wait(100);
    expect(app.server.requestsOf('DelFavorVocabulary')[0]!.vocabularyIds).toEqual([0n, 2n]);
    expect(app.text()).toContain('共1个词汇播放全部');
  });
});

it('jumps by the alphabet index, with a tick for each reported letter', async () => {
  const app = await openBook(alphabet);
  await app.choose('按字母排序');
  const ticks = () => app.host.argsOf('platform', 'vibrate').length;
  const { left, top } = app.labelled('字母索引')!.getBoundingClientRect();
  const rowTop = app.rect('a1').top;
  await tap({ x: left + 20, y: top + 50 });
  await settle(4);
  expect([app.rect('c1').top, ticks()]).toEqual([rowTop, 2]);
  const finger = new Finger()
    .down({ x: left + 20, y: top + 50 })
    .move(0, 19)
    .move(0, 1)
    .move(0, 20)
    .move(0, 200);
  await settle(4);
  finger.up();
  expect([app.rect('e1').top, ticks()]).toEqual([rowTop, 4]);
});

it('moves the index with the list, also after the clock was set back', async () => {
  const app = await openBook(alphabet);
  await app.choose('按字母排序');
  const letters = [...app.labelled('字母索引')!.querySelectorAll('.tk-text')];
  const current = () => letters.find((letter) => getComputedStyle(letter).color === 'rgb(255, 255, 255)')?.textContent;
  await tap(letters[2]!);
  await settle(4);
  expect(current()).toBe('C');
  await wait(600);
  vi.setSystemTime(Date.now() - 3_600_000);
  app.find('c2')!.closest('.tk-scroll')!.scrollTop -= 100;
  await settle(4);
  expect(current()).toBe('B');
});

it('squeezes the index into a list that is too short for its letters', async () => {
  const [app, onLetter] = [await showWordsApp({}), vi.fn()];
  await app.push(
    <Align alignment="topCenter">
      <Box height={26 * 15} alignment="centerRight">
        <WordsBookListIndex indexList={[...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']} onLetter={onLetter} />
      </Box>
    </Align>,
  );
  expect(app.find('Z')!.getBoundingClientRect().bottom).toBeLessThanOrEqual(26 * 15);
  await tap(app.find('T')!);
  expect(onLetter).toHaveBeenLastCalledWith(19);
});

describe('playback', () => {
  async function playAll(spells: string[]) {
    const app = await openBook(spells);
    await app.tapText('播放全部');
    return app;
  }

  it('skips words without audio and starts over after the last', async () => {
    const app = await playAll(['a', 'mute', 'c']);
    expect(app.host.argsOf('voice', 'play')).toEqual([{ title: 'a', desc: 'n. 释义', duration: 1 }]);
    await wait(2300 + 2000 + 500);
    expect(app.played()).toEqual(['a', 'c']);
    expect(app.host.argsOf('voice', 'pause')).toHaveLength(2);
    await wait(300);
    expect(app.played()).toEqual(['a', 'c', 'a']);
  });

  it('stops if no word has audio', async () => {
    const app = await playAll(['mute', 'mute2']);
    expect([app.played(), app.labelled('关闭播放条')]).toEqual([[], undefined]);
  });

  it('starts no word after a pause between two words, or after the page has closed', async () => {
    const app = await playAll(['a', 'b', 'c']);
    await wait(2000);
    await app.tapText('暂停播放');
    await wait(3000);
    await app.tapText('继续播放');
    app.navigator.removeRoute(app.navigator.routes.at(-1)!);
    await wait(3000);
    expect(app.played()).toEqual(['a']);
    expect(app.host.argsOf('voice', 'clear')).toHaveLength(1);
  });

  it('does not skip a word when the bar resumes just before the current one ends', async () => {
    const app = await playAll(['a', 'b', 'c']);
    await wait(1500);
    await app.tapLabel('暂停');
    await wait(200);
    await app.tapLabel('播放');
    await wait(1000);
    expect(app.played()).toEqual(['a', 'b']);
  });

  it('replays the whole word after a pause on the lock screen', async () => {
    const app = await playAll(['a', 'b']);
    await wait(1000);
    await app.press('pause');
    await app.press('play');
    await wait(1800);
    expect(app.played()).toEqual(['a', 'a']);
    await wait(500);
    await app.press('next');
    await app.press('previous');
    expect(app.played()).toEqual(['a', 'a', 'b', 'a']);
  });

  it('follows the lock screen again after another words book has lain above it', async () => {
    const app = await openBook(['a', 'b']);
    await app.push(<WordsBookList />);
    app.navigator.pop();
    await wait(600);
    await app.tapText('播放全部');
    await wait(1000);
    await app.press('next');
    expect(app.played()).toEqual(['a', 'b']);
  });

  it.each([
    ['plays on', undefined, ['a', 'b', 'c']],
    ['stays paused', 'pause', ['a', 'b']],
  ])('%s on return from the background, and repeats no word', async (_, command, played) => {
    const app = await playAll(['a', 'b', 'c']);
    app.host.emit('platform/lifecycle', 'paused');
    await wait(2300);
    if (command) await app.press(command);
    app.host.emit('platform/lifecycle', 'resumed');
    await wait(2300);
    const starts = app.players.flatMap(({ source, calls }) =>
      calls.filter((call) => call === 'play').map(() => source),
    );
    expect(starts).toEqual(played);
  });

  it('plays a row that is not rendered through a temporary player, which the page releases', async () => {
    const app = await playAll(alphabet);
    for (let i = 0; i < 20; i++) await app.press('next');
    const player = app.players.at(-1)!;
    expect([app.labelled('播放 f1'), player.source, player.isPlaying]).toEqual([undefined, 'f1', true]);
    app.navigator.pop();
    await wait(600);
    expect(player.isDisposed).toBe(true);
  });

  it('pauses for another medium, except just after the app has resumed', async () => {
    const app = await playAll(['a', 'b', 'c']);
    for (const state of ['paused', 'resumed']) app.host.emit('platform/lifecycle', state);
    await settle();
    mediaNotifier.announce(MediaStatus.Play);
    await wait(2400);
    expect(app.played()).toEqual(['a', 'b']);
    await app.tapLabel('播放 a');
    await wait(5000);
    expect(app.played()).toEqual(['a', 'b', 'a']);
    expect(app.text()).toContain('继续播放');
  });
});
