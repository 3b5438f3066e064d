/*
 * Checks that progress in a lesson survives trouble: an answer given offline and followed by a
 * restart, and a completion that the server refuses once. Both tests make the sample server jump
 * to the activity they need, and then enter through `continueLesson`. What the player shows is
 * read from its analytics events by `seeActivity`.
 */
import { type Phone, testIn } from './engines';

/**
 * Needs a lesson that is already under way, since it looks for a button whose label begins with
 * "continue".
 */
async function continueLesson(phone: Phone): Promise<void> {
  await phone.see('Can I Try It On?');
  await phone.openRoute('//lesson_detail');
  await phone.tap(/^继续「/);
}

/** Waits until the last activity that the player has logged is of this kind. */
const seeActivity = (phone: Phone, kind: string) =>
  phone.until(`the player shows ${kind}`, async () => {
    // Before any activity has been logged, `pop` gives undefined, which equals no kind, so the
    // polling goes on.
    const shown = (await phone.events()).filter(({ target_type }) => target_type === 'activity');
    return shown.pop()?.activity_type === kind;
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
  await seeActivity(phone, 'click_match');

  await phone.standIn((standIn) => void (standIn.network = 'wifi'));
  await phone.restart();
  await continueLesson(phone);
  // The answer was given without a network. Resuming here, and not at the single choice again,
  // shows that it wasn't lost.
  await seeActivity(phone, 'click_match');

  // Leaving closes the detail page too.
  await phone.see('反馈');
  await phone.tap('返回');
  await phone.tap('下次再学');
  await phone.see('为什么现在不学了呢？');
  await phone.back();
  await phone.see('我的');
});

testIn(
  ['Chromium'],
  'completes a lesson at the second attempt, and returns to a map that has moved on',
  async (phone) => {
    // The developer's "next" button stands in for speaking the last dialogue.
    await phone.start({}, { preferences: { debugLessonEnabled: true, introPresentVideo: true } });
    await phone.see('Can I Try It On?');
    // With `times: 1` just the first completion fails, so the retry gets through.
    await phone.order({
      lessons: { jumpTo: 'oral_dialogue' },
      answering: { operation: 'CompleteLesson', errNo: 1, times: 1 },
    });
    await continueLesson(phone);
    await phone.tap('next');
    await phone.see('数据更新失败，请重试');
    await phone.tap('重试');
    // The outer iframe holds the app, and the one inside it holds the report. As long as there is
    // no inner one, the check below is false and the polling continues.
    const webPageUrl = () =>
      phone.standIn(() => document.querySelector('iframe')!.contentDocument!.querySelector('iframe')?.src ?? '');
    await phone.until('the report is open', async () => (await webPageUrl()).includes('/m/report'));
    await phone.seeNo('反馈');
    await phone.back();
    await phone.see('A Smaller Size');
  },
);
