/*
 * Checks in a real browser which element takes a touch and how a turned one is sized, with empty
 * iframes in place of what a host would draw. An iframe is attached under an id, and the view with
 * that id shows it, whichever of the two comes first.
 */
import { expect, it, onTestFinished } from 'vitest';
import { textures } from '@/platform';
import { Align, IgnorePointer, SizedBox, Texture, type TextureProps } from '@/toolkit';
import { settle, show } from '../testing';

function attachFrame(textureId: number): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  textures.attach(textureId, frame);
  // The registry outlives a test, and both tests use id 1.
  onTestFinished(() => textures.detach(textureId));
  return frame;
}

const sample = ({ ignoring = false, width = 200, ...props }: TextureProps & { ignoring?: boolean; width?: number }) => (
  <Align alignment="topLeft">
    <IgnorePointer ignoring={ignoring}>
      <SizedBox width={width} height={100}>
        <Texture {...props} />
      </SizedBox>
    </IgnorePointer>
  </Align>
);

it('the host’s element takes touches unless they are ignored, and follows the id', async () => {
  const [first, second] = [attachFrame(1), attachFrame(2)];
  const shown = await show(sample({ textureId: 1 }));
  // A point near the far corner of the 200 by 100 box, so the frame must fill it.
  expect(document.elementFromPoint(190, 90)).toBe(first);
  await shown.show(sample({ textureId: 2, ignoring: true }));
  expect([first.isConnected, second.isConnected]).toEqual([false, true]);
  expect(document.elementFromPoint(190, 90)).not.toBe(second);
});

it('a turned element still fills the box, also after a resize', async () => {
  const shown = await show(sample({ textureId: 1, quarterTurns: 1 }));
  const frame = attachFrame(1);
  await shown.show(sample({ textureId: 1, quarterTurns: 1, width: 300 }));
  await settle();
  const { left, top, width, height } = frame.getBoundingClientRect();
  expect([left, top, width, height].map(Math.round)).toEqual([0, 0, 300, 100]);
  // Offset sizes ignore transforms: laid out 100 by 300, the frame covers 300 by 100 once turned.
  expect([frame.offsetWidth, frame.offsetHeight]).toEqual([100, 300]);
});
