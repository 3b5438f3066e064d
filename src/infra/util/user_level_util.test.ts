/*
 * Checks the badge image and width for pairs of level and milestone.
 */
import { expect, it } from 'vitest';
import { UserLevelUtil } from './user_level_util';

// B1 is level 3 and 高 is milestone 3, so (3 - 1) * 3 + 3 = 9; B2 is level 4, so 4 + 6 = 10.
it.each([
  ['A1', '初', 1, 50],
  ['B1', '高', 9, 51],
  ['B2', '', 10, 38],
  ['C2', '初', 12, 38],
  ['A2', '', undefined, undefined],
  ['', '中', undefined, undefined],
  ['a1', '初', undefined, undefined],
])('the badge of level "%s" with milestone "%s" is %s', (level, milestone, badge, width) => {
  const image = UserLevelUtil.userImageData(level, milestone);
  expect([image?.url, image?.width]).toEqual([badge && `assets/images/user/user_level_${badge}.png`, width]);
});
