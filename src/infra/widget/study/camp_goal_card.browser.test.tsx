import { expect, test } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { CampGoalProgress, FormatString } from '@/protocol/common';
import { show } from '@/toolkit/testing';
import { CampGoalCard } from './camp_goal_card';

test.each([
  [0, 0, ''],
  [1, 0, 'a1bc'],
  [8, 2, 'a1bc38%'],
  [8, 7, 'a1bc'],
  [8, -1, 'a1bc'],
])('%i lessons with the user at %i; a slot without a value stays empty', async (lessonCount, userPos, text) => {
  fakeHost();
  const subtitle = FormatString.from({ format: 'a$b$c', args: ['1'] });
  const { element } = await show(
    <CampGoalCard campGoalProgress={CampGoalProgress.from({ lessonCount, userPos, subtitle })} />,
  );
  expect(element.textContent).toBe(text);
});
