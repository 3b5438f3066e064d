import { expect } from 'vitest';
import { testIn } from './engines';
import type { Phone } from './engines/phone';

async function continueLesson(phone: Phone): Promise<void> {
  await phone.see('Can I Try It On?');
  await phone.standIn((standIn) => standIn.openRoute('//lesson_detail'));
  await phone.tap(/^继续「/);
}

/** The analytics name of the activity that the player showed last. */
const shownActivity = (phone: Phone) =>
  phone.standIn(({ calls }) => {
    const events = calls.filter(({ method }) => method === 'onEventV3');
    const params = events.map(({ args }) => JSON.parse((args as { extJsonStr: string }).extJsonStr));
    return params.filter(({ target_type }) => target_type === 'activity').pop()?.activity_type;
  });

testIn(['Chromium'], 'resumes after an activity that was finished offline, across a restart', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.order({ lessons: { jumpTo: 'single_choice' } });
  await continueLesson(phone);
  await phone.see('A dress');
  await phone.standIn((standIn) => void (standIn.network = 'none'));
  await phone.tap('A dress');
  await phone.tap('下一题');
  await expect.poll(() => shownActivity(phone), { timeout: 10_000 }).toBe('click_match');

  await phone.standIn((standIn) => void (standIn.network = 'wifi'));
  await phone.restart();
  await continueLesson(phone);
  await expect.poll(() => shownActivity(phone), { timeout: 10_000 }).toBe('click_match');

  // Leaving closes the detail page too.
  await phone.see('反馈');
  await phone.tap('返回');
  await phone.tap('下次再学');
  await phone.see('为什么现在不学了呢？');
  await phone.standIn((standIn) => standIn.back());
  await phone.see('我的');
});

testIn(
  ['Chromium'],
  'completes a lesson at the second attempt, and returns to a map that has moved on',
  async (phone) => {
    await phone.start();
    await phone.see('Can I Try It On?');
    await phone.order({
      lessons: { jumpTo: 'oral_dialogue' },
      answering: { operation: 'CompleteLesson', errNo: 1, times: 1 },
    });
    // The developer's "next" button stands in for speaking the last dialogue.
    await phone.standIn(() => {
      localStorage.setItem(
        'stand_in.preferences',
        JSON.stringify({ debugLessonEnabled: true, introPresentVideo: true }),
      );
    });
    await phone.restart();
    await continueLesson(phone);
    await phone.tap('next');
    await phone.see('数据更新失败，请重试');
    await phone.tap('重试');
    const webPageUrl = () =>
      phone.standIn(() => document.querySelector('iframe')!.contentDocument!.querySelector('iframe')?.src ?? '');
    await expect.poll(webPageUrl, { timeout: 20_000 }).toContain('/m/report');
    await phone.seeNo('反馈');
    await phone.standIn((standIn) => standIn.back());
    await phone.see('A Smaller Size');
  },
);
