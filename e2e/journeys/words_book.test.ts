/*
 * Follows one word, blue, from a lesson's first video into the words book, then through playback
 * and deletion, in two browser engines. The counts carry the story: 14 words once it has been
 * collected, 13 after it is deleted, and still 13 after a restart. Each step builds on the state
 * that the one before has left.
 */
import { expect } from 'vitest';
import { testIn } from '../engines';
import { leaveFirstLesson, openMineTab, startFirstVideo } from './steps';

testIn(
  ['Chromium', 'WebKit'],
  'collects a word in a lesson, then plays and deletes it in the words book',
  async (phone) => {
    // Searches the whole record of host calls rather than the last one, so a word still counts
    // after the player has moved on to the next.
    const played = () =>
      phone.standIn(({ calls }) =>
        calls.filter(({ channel, method }) => channel === 'voice' && method === 'play').map(({ args }) => args.title),
      );
    await phone.start();
    await startFirstVideo(phone);
    await phone.tap('blue');
    await phone.see(/蓝色的/);
    await phone.tap('加入单词本');
    await phone.see('已加入单词本');
    // A tap beside the word's card closes it.
    await phone.tap('对话框');
    await leaveFirstLesson(phone);

    // The word's page knows where it was collected.
    await openMineTab(phone);
    await phone.tap('单词本');
    await phone.see('共14个词汇');
    await phone.tap('blue');
    await phone.see('原句');
    await phone.see('Yes, I like this blue jacket.');
    await phone.tap('返回');

    // The book plays on behind the lock screen, and follows its buttons.
    await phone.tap('播放全部');
    await phone.until('the word has played', async () => (await played()).includes('blue'));
    await phone.standIn((standIn) => {
      standIn.lock();
      standIn.lockScreen('pause');
    });
    await phone.see('继续播放');
    await phone.standIn((standIn) => standIn.lockScreen('next'));
    await phone.until('the next words have played', async () => (await played()).includes('try'));
    await phone.standIn((standIn) => standIn.foreground());
    await phone.tap('关闭播放条');

    // The list has followed the words that played.
    await phone.swipe('dress', 0, 300);
    await phone.swipe('播放 blue', -160, 0);
    await phone.tap('删除');
    await phone.see('共13个词汇');
    await phone.seeNo('blue');
    expect(await phone.crashReports()).toEqual([]);

    await phone.restart();
    await phone.tap('我的', '单词本');
    await phone.see('共13个词汇');
    // The count alone would also fit if another word had been deleted, so the word itself is
    // looked for too.
    expect(await phone.shows('blue')).toBe(false);
  },
);
