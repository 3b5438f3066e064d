/*
 * Runs the self-playing chat to its end and checks where it leads: to the camp, but not while
 * another page covers it, or home without a camp address.
 */
import { expect, test } from 'vitest';
import { PageRoute, Text } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { SkipTest } from './skip_test';
import { showGuidePage } from './testing';

holdTime();

test('opens the camp only once a page above the chat has closed', async () => {
  const { navigator, text } = await showGuidePage(<SkipTest campUrl="https://camp.test" noLevel />);
  void navigator.push(new PageRoute(() => <Text>above</Text>));
  await wait(10_000);
  expect(text()).toContain('above');
  // Home, the chat and the page above it: the camp hasn't been opened yet.
  expect(navigator.routes).toHaveLength(3);

  navigator.pop();
  await wait(1000);
  // The camp has taken the chat's place rather than been added to it.
  expect(navigator.routes.map((route) => route.settings.name)).toEqual(['home', 'qvschema3024://join_camp']);
});

test('goes home if there is no camp', async () => {
  const { opened } = await showGuidePage(<SkipTest campUrl="" noLevel />);
  await wait(10_000);
  expect(opened).toMatchObject([['//main', { skip_onboarding: true }]]);
});
