/*
 * Covers walking into wrapped data and converting what is found there, both leniently and in
 * strict mode.
 */
import { describe, expect, it } from 'vitest';
import { Value } from '.';

describe('Value', () => {
  it('traverses maps and lists, and yields undefined for a missing step', () => {
    const tree = new Value({ a: [10, 20] });
    expect(tree.at('a').at(1).Int).toBe(20);
    // A list takes only numbers as keys: '1' finds nothing although index 1 exists, and 'length'
    // is refused too.
    for (const key of [2, -1, 0.5, '1', 'length', null]) expect(tree.at('a').at(key).raw).toBeUndefined();
    // Objects inherit `constructor`, but only own keys count as present.
    expect(tree.at('constructor').raw).toBeUndefined();

    const nothing = new Value(null).at('x').at(0).at('y');
    expect([nothing.string, nothing.intValue, nothing.boolValue]).toEqual([undefined, 0, false]);
    expect([nothing.mapValue, nothing.listValue]).toEqual([{}, []]);
  });

  it('returns the wrapped map itself', () => {
    const map = { a: 1 };
    expect(new Value(map).mapValue).toBe(map);
    expect(new Value([1]).mapValue).toEqual({});
  });

  // Columns are the raw value, then the expected `Int`, `string` and `Bool`. The long digit string
  // is 2^63, one above the 64-bit maximum, so it gives no integer. -3 is an integer but not
  // positive, hence false.
  it.each<[unknown, number | undefined, string | undefined, boolean | undefined]>([
    [' 42 ', 42, ' 42 ', true],
    ['+7', 7, '+7', true],
    ['0x1F', 31, '0x1F', true],
    ['0', 0, '0', false],
    ['4.5', undefined, '4.5', undefined],
    ['yes', undefined, 'yes', undefined],
    ['', undefined, '', undefined],
    ['9223372036854775808', undefined, '9223372036854775808', undefined],
    [4.5, undefined, '4.5', undefined],
    [-3, -3, '-3', false],
    [true, undefined, undefined, true],
    [{}, undefined, undefined, undefined],
  ])('reads %j leniently', (raw, int, string, bool) => {
    const value = new Value(raw);
    expect([value.Int, value.string, value.Bool]).toEqual([int, string, bool]);
  });

  it('keeps every digit of a 64-bit id', () => {
    expect(new Value('9007199254740993').int64).toBe(9007199254740993n);
    expect(new Value(9007199254740993n).string).toBe('9007199254740993');
    // This is 2^53 + 1, which a double would round, so `Int` gives nothing instead of a
    // neighbouring id.
    expect(new Value(9007199254740993n).Int).toBeUndefined();
  });

  it('converts nothing when strict, at any depth', () => {
    const strict = new Value({ text: '12', number: 12, bool: true }, true);
    // `at` passes the strict flag on, so the nested values refuse conversion as well.
    expect([strict.at('text').Int, strict.at('number').string, strict.at('number').Bool]).toEqual(
      Array(3).fill(undefined),
    );
    expect([strict.at('text').string, strict.at('number').Int, strict.at('bool').Bool]).toEqual(['12', 12, true]);
  });
});
