/*
 * Records answers in an oral exercise against scripted speech results, from a failed scoring
 * through practice of a single word to a pass.
 */
import { expect } from 'vitest';
import { testIn } from './engines';

testIn(['Chromium 110', 'WebKit'], 'records through an engine error, practises a word, and passes', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.order({ lessons: { jumpTo: 'oral_cloze' } });
  await phone.standIn((standIn) => {
    // One result is used per recording, in order: the error, 40 for the first try, 95 for the
    // practised word, then 90, which is reported as 50 more than the 40.
    standIn.speech.push('error', [40], [95], [90]);
    standIn.microphone = 'undecided';
    standIn.openRoute('//lesson_detail');
  });
  await phone.tap(/^继续/);
  await phone.tap('点击可以进行录音或重录哦');
  const speak = async () => {
    await phone.tap('录音');
    await phone.tap('点击波纹，提交录音');
  };

  await speak();
  await phone.see('录音打分失败，请重试');
  await speak();
  await phone.see('40分，再试一次吧');

  await phone.tap(/^去纠正/);
  await phone.see(/个单词待纠音/);
  await speak();
  await phone.see('非常棒');
  await phone.back();
  await phone.seeNo(/个单词待纠音/);

  await speak();
  await phone.see('牛，90分，比上次+50分');
  await phone.see('再挑战一次');

  expect(await phone.crashReports()).toEqual([]);
});
