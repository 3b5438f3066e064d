import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import { RespOfGetHomeMilestoneMap, RespOfHome } from '@/protocol/common';
import { LearnMapDataCenter } from '../map/learn_map_data_center';
import { courseMap, courseNodes } from '../testing';
import { LearnLoader, type LoadResult } from './learn_loader';

const nodes = courseNodes([10, 10]);
const homeAt = (at: number) => RespOfHome.from({ errNo: 0, milestoneMap: courseMap(nodes, { at }) });
const milestonesAt = (at: number) =>
  RespOfGetHomeMilestoneMap.from({ errNo: 0, homeMilestoneMap: courseMap(nodes, { at }) });

let server: FakeServer;
let loader: LearnLoader;
let session: number;
let results: LoadResult[];
let fetching: boolean[];
const holdsWalk = vi.fn<() => boolean>();

const position = () => nodes.findIndex(({ nodeId }) => nodeId.equals(loader.milestoneMap?.userPosition));

/** Makes the server hold its next response to `name`. `sent` resolves once the request has arrived. */
function hold<Response>(name: 'HomeV2' | 'GetHomeMilestoneMap', response: Response) {
  let release!: () => void;
  const held = new Promise<Response>((resolve) => {
    release = () => resolve(response);
  });
  const sent = new Promise<void>((arrived) => {
    server.answer({
      [name]: () => {
        arrived();
        return held;
      },
    });
  });
  return { sent, release };
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  server = fakeServer(fakeHost(), { HomeV2: () => homeAt(15), GetHomeMilestoneMap: () => milestonesAt(15) });
  Account.forget();
  LoginService.forget();
  LearnMapDataCenter.forget();
  session = 1;
  vi.spyOn(Account.instance, 'isLogin', 'get').mockReturnValue(true);
  vi.spyOn(Account.instance, 'session', 'get').mockImplementation(() => session);
  results = [];
  fetching = [];
  loader = new LearnLoader({
    onResult: (result) => results.push(result),
    onFetchingHome: (isFetching) => fetching.push(isFetching),
    holdsWalk: holdsWalk.mockReturnValue(false),
  });
});

afterEach(() => vi.useRealTimers());

test('runs one home request at a time, and throttles unforced ones for 3 s', async () => {
  await Promise.all([loader.fetchHome(true), loader.fetchHome(true)]);
  vi.advanceTimersByTime(2999);
  await loader.fetchHome(false);
  expect([results, fetching]).toEqual([['home'], [true, false]]);
  vi.advanceTimersByTime(1);
  await loader.fetchHome(false);
  await loader.fetchHome(true);
  expect(results).toEqual(['home', 'home', 'home']);
});

test('loads after the clock was set back', async () => {
  await loader.fetchHome(false);
  vi.setSystemTime(Date.now() - 3_600_000);
  await loader.fetchHome(false);
  expect(results).toEqual(['home', 'home']);
});

test('retries after the first exception only', async () => {
  holdsWalk.mockImplementation(() => {
    throw new Error('broken');
  });
  await loader.fetchHome(true);
  await expect(loader.fetchHome(true)).rejects.toThrow('broken');
  expect([results, fetching.at(-1)]).toEqual([['retry', 'error'], false]);
});

test('a held walk stays held while milestones arrive, and may start once released', async () => {
  holdsWalk.mockReturnValue(true);
  await loader.fetchHome(true);
  expect(loader.mapProps).toEqual({ isFromHomeReq: true, pauseAni: true, needRefreshAni: true });
  await loader.loadMilestones([20000n]);
  expect(loader.mapProps).toEqual({ isFromHomeReq: false, pauseAni: true, needRefreshAni: false });
  loader.releaseWalk();
  expect(loader.mapProps).toEqual({ isFromHomeReq: false, pauseAni: false, needRefreshAni: true });
});

test('drops milestones that are older than the home data, and asks again', async () => {
  vi.spyOn(LearnMapDataCenter.instance, 'needLoadIds').mockReturnValue([20000n]);
  await loader.fetchHome(true);
  const old = hold('GetHomeMilestoneMap', milestonesAt(15));
  loader.didRender();
  await old.sent;
  server.answer({ HomeV2: () => homeAt(16), GetHomeMilestoneMap: () => milestonesAt(16) });
  await loader.fetchHome(true);
  loader.didRender();
  old.release();
  await vi.waitFor(() => expect(results).toEqual(['home', 'home', 'milestones']));
  expect([server.requestsOf('GetHomeMilestoneMap').length, position()]).toEqual([2, 16]);
});

describe('when the user changes during a request', () => {
  test("shows neither the old user's home data nor an error, and fetches again", async () => {
    const old = hold('HomeV2', homeAt(15));
    const oldFetch = loader.fetchHome(true);
    await old.sent;
    session++;
    const next = hold('HomeV2', homeAt(2));
    old.release();
    await oldFetch;
    expect([results, loader.home]).toEqual([[], undefined]);

    next.release();
    await vi.waitFor(() => expect([results, position()]).toEqual([['home'], 2]));
  });

  test("a late home response leaves the new user's map alone", async () => {
    const old = hold('HomeV2', homeAt(15));
    const oldFetch = loader.fetchHome(true);
    await old.sent;
    session++;
    server.answer({ HomeV2: () => homeAt(2) });
    await loader.fetchHome(true);
    old.release();
    await oldFetch;
    expect([results, position(), fetching]).toEqual([['home'], 2, [true, true, false]]);
  });

  test("a late milestone response leaves the new user's map alone", async () => {
    await loader.fetchHome(true);
    const old = hold('GetHomeMilestoneMap', milestonesAt(15));
    const oldLoad = loader.loadMilestones([20000n]);
    await old.sent;
    session++;
    server.answer({ HomeV2: () => homeAt(2) });
    await loader.fetchHome(true);
    old.release();
    await oldLoad;
    expect([results, position()]).toEqual([['home', 'home'], 2]);
  });
});
