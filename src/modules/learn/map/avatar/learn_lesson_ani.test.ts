/*
 * Checks the walk's length in steps, computed as steps minus the start offset plus the end offset,
 * and that a length of zero yields no walk.
 */
import { expect, test } from 'vitest';
import { LearnLessonAni } from './learn_lesson_ani';

// Arguments are steps, old and new review counts, then old and new edge flags. With reviews an
// edge counts 0.66 instead of 0.5: 2 - 0.66 = 1.34, and 1 - 0.5 + 0.66 = 1.16.
test.each<{ name: string; path: Parameters<typeof LearnLessonAni.calPathInfo>; length?: number }>([
  { name: 'one step', path: [1, 0, 0, false, false], length: 1 },
  { name: 'from the edge with reviews', path: [2, 1, 0, true, false], length: 1.34 },
  { name: 'from edge to edge', path: [1, 0, 3, true, true], length: 1.16 },
  { name: 'onto the edge above', path: [0, 0, 0, false, true], length: 0.5 },
  { name: 'from edge to the same edge', path: [0, 0, 0, true, true], length: undefined },
])('the path $name', ({ path, length }) => {
  const info = LearnLessonAni.calPathInfo(...path);
  if (length === undefined) expect(info).toBeUndefined();
  else expect(info!.pathLength).toBeCloseTo(length, 9);
});
