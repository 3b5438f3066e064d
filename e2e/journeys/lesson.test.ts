import { expect } from 'vitest';
import { type Phone, testIn } from '../engines';
import { LOOK_UP_HINT, leaveFirstLesson, seeWalkTo, speak, startFirstVideo } from './steps';

testIn(
  ['Chromium', 'Chromium 110'],
  'plays a whole lesson, leaves it once and resumes after a restart, to the report and the walk',
  async (phone) => {
    await phone.start();
    await playToFirstExercises(phone);

    await phone.see('把单词和它的意思配成对。');
    await leaveFirstLesson(phone);
    expect(await phone.crashReports()).toEqual([]);
    await phone.restart();
    await phone.tap('继续词汇练习');

    // Matching, where the learner left; spelling; a choice; a cloze; a choice of clips.
    await phone.tap('jacket', '夹克', 'dress', '连衣裙', 'fitting room', '试衣间', '提交', '下一题');
    await phone.tap('ja', 'ck', 'et', '提交', '下一题');
    await phone.tap('try it on', '下一题');
    // The exercise before shows the word "on" too, so wait for the cloze's own tiles.
    await phone.see('试试吧。你穿着真好看！');
    await phone.see('looks');
    await phone.tap('on', 'looks', { text: 'on', skip: 1 }, '提交', '下一题');
    await phone.see('干得不错，继续进入句型练习吧~');
    await phone.see('店员会怎样回答？');
    await phone.tap('B', '提交', '下一题');

    // Reading aloud, an oral cloze, and repeating.
    await phone.tap('点击可以进行录音或重录哦');
    for (const prompt of ['我可以试穿这两件夹克吗？', '试衣间在哪里？', '仔细听，然后复述你听到的句子。']) {
      await phone.see(prompt);
      await speak(phone);
      await phone.see(/90 分/);
      await phone.tap('下一题');
    }

    await phone.see(/^学英语需要大声说出来/);
    await phone.tap('开始学习');
    await speak(phone);
    await phone.tap('完成学习');
    await phone.see('Sure. The fitting room is over there.');

    // The report also counts the answers from before the restart.
    await phone.see(/已完成课程$/);
    await phone.see(/^14\s*答题数$/);
    await phone.tap('完成');
    await phone.see('A Smaller Size');
    await seeWalkTo(phone, '2-3');
    expect(await phone.crashReports()).toEqual([]);
  },
);

testIn(['WebKit'], 'plays a lesson up to its first exercises', async (phone) => {
  await phone.start();
  await playToFirstExercises(phone);
  await phone.see('把单词和它的意思配成对。');
  expect(await phone.crashReports()).toEqual([]);
});

async function playToFirstExercises(phone: Phone): Promise<void> {
  // The scene video with its question.
  await startFirstVideo(phone);
  await phone.tap('A blue jacket');
  await phone.see('看完情景视频，开始学习吧！');

  // The teaching video with a poll and a sentence to read, then its key points and the notes.
  await phone.tap('Online');
  await phone.see('48%的同学和你一样哦！');
  await phone.tap('点击录音', '点击波纹，提交录音');
  await phone.see('90分，发音很棒！');
  await phone.tap(LOOK_UP_HINT, '展示全部');
  // How far it is to the end depends on the font. Once there, the second swipe does nothing.
  await phone.swipe('try on 试穿', 0, -450);
  await phone.swipe('例句：', 0, -300);
  await phone.tap('我会了，继续');
  await phone.see('再来认识几个逛服装店常用的词。');
  await phone.tap('我会了，继续');

  // A choice of pictures, and a choice of texts that takes a tip and a second attempt.
  await phone.see('Which one is a jacket?');
  await phone.tap('B', '下一题', 'A shirt');
  await phone.see('这个词以字母 d 开头。');
  await phone.tap('重新答题', 'A dress');
  await phone.see('这次对了，再试一次果然有用');
  await phone.tap('下一题');
}
