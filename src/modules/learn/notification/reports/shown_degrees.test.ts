import { expect, test } from 'vitest';
import { shownDegrees } from './shown_degrees';

test.each([
  [{ A: 30, B: 30, C: -20, D: -20 }, 'A', 'D'],
  [{ A: 5, B: 30 }, 'B', 'A'],
  [{ C: -20, D: -20 }, 'C', 'D'],
  [{ A: 0, B: 0 }, 'A', 'B'],
  [{ A: 10 }, 'A', undefined],
  [{ C: -10 }, undefined, 'C'],
])('changes %o show %s above %s', (changes, above, below) => {
  const { upper, lower } = shownDegrees(
    Object.entries(changes).map(([knowledgePoint, change]) => ({
      knowledgePoint,
      previousDegree: 50,
      degree: 50 + change,
    })),
  );
  expect([upper?.knowledgePoint, lower?.knowledgePoint]).toEqual([above, below]);
});
