/*
 * Runs the error trace against a small app and checks what the app is told and which pages stay
 * open. `runTraceApp` hands its observer to `Trace`, and the navigator mounted before each test
 * registers it. Errors then come from `reportError` or a view that fails to build, and `Trace`
 * collects the reports in `reports`. The trace lives on from test to test, including the time of
 * the last error.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { debugPrint } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  Box,
  Center,
  GlobalKey,
  Navigator,
  type NavigatorState,
  PageRoute,
  Row,
  reportError,
  State,
  view,
} from '@/toolkit';
import { settle, show } from '@/toolkit/testing';
import { type CustomErrorDetails, type CustomNavigatorObserver, runTraceApp, TraceCallback } from '.';

const navigatorKey = new GlobalKey<NavigatorState>();
const reports: CustomErrorDetails[] = [];
let observer: CustomNavigatorObserver;
/**
 * Must be false when `runTraceApp` runs: only then are debug lines diverted to the record and the
 * error view replaced. Setting it later affects just the dialog.
 */
let projectMode = false;

class Trace extends TraceCallback {
  runRealApp = (given: CustomNavigatorObserver) => void (observer = given);
  isTestChannel = () => projectMode;
  getNavigatorKey = () => navigatorKey;
  reportError = async (details: CustomErrorDetails) => void reports.push(details);
}

// The error trace can only be started once per page.
beforeAll(() => {
  // Comes before `runTraceApp`, which wraps the console methods it finds. A mock installed
  // afterwards would replace the recording wrapper.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  runTraceApp(new Trace());
});

beforeEach(async () => {
  reports.length = 0;
  const first = new PageRoute(() => <p>first</p>, { name: 'first' });
  await show(<Navigator globalKey={navigatorKey} initialRoutes={() => [first]} observers={[observer]} />);
});

const pages = () => navigatorKey.currentState!.routes.map((route) => route.settings.name);

async function open(name: string, page: React.ReactNode) {
  void navigatorKey.currentState!.push(new PageRoute(() => page, { name }));
  await settle();
}

class BrokenState extends State {
  build(): never {
    throw new Error('no view');
  }
}
const Broken = view(BrokenState);

it('reports the page, the preceding log lines and the previous error', async () => {
  await open('lesson', <p>lesson</p>);
  debugPrint('kept line');
  reportError(new TypeError('one'), 'trying');
  reportError(new TypeError('two'));
  // Reports arrive asynchronously, because the reporter first awaits the commit id.
  await vi.waitFor(() => expect(reports).toHaveLength(2));

  const [one, two] = reports;
  expect(one.pageRoute).toMatch(/^name:lesson,nearWidget:/);
  expect(one.logsBeforeError).toContain('kept line');
  expect(one.errorText).toMatch(/^trying: TypeError: one\n\s+at /);
  expect(two.previousExceptionInfo).toBe(`TypeError: one Time:${one.timeStamp.toISOString()}`);
});

it('closes a page whose error repeats five times, but never the first page', async () => {
  await open('lesson', <p>lesson</p>);
  // These are separate objects with the same text, so repetition isn't a matter of identity. Ten
  // of them give two continuous reports: one closes `lesson`, the other finds a page that can't be
  // popped.
  for (let i = 0; i < 10; i++) reportError(new Error('again'));
  await vi.waitFor(() => expect(reports.filter((report) => report.isContinuous)).toHaveLength(2));
  await settle();
  expect(pages()).toEqual(['first']);
});

// The page `below` would reveal a second pop, which the protection of the first page would
// otherwise hide. `Trace` keeps the default limit of 0.2.
it.each<[string, (broken: React.ReactNode) => React.ReactNode, string[]]>([
  ['a large part of the screen closes its page once', (it) => <Box height={400}>{it}</Box>, ['first', 'below']],
  ['a row, which offers any width, closes its page', (it) => <Row>{it}</Row>, ['first', 'below']],
  ['a small part leaves its page open', (it) => <Box height={80}>{it}</Box>, ['first', 'below', 'lesson']],
])('a failed view over %s', async (_, around, left) => {
  await open('below', <p>below</p>);
  await open('lesson', <Center>{around(<Broken />)}</Center>);
  await settle(10);
  expect(pages()).toEqual(left);
});

it('shows developers a dialog for an error, at most one in 3 s', async () => {
  const host = fakeHost({ error_trace: { showExceptionAlertDialog: () => null } });
  projectMode = true;
  // A minute ahead of the real clock, so errors from earlier tests can't suppress the first
  // dialog.
  const start = Date.now() + 60_000;
  const now = vi.spyOn(Date, 'now');
  // The second error is exactly 3000 ms after the first, which is not enough. The third is 3001 ms
  // after the second.
  for (const after of [0, 3000, 6001]) {
    now.mockReturnValue(start + after);
    reportError(new Error(`after ${after}`));
    await vi.waitFor(() => expect(reports.at(-1)?.errorText).toContain(`after ${after}`));
    // Lets the reporter read the clock, which it does after the report, before the next round
    // moves it.
    await settle();
  }
  now.mockRestore();
  projectMode = false;
  const shownErrors = host.argsOf('error_trace', 'showExceptionAlertDialog').map(({ object }) => object);
  expect(shownErrors).toEqual(['Error: after 0', 'Error: after 6001']);
});
