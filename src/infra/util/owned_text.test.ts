/*
 * Passes a stored text between two users and a guest.
 */
import { expect, it } from 'vitest';
import { fakeHost } from '@/platform/testing';
import { OwnedText } from './owned_text';

it('gives a text only to its user, and a guest’s to the first user who reads it', async () => {
  fakeHost();
  const text = new OwnedText('text', 'user');
  const [guest, ann, ben] = [undefined, 7n, 8n].map((userID) => ({ userID, isCurrent: true })) as never[];
  // The reads run in sequence: `ben` becomes the owner of the guest's 'b', so `ann`, reading after
  // him, gets nothing.
  const readers = async () => [await text.read(guest), await text.read(ben), await text.read(ann)];
  await text.write('a', ann);
  expect(await readers()).toEqual([undefined, undefined, 'a']);
  await text.write('b', guest);
  expect(await readers()).toEqual(['b', 'b', undefined]);
});
