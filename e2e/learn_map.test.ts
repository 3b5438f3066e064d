import { expect } from 'vitest';
import { type Phone, testIn } from './engines';
import { seeWalkTo } from './journeys/steps';

/** The milestones requested so far, excluding those in the home response. */
const askedMilestones = async (phone: Phone) =>
  (await phone.requests('GetHomeMilestoneMap')).flatMap(({ milestoneIds }) => milestoneIds);

testIn(
  ['Chromium'],
  'a learner scrolls through the course, looks at a lesson, learns two and walks on',
  async (phone) => {
    const orders = { answering: { operation: 'GetHomeMilestoneMap', errNo: 1, times: 1 } } as const;
    await phone.start({}, { orders });
    await phone.see('Can I Try It On?');

    // The rest of the map loads while scrolling, although the first request failed.
    await phone.wait(4000);
    expect(await askedMilestones(phone)).toEqual(['20000', '21010']);
    await phone.swipe('2-2', 0, -380);
    // The coach mark's copy of the button works too.
    await phone.see('点击可以快速返回当前课程');
    await phone.tap('回到当前课程');
    await phone.seeNo('回到当前课程');
    await phone.swipe('2-2', 0, -380);
    await phone.tap('2-1');
    await phone.see('How Much Is It?');
    expect(await askedMilestones(phone)).toEqual(['20000', '21010', '20000', '21010']);

    await phone.tap('回到当前课程');
    await phone.see('Can I Try It On?');
    await phone.tap('开始学习');
    await phone.see('01.情景视频');
    for (let i = 0; i < 2; i++) await phone.order({ course: { complete: true } });
    await phone.back();

    // The banner at the new node shows the new rank.
    await seeWalkTo(phone, '2-3');
    await phone.see('A Gift for Mum');
    await phone.see('第2名');
  },
);
