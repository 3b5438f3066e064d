import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { RespOfGetExerciseIdsOfKP } from '@/protocol/common';
import { HttpDB } from './http_db';
import { HttpLog } from './http_log';
import { readStoredFile, writeStoredFile } from './stored_file';

const url = new URL('http://server.test/ryn/app/v1/x?ryn_version=9');
const db = HttpDB.shared;
let host: FakeHost;

beforeEach(async () => {
  host = fakeHost({ project_mode: { isProjectMode: () => true } });
  await writeStoredFile('http_db', new Uint8Array());
});

afterEach(async () => {
  vi.restoreAllMocks();
  await db.close();
});

test('stores both text forms of a response, with hostile text left as data', async () => {
  const errTips = `'); drop table http_db; --中文`;
  await HttpLog.log(url, RespOfGetExerciseIdsOfKP.from({ errTips, exerciseIds: [9007199254740993n] }));
  await HttpLog.log(url, new RespOfGetExerciseIdsOfKP());
  expect(await db.queryAllResponse()).toEqual([
    { _id: 2, time: expect.any(Number), url: url.href, response: '', response_export: '{}' },
    {
      _id: 1,
      time: expect.any(Number),
      url: url.href,
      response: `errTips: ${errTips}\nexerciseIds: 9007199254740993\n`,
      response_export: JSON.stringify({ 2: errTips, 3: ['9007199254740993'] }),
    },
  ]);
});

test('reads the 40 newest rows, keeps the others, and never reuses an id', async () => {
  let now = 1000;
  vi.spyOn(Date, 'now').mockImplementation(() => now--);
  await Promise.all(Array.from({ length: 45 }, (_, index) => db.insert(`u${index}`, '', '{}')));
  const urls = (await db.queryAllResponse()).map((row) => row.url);
  expect(urls).toEqual(Array.from({ length: 40 }, (_, index) => `u${index}`));

  expect(await db.clear()).toBe(45);
  await db.insert('later', '', '{}');
  expect(await db.queryAllResponse()).toMatchObject([{ _id: 46 }]);
});

test('saves an SQLite file that the next run opens, without being closed first', async () => {
  await db.insert('kept', '', '{}');
  const header = async () => new TextDecoder().decode((await readStoredFile('http_db'))?.slice(0, 15));
  await expect.poll(header).toBe('SQLite format 3');
  expect(await new HttpDB().queryAllResponse()).toMatchObject([{ url: 'kept' }]);
  expect(host.argsOf('mirel', 'mirel_info').map(({ message }) => message)).toEqual([
    'Database http_db onCreate',
    'Database http_db onOpen',
    'Database http_db onOpen',
  ]);
});

test('a store that fails loses only that row', async () => {
  vi.spyOn(indexedDB, 'open').mockImplementationOnce(() => {
    throw new Error('no storage');
  });
  await HttpLog.log(url, new RespOfGetExerciseIdsOfKP());
  await HttpLog.log(url, 'not a message');
  await HttpLog.log(url, RespOfGetExerciseIdsOfKP.from({ errNo: 7 }));
  expect(await db.queryAllResponse()).toMatchObject([{ response: 'errNo: 7\n' }]);
});

test('opens no database outside project mode', async () => {
  vi.spyOn(ProjectModePlugin, 'isProjectMode').mockResolvedValue(false);
  const open = vi.spyOn(indexedDB, 'open');
  await HttpLog.log(url, new RespOfGetExerciseIdsOfKP());
  expect(open).not.toHaveBeenCalled();
});
