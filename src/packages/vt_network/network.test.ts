import { expect, test } from 'vitest';
import { PlatformError } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { get, Part, post, postForm, postJSON, postMultiPart } from '.';

const URL_TEXT = 'https://host/path?a=1';
const bytes = (text: string) => new TextEncoder().encode(text);

/** Returns the request that the host received and the response that the app parsed. */
async function exchange(call: () => Promise<unknown>, reply: unknown = { status_code: 200 }) {
  const host = fakeHost({ vl_network: { send: () => reply, postMultiPart: () => reply } });
  const response = await call();
  return { sent: host.calls[0].args, response };
}

test.each<[string, () => Promise<unknown>, object]>([
  ['a bare GET', () => get(URL_TEXT), { method: 'GET' }],
  ['a GET with headers', () => get(new URL(URL_TEXT), { headers: { A: 'b' } }), { method: 'GET', headers: { A: 'b' } }],
  [
    'bytes unchanged',
    () => post(URL_TEXT, { body: new Uint8Array([1, 2]), headers: { 'Content-Type': 'application/x-protobuf' } }),
    { method: 'POST', headers: { 'Content-Type': 'application/x-protobuf' }, body: new Uint8Array([1, 2]) },
  ],
  [
    'a text, with its charset named',
    () => post(URL_TEXT, { body: 'hé' }),
    { method: 'POST', headers: { 'content-type': 'text/plain; charset=utf-8' }, body: bytes('hé') },
  ],
  [
    'a map as JSON when the header says so',
    () => post(URL_TEXT, { body: { a: 1 }, headers: { 'content-type': 'application/json;charset=utf-8' } }),
    { method: 'POST', headers: { 'content-type': 'application/json;charset=utf-8' }, body: bytes('{"a":1}') },
  ],
  [
    'JSON',
    () => postJSON(URL_TEXT, { body: [1, null] }),
    { method: 'POST', headers: { 'Content-Type': 'application/json; charset=utf-8' }, body: bytes('[1,null]') },
  ],
  [
    'a form, as text and as fields',
    () => postForm(URL_TEXT, { body: { name: '王 a&b', n: 1 } }),
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=utf-8' },
      body: bytes('name=%E7%8E%8B+a%26b&n=1'),
      bodyFields: { name: '王 a&b', n: '1' },
    },
  ],
])('sends %s', async (_, call, sent) => {
  expect((await exchange(call)).sent).toEqual({ url: URL_TEXT, ...sent });
});

test('adds the charset to a response’s content type and maps a failed connection to status 600', async () => {
  const typeOf = async (headers: object) => {
    const { response } = await exchange(() => get(URL_TEXT), { status_code: 200, headers });
    return (response as any).headers;
  };
  expect(await typeOf({})).toEqual({ 'content-type': 'application/json;charset=utf-8' });
  expect(await typeOf({ 'content-type': 'text/html' })).toEqual({ 'content-type': 'text/html;charset=utf-8' });
  expect(await typeOf({ 'content-type': 'a/b;charset=gbk' })).toEqual({ 'content-type': 'a/b;charset=gbk' });
  expect(Object.keys(await typeOf({ 'Content-Type': 'a/b' }))).toEqual(['Content-Type', 'content-type']);

  const failed = await exchange(() => get(URL_TEXT), { status_code: 0, error_message: 'no route' });
  expect(failed.response).toMatchObject({ statusCode: 600, reasonPhrase: 'no route', headers: {} });
  expect((failed.response as any).body).toBe('');
  const gbk = { status_code: 200, headers: { 'content-type': 'a/b;charset=gbk' }, body: new Uint8Array([0xc4, 0xe3]) };
  expect(((await exchange(() => get(URL_TEXT), gbk)).response as any).body).toBe('你');
});

test('a multipart upload sorts its parts and leaves the boundary to the host', async () => {
  const parts = [
    Part.file({ key: 'upfile', data: { path: '/tmp/a.png' }, fileName: 'a.png', mimeType: 'image/png' }),
    new Part({ key: 'loose', data: 'neither text, bytes nor file' }),
  ];
  const { sent } = await exchange(() =>
    postMultiPart(URL_TEXT, { parts, headers: { 'Content-Type': 'application/octet-stream', A: 'b' } }),
  );
  expect(sent).toEqual({
    url: URL_TEXT,
    queryMap: null,
    headers: { 'Content-Type': null, A: 'b' },
    stringParts: [],
    binaryParts: [],
    fileParts: [{ key: 'upfile', fileName: 'a.png', data: '/tmp/a.png', mimeType: 'image/png', type: 'file' }],
    timeout: null,
  });
  const headers = { 'Content-Type': 'multipart/form-data; boundary=x' };
  expect((await exchange(() => postMultiPart(URL_TEXT, { parts, headers }))).sent.headers).toEqual(headers);
});

test.each<[string, unknown]>([
  ['no map', 'text'],
  ['nothing', null],
  ['no status', { body: new Uint8Array() }],
  ['a body that is not bytes', { status_code: 200, body: 'text' }],
])('rejects a reply with %s', async (_, reply) => {
  await expect(exchange(() => get(URL_TEXT), reply)).rejects.toThrow(TypeError);
});

test('rejects on a host error, on form fields with another content type, and on an upload without a valid status', async () => {
  fakeHost({
    vl_network: {
      send: () => {
        throw new PlatformError('E7', 'down');
      },
    },
  });
  await expect(get(URL_TEXT)).rejects.toMatchObject({ code: 'E7' });
  await expect(
    post(URL_TEXT, { body: { a: 1 }, headers: { 'Content-Type': 'application/x-protobuf' } }),
  ).rejects.toThrow();
  await expect(exchange(() => postMultiPart(URL_TEXT, { parts: [] }), { status_code: 0 })).rejects.toThrow(RangeError);
});
