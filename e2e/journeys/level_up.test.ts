import { expect } from 'vitest';
import { testIn } from '../engines';
import { speak } from './steps';

testIn(['Chromium'], 'passes a level-up test, gets the certificate and enters the next level', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  // The learner has finished the last lesson of A1.
  await phone.order({ exam: { reach: 'level_test' } });
  await phone.restart();
  await phone.tap('开始测试');
  await phone.see('01.笔试');
  await phone.tap('开始测试');

  // The written part, with one wrong answer.
  await phone.tap('have gone');
  await phone.see('It keeps your neck warm.');
  await phone.tap('选项 A', 'cheaper', 'than', '选好了', '9:30', 'wea', 'th', 'er', '选好了');
  await phone.see('What did he buy?');
  await phone.tap('选项 D', 'borrow', '借入', 'arrive', '到达', 'invite', '邀请', 'forget', '忘记', '选好了');
  await phone.tap('A.', '选好了');

  // The microphone check, and the oral part.
  for (const prompt of [/^点击按钮并说出/, '请读出下面的句子', '请根据提示说出完整的表达', '请听以下音频，复述句子']) {
    await phone.see(prompt);
    await speak(phone);
  }

  for (const text of ['91%', '已成功通过！', '等级证书', '小明', /^已通过A2·初级测试/]) await phone.see(text);
  // The result page opens by itself.
  await phone.see(/^10\s*答对$/);
  await phone.tap('继续学习');
  await phone.see('恭喜你进阶成功');
  await phone.tap('继续前进');
  await phone.see('Booking a Room');
  expect(await phone.crashReports()).toEqual([]);
});
