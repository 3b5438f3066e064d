/** Steps that several journeys share. */
import type { Phone } from '../engines';

export const LOOK_UP_HINT = '点击单词可以查询释义哦';

/** Enters the sample learner's current lesson from the map, and passes the two intros of its first video. */
export async function startFirstVideo(phone: Phone): Promise<void> {
  await phone.see('Can I Try It On?');
  await phone.tap('开始学习');
  await phone.see('01.情景视频');
  await phone.tap('开始学习');
  await phone.see(/^先看一段场景对话/);
  await phone.tap('开始学习', LOOK_UP_HINT);
}

/** The first time that a learner leaves a lesson, it asks why, and the map then shows its two coach marks. */
export async function leaveFirstLesson(phone: Phone): Promise<void> {
  await phone.tap('返回', '下次再学');
  await phone.see('为什么现在不学了呢？');
  await phone.tap('关闭', /^这是你的学习时长/, /^点击课本可以查看/);
}

/** The sample server has a pop-up waiting there for every user. */
export async function openMineTab(phone: Phone): Promise<void> {
  await phone.tap('我的', '关闭弹窗');
  await phone.seeNo('关闭弹窗');
}

export function speak(phone: Phone): Promise<void> {
  return phone.tap('录音', '点击波纹，提交录音');
}

/** The map follows the avatar to its next node, so that node passes through several places. A jump would give two. */
export async function seeWalkTo(phone: Phone, node: string): Promise<void> {
  const heights = new Set<number>();
  await phone.until('the avatar has walked', async () => {
    const place = await phone.find(node);
    if (place) heights.add(Math.round(place.y));
    return heights.size > 2;
  });
}
