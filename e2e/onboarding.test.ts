/*
 * Walks through the choice of a user's level and study plan, restarting the app between steps to
 * show that earlier answers are kept.
 */
import { testIn } from './engines';

testIn(
  ['Chromium'],
  'a beginner skips the placement test, and each restart continues where they were',
  async (phone) => {
    await phone.start({ owner: 'new user' });
    await phone.tap('GO');
    await phone.tap('大学生');
    await phone.see('那你的英语水平是？');
    await phone.restart();
    await phone.tap('零基础');
    await phone.see('我的英语水平是零基础');
    await phone.restart();
    await phone.see(/为你定制：大学生 · 零基础/);
    await phone.tap('以后再说');
    await phone.see('我的');
    await phone.restart();
    await phone.see('我的');
  },
);

testIn(['Chromium 110', 'WebKit'], 'the level selector follows a drag, and the plan is stored', async (phone) => {
  await phone.start();
  await phone.see('我的');
  await phone.openRoute('//make_plan');
  await phone.see('提升至A2中级');
  // The labels before and after this sideways swipe show that the target follows the finger, from
  // A2 to C2.
  await phone.swipe('拖动选择目标', 170, 0);
  await phone.see('提升至C2等级');
  await phone.tap('确定专属计划');
  await phone.see('我的学习目标');
});
