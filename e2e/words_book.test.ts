/*
 * Follows the word book from removing a word to playing the rest under lock-screen control. The
 * count falling from 13 to 12 shows that the list is refreshed on return.
 */
import { expect } from 'vitest';
import { testIn } from './engines';

testIn(
  ['Chromium', 'Chromium 110', 'WebKit'],
  'removes a word, then plays the rest behind the lock screen',
  async (phone) => {
    await phone.start();
    await phone.see('Can I Try It On?');
    await phone.standIn((standIn) => standIn.openRoute('//words_book_list'));
    await phone.see('共13个词汇');
    await phone.tap('jacket');
    await phone.tap('从单词本移除');
    await phone.see('加入单词本');
    await phone.standIn((standIn) => standIn.back());
    await phone.see('共12个词汇');

    await phone.tap('播放全部');
    await phone.see('暂停播放');
    // Pausing from the lock screen must also change the button inside the app.
    await phone.standIn((standIn) => {
      standIn.lock();
      standIn.lockScreen('pause');
    });
    await phone.see('继续播放');
    await phone.standIn((standIn) => standIn.lockScreen('next'));
    // Reads the titles from the recorded play calls of the voice channel.
    const titles = () =>
      phone.standIn(({ calls }) =>
        calls
          .filter(({ channel, method }) => channel === 'voice' && method === 'play')
          .map(({ args }) => (args as { title: string }).title),
      );
    // Order and further titles don't matter here, only that these three words were played.
    await expect.poll(titles, { timeout: 15_000 }).toEqual(expect.arrayContaining(['try', 'dress', 'beautiful']));
  },
);
