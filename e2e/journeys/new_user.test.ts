import { expect } from 'vitest';
import { testIn } from '../engines';
import { openMineTab } from './steps';

testIn(
  ['Chromium'],
  'a new user goes from the welcome video through the placement test, login and a plan to the map',
  async (phone) => {
    await phone.start({ owner: 'new user', phone: '13900000100' });

    // The video ends by itself, and the teacher asks two questions.
    await phone.see('GO');
    await phone.tap('大学生');
    await phone.tap('初级');
    await phone.tap('开始测试');

    // The placement test, as a guest. The coach mark before the first question closes by itself.
    await phone.see('测试结果的准确性哦～');
    await phone.seeNo('测试结果的准确性哦～');
    await phone.tapUntil('不清楚答案', '跳过，查看当前定级结果');
    await phone.tap('跳过，查看当前定级结果');
    await phone.see(/你的等级：A1/);
    await phone.tap('继续学习');

    // The camp asks for a login; the study group follows.
    await phone.see(/为你定制：大学生 · 初级/);
    await phone.tap('加入训练营');
    await phone.tap('勾选协议');
    await phone.tap('一键登录');
    await phone.see('加入微信群');
    for (const skip of [1, 0]) {
      await phone.tap({ text: '复制', skip });
      await phone.tap('取消');
      await phone.seeNo('取消');
    }
    await phone.tap('开始学习');

    // The plan starts at the level that the test found; a new user without one would be at A0.
    await phone.tap('制定计划');
    await phone.see('我希望将英语水平从A1初级');
    await phone.tap('B1中');
    await phone.tap('确定专属计划');
    await phone.see('我的学习目标');
    await phone.tap('开始学习');
    await phone.tap('21:00');
    await phone.swipe('21点', 0, -70);
    await phone.tap('确定');
    await phone.tap('确认设置');
    await phone.seeNo('确认设置');
    await phone.tap('开始学习');

    // The map offers the first lesson of that level, and the mine tab has the choices, also after a restart.
    await phone.see('Nice to Meet You');
    await phone.restart();
    await phone.see('Nice to Meet You');
    await openMineTab(phone);
    const html = await phone.standIn(() => document.querySelector('iframe')!.contentDocument!.body.innerHTML);
    expect(html).toContain('user_level_1.png');
    await phone.tap('学习计划');
    await phone.see('提升至B1中级');
    await phone.tap('返回');
    await phone.tap('学习提醒');
    await phone.see('22:00');
  },
);
