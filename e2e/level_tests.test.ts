/*
 * Takes the placement test along two paths: resumed near its end and finished despite a lost
 * network, and started anew but left with a typed reason. In both, the sample server is first told
 * how far an earlier attempt has got, and the route is opened after that.
 */
import { expect } from 'vitest';
import { testIn } from './engines';

testIn(['Chromium'], 'a resumed placement test survives a lost network and ends on its result page', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.order({ exam: { placementAt: 19 } });
  await phone.openRoute('//grading_test');
  await phone.tap('继续测试');
  // Waiting for the choice to start anew keeps the second tap from hitting the button just tapped,
  // which has the same label.
  await phone.see('重新开始');
  await phone.tap('继续测试');
  // The coach mark for the don't-know button comes after the count-down, and closes by itself.
  await phone.see('测试结果的准确性哦～');
  await phone.seeNo('测试结果的准确性哦～');

  await phone.standIn((standIn) => (standIn.network = 'none'));
  await phone.tap('不清楚答案');
  await phone.see(/重试/);
  await phone.standIn((standIn) => (standIn.network = 'wifi'));
  await phone.tap(/重试/, '跳过，查看当前定级结果');

  await phone.see(/你的等级：A1/);
  await phone.see(/47%/);
  await phone.until('the test is closed', async () => !(await phone.hasRoute('exam')));
});

testIn(['Chromium'], 'starts a placement test anew, and says in their own words why they leave it', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.order({ exam: { placementAt: 5 } });
  await phone.openRoute('//grading_test');
  await phone.tap('历史测试结果');
  await phone.see('你的等级：A1');
  await phone.tap('返回', '继续测试', '重新开始');
  await phone.see('测试正式开始，加油');
  await phone.seeNo('测试正式开始，加油');
  await phone.seeNo('测试结果的准确性哦～');
  await phone.tap('返回', '其他', '请填写具体原因');
  await phone.type('要上班了');
  await phone.tap('提交反馈');

  await phone.see('测出真实英语水平');
  // Starting anew must request a single test, under the id 0.
  expect((await phone.requests('GetLevelTestInfoV2')).map(({ testId }) => testId)).toEqual(['0']);
  // The chosen reason and the learner's own words are logged in separate fields.
  expect((await phone.events('click')).at(-1)).toMatchObject({
    feedback_problem: '其他 ',
    feedback_answer: '要上班了',
    position: 'define_reslut',
  });
  await phone.tap('返回');
  await phone.seeNo('测出真实英语水平');
});
