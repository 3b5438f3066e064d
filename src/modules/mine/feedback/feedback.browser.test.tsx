import { expect, it, vi } from 'vitest';
import { routerHooks } from '@/infra/router/router_hooks';
import { switchUser } from '@/packages/account/testing';
import { FeedbackOption, RespOfGetFeedbackOptions, RespOfUploadImage } from '@/protocol/common';
import { holdTime } from '@/toolkit/testing';
import { pickedImage, showMineApp, type } from '../testing';
import { FeedBackPage } from './feedback_page';

holdTime();

const TEXT = '视频播放到一半就卡住';

async function openForm() {
  const options = [FeedbackOption.from({ optionId: 9007199254740993n, feedback: '功能异常' })];
  const app = await showMineApp({ GetFeedbackOptions: () => RespOfGetFeedbackOptions.from({ options }) });
  const route = await app.open(<FeedBackPage />);
  let picked = 0;
  app.host.answer({ platform: { pickImage: () => pickedImage(String(++picked)) } });
  return {
    ...app,
    route,
    write: (text: string) => type(app.element.querySelector('textarea')!, text),
    sent: () => app.events('click').map(({ content }) => JSON.parse(String(content))),
    async addPictures(count: number) {
      for (let i = 0; i < count; i++) for (const step of ['添加图片', '从相册选择']) await app.press(step);
    },
  };
}

const uploaded = (url: string) => ({ status_code: 200, body: RespOfUploadImage.from({ url }).encode() });

it('needs a type and ten characters, then sends one event and closes', async () => {
  const app = await openForm();
  await app.write(TEXT);
  await app.press('提交');
  await app.write(`${TEXT.slice(0, 8)}😀`);
  await app.press('功能异常');
  await app.press('提交');
  expect([app.sent(), app.text().includes('9/100')]).toEqual([[], true]);

  await app.write(TEXT);
  await type(app.element.querySelector('input')!, 'a@b.example');
  await app.press('提交');
  const appFeedback = { feedbackOptionId: '9007199254740993', userComment: TEXT, email: 'a@b.example', images: [] };
  expect(app.sent()).toEqual([{ feedbackType: 2, requestId: expect.stringMatching(/^[\da-f-]{36}$/), appFeedback }]);
  expect(app.text()).toBe('提交成功');
});

it('asks a learner who has been logged out for the login, and keeps what they have written', async () => {
  const app = await openForm();
  const requestLogin = vi.spyOn(routerHooks, 'requestLogin').mockResolvedValue(undefined);
  await app.press('功能异常');
  await app.write(TEXT);
  await switchUser(app.host);
  await app.press('提交');
  expect([requestLogin.mock.calls.length, app.sent()]).toEqual([1, []]);
  await switchUser(app.host, 7n);
  await app.press('提交');
  expect(app.sent()).toMatchObject([{ appFeedback: { userComment: TEXT } }]);
});

it('holds at most four pictures', async () => {
  const app = await openForm();
  const canAdd = () => app.element.querySelector('[aria-label="添加图片"]') !== null;
  await app.addPictures(4);
  expect(canAdd()).toBe(false);
  await app.press('删除图片');
  expect([canAdd(), app.element.innerHTML.match(/png\?\d/g)]).toEqual([true, ['png?2', 'png?3', 'png?4']]);
});

it.each([
  ['gets no response', { status_code: 500 }],
  ['is refused', { status_code: 200, body: RespOfUploadImage.from({ errNo: 1 }).encode() }],
])('stays open when an upload %s, and a retry sends each picture once', async (_, failure) => {
  const app = await openForm();
  await app.press('功能异常');
  await app.write(TEXT);
  await app.addPictures(2);
  const replies = [uploaded('a'), failure, uploaded('b'), uploaded('c')];
  app.host.answer({ vl_network: { postMultiPart: () => replies.shift() } });
  await app.press('提交');
  expect([app.sent(), app.route.isCurrent, app.text().endsWith('网络不好，请稍后重试')]).toEqual([[], true, true]);
  await app.press('提交');
  expect(app.sent().map(({ appFeedback }) => appFeedback.images)).toEqual([['b', 'c']]);
  const files = app.host.argsOf('vl_network', 'postMultiPart').map(({ fileParts }) => fileParts[0].data);
  expect(files).toEqual(['1', '2', '1', '2'].map((name) => pickedImage(name).path));
});
