/*
 * Runs the top notice and the teacher's bubble through the same cases on a test learn page, with
 * time under the tests' control. The builders top and bubble make a notice from an ID and a
 * lifetime in seconds, and the shared cases take the builder and its delay as parameters. Results
 * are read from three places: the page's text, the acknowledgements sent to its server, and the
 * logged events. The last test covers taps, where the two kinds differ.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { Button, IMNotice, TopNotice } from '@/protocol/common';
import { PageRouteBuilder, Text } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { type LearnPage, showLearnPage } from '../testing_app';
import { TeacherBubble } from './teacher_bubble';
import { TopNotification } from './top_notification';

holdTime();

const DAY_SECONDS = 24 * 60 * 60;

/**
 * Replaced before each test, so acks and logged see only the current test's requests and events.
 */
let page: LearnPage;
/**
 * The expiry is relative to the current time, in whole seconds; a negative number gives a notice
 * that has already expired.
 */
const fields = (id: bigint, seconds: number) => ({
  id,
  text: `notice ${id}`,
  expiredTimeUtc: Math.floor(Date.now() / 1000) + seconds,
});
/**
 * Each builder sets just one of the two keys, so joining them lets the same expectation serve both
 * kinds.
 */
const acks = () => page.server.requestsOf('PopUpAck').map(({ imKey, topNoticeKey }) => imKey + topNoticeKey);
/**
 * The log holds IDs as strings, so expectations use '1' and not 1n.
 */
const logged = (event: string) => page.events(event).map(({ increase_id }) => increase_id);

function top(id: bigint, seconds = 60, isFromHomeReq = true) {
  const button = Button.from({ text: 'open', schema: '//there' });
  const notice = TopNotice.from({ ...fields(id, seconds), button, topNoticeKey: `key${id}` });
  return <TopNotification notice={notice} isFromHomeReq={isFromHomeReq} />;
}

function bubble(id: bigint, seconds = 60, isFromHomeReq = true) {
  const notice = IMNotice.from({ ...fields(id, seconds), schema: '//there', imKey: `key${id}` });
  return <TeacherBubble imNotice={notice} isFromHomeReq={isFromHomeReq} />;
}

beforeEach(async () => {
  page = await showLearnPage();
});

// The number is the kind's delay in milliseconds. The cases look shortly before and after it, so
// it must change together with the component's own delay.
describe.each([
  ['the top notice', top, 1600],
  ["the teacher's bubble", bubble, 1000],
])('%s', (_, notice, delay) => {
  test('appears after its delay, and is acknowledged once although it was checked twice', async () => {
    // The same notice arrives twice, first not from the home request and then from it. The single
    // entries expected below show that the second render doesn't acknowledge or log it again.
    await page.render(notice(1n, 60, false));
    await page.render(notice(1n));
    await wait(delay - 100);
    expect(page.text()).toBe('');
    await wait(200);
    expect(page.text()).toContain('notice 1');
    expect([acks(), logged('show')]).toEqual([['key1'], ['1']]);
  });

  test('does not appear if it is withdrawn during the delay, or has expired', async () => {
    // The notice with ID 0 follows at once, within the delay of the first, and stands for its
    // withdrawal.
    for (const views of [notice(1n), notice(0n)]) await page.render(views);
    await wait(delay + 100);
    await page.render(notice(2n, -1));
    await wait(delay + 100);
    expect([page.text(), acks()]).toEqual(['', []]);
  });

  test.each([
    ['waits while another page covers it, and is not acknowledged unseen', 60, true],
    ['is dropped if it expires while another page covers it', 1, false],
  ])('%s', async (_name, seconds, isShown) => {
    await page.render(notice(1n, seconds));
    void page.navigator.push(new PageRouteBuilder(() => <Text>page</Text>));
    // Two delays are at least 2000 ms, so the notice with a lifetime of 1 second expires under the
    // cover while the one with 60 seconds lives on.
    await wait(2 * delay);
    expect([page.text(), acks()]).toEqual(['page', []]);
    page.navigator.pop();
    // The delay starts over while the page is covered, so up to one full delay can remain after
    // the pop.
    await wait(delay + 100);
    expect([page.text().includes('notice 1'), acks()]).toEqual([isShown, isShown ? ['key1'] : []]);
  });

  test('gives way to a newer one, which stays until a distant expiry', async () => {
    for (const views of [notice(1n), notice(2n, 40 * DAY_SECONDS)]) {
      await page.render(views);
      await wait(delay + 1500);
    }
    // The newer notice closes the first one, so only the first has a close event by now.
    expect([acks(), logged('close')]).toEqual([['key1', 'key2'], ['1']]);
    // 40 days are 3,456,000,000 ms, more than the 2,147,483,647 ms that a single setTimeout can
    // hold. A timer set directly to that expiry would fire at once and log the second close too
    // early.
    await vi.advanceTimersByTimeAsync(40 * DAY_SECONDS * 1000);
    expect(logged('close')).toEqual(['1', '2']);
  });
});

test('a tap dismisses the top notice for good, but not the bubble', async () => {
  for (const [views, label] of [
    [top(1n), 'open'],
    [bubble(2n), 'notice 2'],
  ] as const) {
    await page.render(views);
    // Longer than the larger of the two delays, 1600 ms, so one wait serves both kinds.
    await wait(1700);
    // The entry animation starts with the render that follows the delay.
    await wait(1000);
    await page.press(label);
  }
  expect(page.opened()).toEqual([
    ['//there', { log_enter_from: 'top_notice' }],
    ['//there', { log_enter_from: 'teacher_message' }],
  ]);
  // Both taps are logged as clicks, but only the top notice logs a close.
  expect([logged('click'), logged('close')]).toEqual([['1', '2'], ['1']]);
  // The same ID is rendered again for the same learner and must stay hidden, as it has been shown
  // before.
  await page.render(top(1n));
  await wait(1700);
  expect(page.text()).toBe('');
  // Another learner has not seen it.
  vi.spyOn(Account.instance, 'userID', 'get').mockReturnValue(99n);
  await page.render(top(1n));
  await wait(1700);
  expect(page.text()).toContain('notice 1');
});
