/*
 * Checks that 200 generated ids differ and have the expected layout.
 */
import { expect, it } from 'vitest';
import { uuid } from './uuid';

it('returns distinct version 4 UUIDs in canonical form', () => {
  const ids = Array.from({ length: 200 }, uuid);
  // The fixed 4 is the version digit, and `[89ab]` covers the variant bits.
  for (const id of ids) expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  expect(new Set(ids).size).toBe(ids.length);
});
