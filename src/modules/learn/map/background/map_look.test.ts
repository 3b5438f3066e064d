import { beforeEach, describe, expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { ScrollController } from '@/toolkit';
import { companionsAt, courseMap, courseNodes } from '../../testing';
import { LearnMapDataCenter } from '../learn_map_data_center';
import { getLinePoints } from '../map_geometry';
import * as look from './map_look';

beforeEach(() => {
  fakeHost();
  Account.forget();
  LearnMapDataCenter.forget();
  vi.spyOn(Account.instance, 'isLogin', 'get').mockReturnValue(true);
});

function showCourse(lessons: readonly number[], at = 1): void {
  const nodes = courseNodes(lessons);
  LearnMapDataCenter.instance.buildLearnInfo(courseMap(nodes, { at }), companionsAt(nodes, {}), true);
}

function tiles(): string[][] {
  const { nodes, milestoneIndexMap } = LearnMapDataCenter.instance.curInfo!;
  const place = (id: bigint | undefined) => milestoneIndexMap.get(id ?? -1n) ?? -1;
  return nodes.map(({ milestoneId }, i) => {
    const next = nodes[i + 1]?.milestoneId;
    const names = look.getBackImgNameList(i, milestoneId, place(milestoneId), next, place(next), place(20000n));
    return names.map((name) => name.replace('assets/images/learn/', '').replace('.png', ''));
  });
}

describe('background tiles', () => {
  test('continue across milestones', () => {
    showCourse([3, 5, 5]);
    expect(tiles().join(' ')).toBe(
      'B21-U0,A1210 A129,A128 A127,A126 A125,A124 A123,A122 A121,A12-U1 A12-U0,A1118 A1117,A1116 A1115,A1114 ' +
        'A1113,A1112 A1111,A1110 A119,A118 A117,A116 A115,A114 A113,A112 A111,A11-E A1123,mapdefault',
    );
  });

  test('are swapped in pairs where the nodes are on the other side', () => {
    showCourse([3, 4, 6]);
    expect(tiles().slice(1, 8).join(' ')).toBe(
      'A129,A1212 A1211,A126 A125,A128 A127,A122 A121,A124 A123,A12-U1 A12-U0,A1116',
    );
  });

  test('repeat after 24', () => {
    showCourse([3, 5, 30]);
    const names = tiles().slice(1, 31).flat().reverse();
    expect(names.slice(0, 3)).toEqual(['A12-U1', 'A121', 'A122']);
    expect(names.slice(23, 27)).toEqual(['A1223', 'A1224', 'A121', 'A122']);
  });
});

test('colours of milestones, their neighbours and unknown ones', () => {
  showCourse([1, 1, 1, 1, 1, 1]);
  const colors = [21020n, 21010n, 20000n, 24000n, 5n].map((id) => [
    look.getMilestoneColor(id, false),
    look.getMilestoneColor(id, true),
  ]);
  expect(colors).toEqual([
    [0xff8add5e, 0xff00dd94],
    [0xff00dd94, 0xff00dd94],
    [0xff00dd94, 0xff00dd94],
    [0xffae8af9, 0xff2d9bff],
    [0xffff9c4b, 0xffff9c4b],
  ]);
  expect([look.getMilestoneTextColor(undefined), look.getNodeColor(5n)]).toEqual([0xff00c892, 0xffff6e26]);
  const controller = Object.defineProperty(new ScrollController(), 'safeOffset', { value: 149.9, writable: true });
  expect(look.getMapBackColor(controller, LearnMapDataCenter.instance.curInfo)).toBe(0xffae8af9);
  Object.assign(controller, { safeOffset: 150 });
  expect(look.getMapBackColor(controller, LearnMapDataCenter.instance.curInfo)).toBe(0xff00dd94);
});

test('badges, the level picture and the cap', () => {
  const names = [20000n, 22010n, 24000n, 5n, undefined].map((id) => look.getMilestoneImg(id, true).split('/').pop());
  expect(names).toEqual(['A0E.png', 'A21D.png', 'B21D.png', 'user_avatar.png', 'user_avatar.png']);
  expect([look.getCurrentMilestoneImg(), look.getCapImg()]).toEqual([undefined, 'assets/images/learn/B21-U1.png']);
  showCourse([2, 2]);
  expect([look.getCurrentMilestoneImg(), look.getCapImg()]).toEqual([undefined, 'assets/images/learn/A12-U1.png']);
  showCourse(Array(8).fill(1), 15);
  expect([look.getCurrentMilestoneImg(), look.getCapImg()]).toEqual([
    'assets/images/learn/B11L.png',
    'assets/images/learn/B12-U1.png',
  ]);
  showCourse(Array(9).fill(1));
  expect(look.getCapImg()).toBe('assets/images/learn/B21-U1.png');
});

test('the path alternates sides and ends at the lowest node', () => {
  expect(getLinePoints(0, 4, 5, 300, 24, 92)).toEqual([]);
  const ends = [3, 2].map((index) => getLinePoints(10, index, 5, 300, 24, 92)).map((points) => [points[0], points[3]]);
  expect(ends).toEqual([
    [
      { x: 44, y: 290 },
      { x: 92, y: -10 },
    ],
    [
      { x: 140, y: 290 },
      { x: 92, y: -10 },
    ],
  ]);
});
