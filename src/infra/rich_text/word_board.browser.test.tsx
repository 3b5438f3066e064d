/*
 * Runs the card in a real browser page with a faked server answer that is too long for the screen.
 * Three drags in a row check who gets the movement: the explanations scroll first, and the card
 * closes only by a drag that begins with them at their top.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { page } from 'vitest/browser';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfGetVocabularyInfo, VocabularyDetailInfo } from '@/protocol/common';
import { Finger, holdTime, settle, wait } from '@/toolkit/testing';
import { showInApp } from '../testing_app';
import { WordBoard } from './word_board';

holdTime();

it('scrolls long explanations on the smallest phone, and closes by a drag once they are at their top', async () => {
  await page.viewport(320, 568);
  onTestFinished(() => page.viewport(375, 812));
  const explains = Array.from({ length: 6 }, (_, i) => `${i}. ${'很长的解释'.repeat(20)}`);
  fakeServer(fakeHost()).answer({
    GetVocabularyInfo: () =>
      RespOfGetVocabularyInfo.from({ vocabularyInfo: VocabularyDetailInfo.from({ spell: 'try', explains }) }),
  });
  const onDismiss = vi.fn();
  const { element } = await showInApp(
    <WordBoard word="try" needWordDetail needScreenKeep={false} onDismiss={onDismiss} />,
  );
  // The lookup starts 240 ms after the card appears, which the first wait covers. The second
  // covers the 180 ms in which the card grows to the result.
  await wait(300);
  await wait(300);
  const topOf = (text: string) =>
    [...element.querySelectorAll('.tk-text')].find((one) => one.textContent.startsWith(text))!.getBoundingClientRect()
      .top;
  expect(topOf('try')).toBeGreaterThan(0);
  expect(topOf('查看完整释义')).toBeLessThan(568);

  const first = topOf('0.');
  const drag = async (distance: number) => {
    const finger = new Finger().down({ x: 160, y: 300 });
    for (let i = 0; i < 10; i++) finger.move(0, distance / 10);
    await settle();
    await wait(200);
    finger.up();
    await wait(1000);
  };
  await drag(-100);
  expect([topOf('0.') < first, onDismiss.mock.calls.length]).toEqual([true, 0]);
  // Pulls 250 px down after only 100 px were scrolled up. The surplus must not move the card.
  await drag(250);
  expect([topOf('0.'), onDismiss.mock.calls.length]).toEqual([first, 0]);
  await drag(100);
  expect(onDismiss).toHaveBeenCalledOnce();
});
