import { beforeEach, expect, test } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { VideoStruct } from '@/protocol/common';
import { Column, GlobalKey, SizedBox } from '@/toolkit';
import { holdTime, show, tap, wait } from '@/toolkit/testing';
import { ActivityBottomButton } from '../chat_buttons';
import { MessageCell } from './message_cell';
import { MessageModel } from './message_model';
import { BubblePicture, MessagePicture } from './message_pictures';

holdTime();

let host: FakeHost;
beforeEach(() => {
  const fetchImage = ({ url }: { url: string }) => {
    const [, width, height] = /(\d+)x(\d+)/.exec(url)!;
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"/>`;
    return { data: new TextEncoder().encode(svg) };
  };
  host = fakeHost({ vl_image: { fetchImage }, tallyo: { onEventV3: () => null } });
});

test.each([
  [MessageModel.severalCorrect({ count: 0 }), 'Great! 加油冲击连对'],
  [MessageModel.severalCorrect({ count: 1, score: '85' }), 'Great! 85 分'],
  [MessageModel.severalCorrect({ count: 5, score: '90' }), '90 分，这也难不倒你5'],
  [MessageModel.severalCorrect({ count: 10 }), '你太厉害了10'],
  [MessageModel.severalCorrect({ count: 11 }), '没人能超越你11'],
  [MessageModel.answerScore({ count: 3, text: '不错', isOralQuestion: true }), '不错'],
])('praises by streak and score: %#', async (model, text) => {
  expect((await show(<MessageCell model={model} />)).element.textContent).toBe(text);
});

test('plays a voice message by itself only once, even if its cell is remounted', async () => {
  const players = fakePlayers(host);
  const model = MessageModel.voice(VideoStruct.from({ vid: 'hello' }));
  const shown = await show(<MessageCell key="first" model={model} />);
  await shown.show(<MessageCell key="second" model={model} />);
  await wait(100);
  expect(players.map(({ source }) => source)).toEqual(['hello']);
  expect(shown.element.textContent).toBe('1″');
});

test.each([
  [<MessagePicture key="tall" url="https://p/400x800" />, 123, 164],
  [<MessagePicture key="wide" url="https://p/1600x400" />, 292, 164],
  [<BubblePicture key="tall" url="https://p/300x1200" width={300} />, 300, 400],
  [<BubblePicture key="wide" url="https://p/300x100" width={300} />, 300, 149],
])('keeps the proportions of a picture within bounds: %#', async (picture, width, height) => {
  const key = new GlobalKey();
  const { element } = await show(
    <Column cross="start">
      <SizedBox globalKey={key}>{picture}</SizedBox>
    </Column>,
  );
  await expect.poll(() => element.querySelector('img')).not.toBeNull();
  await wait(200);
  expect([key.box!.width, key.box!.height].map(Math.round)).toEqual([width, height]);
});

test('a picture opens the photo view once it has loaded', async () => {
  const { element } = await showInApp(<MessagePicture url="https://p/200x200" />);
  await expect.poll(() => element.querySelector('img')).not.toBeNull();
  await wait(200);
  await tap(element.querySelector('img')!);
  await wait(400);
  const photo = [...element.querySelectorAll('img')].at(-1)!.getBoundingClientRect();
  expect([photo.width, photo.height].map(Math.round)).toEqual([innerWidth, innerWidth]);
});

test('the bottom button takes one tap until its owner renders it again', async () => {
  let taps = 0;
  const button = () => <ActivityBottomButton buttonText="继续" onTap={() => taps++} />;
  const shown = await show(button());
  const label = shown.element.querySelector('.tk-text')!;
  await wait(300);
  await tap(label);
  await tap(label);
  expect(taps).toBe(1);
  await shown.show(button());
  await tap(label);
  expect(taps).toBe(2);
});
