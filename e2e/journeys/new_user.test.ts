import { test } from 'vitest';
import { Learner } from '../learner';

test('a new user goes from the welcome video through the placement test, login and a plan to the map', async () => {
  const learner = await Learner.start({ owner: 'new user', phone: '13900000100' });
  const { page } = learner;

  // The video ends by itself, and the teacher asks two questions.
  await learner.see('GO');
  await learner.tap('大学生');
  await learner.tap('初级');
  await learner.tap('开始测试');

  // The placement test, as a guest. The coach mark before the first question closes by itself.
  await learner.see('测试结果的准确性哦～');
  await learner.seeNo('测试结果的准确性哦～');
  await learner.tapUntil('不清楚答案', '跳过，查看当前定级结果');
  await learner.tap('跳过，查看当前定级结果');
  await learner.see(learner.onWebPage('你的等级：A1'));
  await learner.tap(learner.onWebPage('继续学习'));

  // The camp asks for a login; the study group follows.
  await learner.see(learner.onWebPage('为你定制：大学生 · 初级'));
  await learner.tap(learner.onWebPage('加入训练营'));
  await learner.tap(page.getByLabel('勾选协议'));
  await learner.tap('一键登录');
  await learner.see('加入微信群');
  await learner.wait(1500);
  for (const step of [0, 1]) {
    await learner.tap(page.getByText('复制', { exact: true }).nth(step));
    await learner.tap('取消');
    await learner.seeNo('取消');
  }
  await learner.tap('开始学习');

  // The plan starts at the level that the test found; a new user without one would be at A0.
  await learner.tap('制定计划');
  await learner.see('我希望将英语水平从A1初级');
  await learner.tap('B1中');
  await learner.tap('确定专属计划');
  await learner.see('我的学习目标');
  await learner.tap('开始学习');
  await learner.tap('21:00');
  await learner.drag('21点', -70);
  await learner.tap('确定');
  await learner.tap('确认设置');
  await learner.seeNo('确认设置');
  await learner.tap('开始学习');

  // The map offers the first lesson of that level, and the mine tab has the choices, also after a restart.
  await learner.see('Nice to Meet You');
  await learner.restart();
  await learner.see('Nice to Meet You');
  await learner.tap('我的');
  await learner.see('一起学习更有动力');
  await learner.tap(page.getByLabel('关闭'));
  await learner.seeNo('一起学习更有动力');
  await learner.see(page.locator('img[srcset*="user_level_1.png"]'));
  await learner.tap('学习计划');
  await learner.see('提升至B1中级');
  await learner.tap(page.getByLabel('返回'));
  await learner.tap('学习提醒');
  await learner.see('22:00');
}, 180_000);
