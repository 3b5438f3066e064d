/*
 * Checks the list helpers and `parallel` through the package index. The list tests pin down the
 * neutral results, the index-first callbacks and the wrapping of bounds. The `parallel` tests keep
 * each task's `report` function and call it by hand, which lets them choose the order in which
 * tasks finish.
 */
import { describe, expect, it, vi } from 'vitest';
import type { Report } from '.';
import * as $ from '.';

describe('list functions', () => {
  it('return a neutral result when the list or the callback is missing', () => {
    expect([$.findIndex(null, () => true), $.findIndex([1], null), $.findLastIndex(undefined, () => true)]).toEqual(
      Array(3).fill(undefined),
    );
    // `all` gives `false` for an empty list here because the test is missing, and `contain` never
    // finds `null`, even in a list that holds it.
    expect([$.any(null, () => true), $.all([], null), $.all(null, () => true), $.contain([null], null)]).toEqual(
      Array(4).fill(false),
    );
    const list = [1, 2];
    expect($.filter(list)).toBe(list);
    expect([
      $.findAll(list),
      $.filter(null),
      $.map(null, () => 1),
      $.copy(null),
      $.range(null),
      $.transpose(null),
    ]).toEqual(Array(6).fill([]));
  });

  it('search from either end and return undefined for no match', () => {
    const even = (n: number) => n % 2 === 0;
    expect([$.findIndex([1, 2, 4], even), $.findLastIndex([1, 2, 4], even), $.findIndexs([1, 2, 4], even)]).toEqual([
      1,
      2,
      [1, 2],
    ]);
    expect([$.findIndex([1], even), $.findLastIndex([1], even), $.find([1], even)]).toEqual(Array(3).fill(undefined));
  });

  it('pass the index first', () => {
    expect($.map(['x', 'y'], (i, e) => `${i}${e}`)).toEqual(['0x', '1y']);
    expect($.any(['x', 'y'], (i, e) => i === 1 && e === 'y')).toBe(true);
  });

  it('visit what a callback appends', () => {
    // Appends 2 while visiting 1 and 3 while visiting 2, then stops. Over a snapshot of the list,
    // `all` would see only the 1 and return `true`.
    const grow = (list: number[]) => (_: number, n: number) => n < 3 && list.push(n + 1) > 0;
    const start = () => [1];
    const [forEach, forMap, forAll] = [start(), start(), start()];
    $.each(forEach, grow(forEach));
    expect([forEach, $.map(forMap, grow(forMap)), $.all(forAll, grow(forAll))]).toEqual([
      [1, 2, 3],
      [true, true, false],
      false,
    ]);
  });

  // Bounds wrap modulo the length 5: `from` 6 becomes 1, and `to` 7 wraps its last index 6 to 1,
  // which gives "ab". `from` 3 with `to` 2 is empty rather than reversed.
  it.each([
    [{ from: 1 }, 'bcde'],
    [{ from: -2 }, 'de'],
    [{ from: 5 }, 'abcde'],
    [{ from: 6 }, 'bcde'],
    [{ to: -1 }, 'abcd'],
    [{ to: 0 }, 'abcde'],
    [{ to: 7 }, 'ab'],
    [{ from: 3, to: 2 }, ''],
  ])('range %j wraps its bounds', (bounds, expected) => {
    expect($.range([...'abcde'], bounds).join('')).toBe(expected);
  });

  it('flatten and transpose', () => {
    expect($.flatten([1, [2, [3, 4]], 5])).toEqual([1, 2, 3, 4, 5]);
    expect($.transpose([[1, 2, 3], [4, 5, 6]])).toEqual([[1, 4], [2, 5], [3, 6]]); // biome-ignore format: rows
    const ragged = [[1, 2], [3]];
    // `toBe` checks that ragged rows come back as the same array, not a copy.
    expect($.transpose(ragged)).toBe(ragged);
  });
});

describe('parallel', () => {
  function start(count: number) {
    const reports: Report<string>[] = [];
    const callback = vi.fn();
    const tasks = Array.from({ length: count }, () => (report: Report<string>) => void reports.push(report));
    // `parallel` starts its tasks synchronously, so `reports` is already filled when this function
    // returns.
    return { reports, callback, run: $.parallel(tasks, callback) };
  }

  it('calls back once, with the results in task order', async () => {
    const { reports, callback, run } = start(3);
    // Task 2 reports before task 0, so order of arrival and order of tasks differ.
    for (const i of [2, 0]) reports[i](null, `r${i}`);
    expect(callback).not.toHaveBeenCalled();
    reports[1](null, 'r1');
    await run;
    expect(callback.mock.calls).toEqual([[undefined, ['r0', 'r1', 'r2']]]);
  });

  it('stops at the first error and ignores later reports', async () => {
    const { reports, callback, run } = start(2);
    reports[1]('broken');
    reports[0](null, 'late');
    await run;
    expect(callback).toHaveBeenCalledOnce();
    expect(callback.mock.calls[0][0]).toBe('broken');
  });

  it('settles when there are no tasks, and when the callback throws', async () => {
    const callback = vi.fn();
    await $.parallel([], callback);
    expect(callback).not.toHaveBeenCalled();
    // A report without arguments counts as success, so the rejection can only come from the
    // callback.
    const failing = $.parallel([(report: Report<string>) => report()], () => Promise.reject(new Error('no')));
    await expect(failing).rejects.toThrow('no');
  });
});
