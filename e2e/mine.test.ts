import { expect } from 'vitest';
import { type Phone, testIn } from './engines';

async function openMineTab(phone: Phone): Promise<void> {
  await phone.start();
  await phone.tap('我的');
  await phone.tap('关闭弹窗');
  await phone.seeNo('关闭弹窗');
}

testIn(['Chromium', 'WebKit'], 'renames the user, then logs out, which leaves nothing of them', async (phone) => {
  await openMineTab(phone);
  await phone.see('3');
  await phone.tap('查看并编辑个人资料');
  await phone.tap('昵称');
  await phone.see('提交');
  await phone.type('同学');
  await phone.tap('提交');
  await phone.see('小明同学');

  await phone.tap('退出登录');
  await phone.tap('确认退出');
  await phone.see('登录开启你的英语学习之旅');
  for (const trace of ['小明同学', '3', '编辑资料']) await phone.seeNo(trace);
});

testIn(['Chromium'], 'the customer service gets the session token, the logs do not', async (phone) => {
  await openMineTab(phone);
  await phone.tap('客服反馈');
  await phone.see('客服');
  const calls = await phone.standIn((standIn) =>
    standIn.calls.map(({ channel, args }) => ({
      isLog: /mirel|tallyo|monitor|error_trace/.test(channel),
      text: JSON.stringify(args ?? null, (_, value) => (typeof value === 'bigint' ? 0 : value)),
    })),
  );
  const withToken = calls.filter(({ text }) => /access_token(=|%3D)[^*&]/.test(text));
  expect(new Set(withToken.map(({ isLog }) => isLog))).toEqual(new Set([false]));
});
