/*
 * Checks three ways to an account: an SMS code, WeChat with a phone number that another account
 * already has, and a password reset opened by a link. The first two go through `openLogin`, which
 * lets a running session expire and then reaches the login from the mine tab. Where the screen
 * gives no clear sign that something has happened, the tests read the calls that the host has
 * recorded.
 */
import { expect } from 'vitest';
import { type Phone, testIn } from './engines';

async function openLogin(phone: Phone): Promise<void> {
  await phone.see('我的');
  await phone.standIn((standIn) => {
    standIn.expireSession();
  });
  await phone.tap('我的');
  await phone.tap('立即登录');
}

/** Waits for a call to the host whose method or analytics parameters contain this text. */
async function hostReceives(phone: Phone, text: string): Promise<void> {
  // Method and parameters are joined into one string, so one search serves for both. The text is
  // passed as an argument because the callback runs in the page, where this function's variables
  // don't exist.
  const isReceived = () =>
    phone.standIn(
      ({ calls }, part) => calls.some(({ method, args }) => `${method} ${args?.extJsonStr}`.includes(part)),
      text,
    );
  await phone.until(`the host has received ${text}`, isReceived);
}

testIn(['Chromium', 'WebKit'], 'logs in by SMS code after a lost network and a wrong code', async (phone) => {
  await phone.start({ carrier: 'none', projectMode: true });
  await openLogin(phone);
  await phone.tap('勾选协议');
  await phone.tap('请输入手机号');
  await phone.type('13800000002');
  await phone.standIn((standIn) => (standIn.network = 'none'));
  await phone.tap('获取验证码');
  // The network may return only after the failed request was made, or the failure would go
  // untested. The button must then offer the code again instead of counting down.
  await hostReceives(phone, 'sendSMSCode');
  await phone.see('获取验证码');
  await phone.standIn((standIn) => (standIn.network = 'wifi'));
  await phone.tap('获取验证码');
  await phone.see(/秒后重新获取/);
  await phone.type('12345');
  await phone.tap('登录');
  await hostReceives(phone, '"reason":"验证码错误"');
  await phone.tap('请输入验证码');
  // The field still holds 12345, so this one digit completes the code 123456.
  await phone.type('6');
  await phone.tap('登录');
  await phone.see('小红');

  // `JSON.stringify` throws on a bigint, so each one is replaced by 0.
  const logged = await phone.standIn(({ calls }) =>
    calls
      .filter(({ channel }) => /mirel|tallyo|monitor|error_trace/.test(channel))
      .map(({ args }) => JSON.stringify(args, (_, value) => (typeof value === 'bigint' ? 0 : value))),
  );
  // Neither the number nor the code may reach a log. The word boundaries keep 123456 from matching
  // inside a longer number such as 91234567.
  expect(logged.join()).not.toMatch(/13800000002|\b123456\b/);
});

testIn(
  ['Chromium'],
  'a WeChat user in the sheet gives up the new account for the one with their number',
  async (phone) => {
    await phone.start({ thirdPartySignIn: 'account_without_phone' });
    await phone.order({ login: { sheet: true } });
    await openLogin(phone);
    await phone.tap('微信登录');
    await phone.see('跳过');
    await phone.type('13800000001');
    await phone.tap('获取验证码');
    await phone.see(/重新发送/);
    await phone.type('123456');
    // The number already belongs to another account. Selecting the current one for deletion frees
    // the WeChat binding for the account that remains.
    for (const label of ['绑定手机号', '处理冲突', '当前帐号', '注销选中账号', '同意用户协议', '下一步'])
      await phone.tap(label);
    await phone.see(/^你可以使用微信号/);
    // Both take touches until they have faded out.
    await phone.seeNo('重要提示');
    await phone.seeNo('注销申请处理中');
    await phone.tap('完成');
    await phone.see('其他方式登录');
    await phone.tap('勾选协议');
    await phone.tap('一键登录');
    // The remaining account has taken over the WeChat binding, and with it the display name.
    await phone.see('微信小鱼');
  },
);

testIn(['Chromium'], 'a link from another app sends no text message until the learner asks for it', async (phone) => {
  await phone.start();
  await phone.see('我的');
  await phone.openRoute('//reset_password?phoneNumber=%2B8613900000009&fromOutside=');
  await phone.see('设置新密码');
  await phone.wait(1000);
  expect(await phone.calls('sendSMSCode')).toEqual([]);
  await phone.tap('获取验证码');
  await phone.see(/秒后重新获取/);
  // Matching against an array also checks its length, so exactly one message was sent. The `%2B`
  // of the link has become a plus sign.
  expect(await phone.calls('sendSMSCode')).toMatchObject([{ phone: '+8613900000009' }]);
});
