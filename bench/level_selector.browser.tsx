/** The plan page's level selector, dragged to and fro over all its lines and released, on a slow phone. */
import { MakeLearnPlan } from '@/modules/guide/plan/make_learn_plan';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { PlanSettingLevelIntro, RespOfGetLevelInfo } from '@/protocol/common';
import { Navigator, PageRoute, runApp } from '@/toolkit';
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';

const LOAD_MS = 1500;
const DRAG_MS = 4000;
const SNAP_MS = 800;
const SWEEP_MS = 1500;
/**
 * The handle's greatest distance from its start, in pixels. One sweep there and back takes
 * `SWEEP_MS`.
 */
const REACH = 270;

/**
 * The ids run from 1 to 13 but the names from L0 to L12, so a level's id is one more than the
 * number in its name.
 */
const levelIntro = Array.from({ length: 13 }, (_, index) =>
  PlanSettingLevelIntro.from({
    levelId: index + 1,
    levelName: `L${index}`,
    unFinishLessonCnt: 12,
    levelAbilityDesc: `掌握约 ${index * 300} 个常用词\n能独立完成购物和点餐\n读懂菜单、价签和路牌`,
  }),
);

async function drag(handle: Element): Promise<void> {
  // Measured once, before the handle moves. Each offset below therefore counts from the start and
  // does not add to the one before.
  const { x, y } = handle.getBoundingClientRect();
  const touch = (type: string, offset: number) => {
    const pointer = { pointerId: 1, pointerType: 'touch', isPrimary: true, bubbles: true };
    handle.dispatchEvent(new PointerEvent(type, { ...pointer, clientX: x + 25 + offset, clientY: y + 13 }));
  };
  touch('pointerdown', 0);
  const start = performance.now();
  let offset = 0;
  while (performance.now() - start < DRAG_MS) {
    await new Promise(requestAnimationFrame);
    // The squared sine goes from 0 to 1 and back within a sweep: 0 pixels at 0 ms, 270 at 750 ms,
    // 0 at 1500 ms. It follows the clock, so slow frames make longer steps, not a longer drag. At
    // 4000 ms it is near 202, so the release comes between the ends and in motion.
    offset = REACH * Math.sin((Math.PI * (performance.now() - start)) / SWEEP_MS) ** 2;
    touch('pointermove', offset);
  }
  touch('pointerup', offset);
}

export async function run(): Promise<void> {
  const host = fakeHost({ tallyo: { onEventV3: () => null } });
  fakeServer(host, { GetLevelInfo: () => RespOfGetLevelInfo.from({ errNo: 0, userLevel: 1, levelIntro }) });
  debugPrinter.print = () => {};
  const missedIn = await frameCounter(2);
  runApp(<Navigator initialRoutes={() => [new PageRoute(() => <MakeLearnPlan toHome enterFrom="" scene="" />)]} />);
  await missedIn(LOAD_MS);
  await slowDownCpu();
  // Not awaited, so that frames are counted during the drag and for `SNAP_MS` after the release.
  void drag(document.querySelector('[alt="拖动选择目标"]')!);
  const missed = await missedIn(DRAG_MS + SNAP_MS);
  // Takes each vibration asked of the host as one choice.
  const choices = host.argsOf('platform', 'vibrate').length;
  console.log(`Dragging the level selector over ${choices} choices, CPU ${SLOW_PHONE} times slower: ${missed}`);
}
