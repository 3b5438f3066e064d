/*
 * Expects a missing table to be skipped and a clash to be found between tables that aren't
 * neighbours.
 */
import { expect, test } from 'vitest';
import { mergeAreas } from './merge_areas';

test('merges tables, and throws for a name that two areas declare', () => {
  expect(mergeAreas<object>([{ '//a': 1 }, undefined, { '//b': 2 }])).toEqual({ '//a': 1, '//b': 2 });
  expect(() => mergeAreas<object>([{ '//a': 1 }, { '//b': 2 }, { '//a': 3 }])).toThrow('//a');
});
