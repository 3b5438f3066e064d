import { expect, test } from 'vitest';
import { BubblePictureHeightLRUCache } from './picture_height_cache';

test('drops the height that was used least recently', () => {
  const cache = new BubblePictureHeightLRUCache(2);
  cache.setValue('a', 1);
  cache.setValue('b', 2);
  cache.getValue('a');
  cache.setValue('c', 3);
  expect(['a', 'b', 'c'].map((url) => cache.getValue(url))).toEqual([1, undefined, 3]);
});
