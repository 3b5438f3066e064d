/*
 * Sends the sample server malformed URLs and impossible statuses, and checks that it refuses them
 * and still answers afterwards.
 */
import { get } from 'node:http';
import { expect, inject, test } from 'vitest';

const appUrl = inject('appUrl');

test.each(['http://[', '//[', '//a@[#'])('responds 400 to the URL %s and keeps serving', async (path) => {
  // Uses http.get because fetch would reject such a URL before sending it.
  const status = await new Promise((resolve, reject) => {
    get(appUrl, { path }, (response) => resolve(response.resume().statusCode)).on('error', reject);
  });
  expect(status).toBe(400);
  expect((await fetch(appUrl)).ok).toBe(true);
});

test.each([99, 100, 1000, 404.5, 'teapot'])('refuses an order to respond with status %s', async (status) => {
  // Each status gets a profile of its own, such as status-404-5 for 404.5.
  const headers = { cookie: `sample_profile=status-${String(status).replace('.', '-')}` };
  const body = JSON.stringify({ answering: { operation: 'all', status } });
  expect((await fetch(`${appUrl}sample/control`, { method: 'POST', headers, body })).status).toBe(400);
  expect((await fetch(`${appUrl}ryn/app/v1/init_settings`, { headers })).status).toBe(200);
});
