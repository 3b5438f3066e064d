import { expect, it, vi } from 'vitest';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfUploadImage } from '@/protocol/common';
import { Box, Center, GlobalKey, RepaintBoundary } from '@/toolkit';
import { show } from '@/toolkit/testing';
import { Util } from './util';

const SAVED = 'blob:https://app/7#short.png';
const card = new GlobalKey();
let host: FakeHost;

/** Mounts a share card and stubs the upload response. */
async function start(answer: Partial<RespOfUploadImage>) {
  const body = RespOfUploadImage.from(answer).encode();
  host = fakeHost({
    platform: { saveTemporaryFile: () => SAVED },
    vl_network: { postMultiPart: () => ({ status_code: 200, body }) },
  });
  fakeServer(host);
  await show(
    <Center>
      <RepaintBoundary globalKey={card}>
        <Box width={40} height={20} color={0xffff0000} />
      </RepaintBoundary>
    </Center>,
  );
}

it('uploads a high-resolution capture of a view and returns its URL', async () => {
  await start({ url: 'https://p.test/ry-data/1' });
  expect(await Util.cutScreen(card)).toBe('https://p.test/ry-data/1~0x0.jpg');
  const [{ name, data }] = host.argsOf('platform', 'saveTemporaryFile');
  expect(name).toMatch(/^short\d{13}\.png$/);
  const picture = await createImageBitmap(new Blob([data]));
  expect([picture.width, picture.height]).toEqual([120, 60]);
  const [{ url, fileParts }] = host.argsOf('vl_network', 'postMultiPart');
  expect(url).toBe('https://server.test/ryn/app/v1/upload_image');
  const mimeType = 'application/octet-stream';
  expect(fileParts).toEqual([{ key: 'upfile', type: 'file', fileName: '7#short.png', data: SAVED, mimeType }]);
});

it('returns an empty URL if the upload fails', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  await start({ errNo: 3, url: 'https://p.test/1' });
  expect(await Util.cutScreen(card)).toBe('');
  expect(await Util.cutScreen(new GlobalKey())).toBe('');
  host.answer({ platform: { getConnection: () => 'none' } });
  expect(await Util.cutScreen(card)).toBe('');
  expect(host.argsOf('vl_network', 'postMultiPart')).toHaveLength(1);
});
