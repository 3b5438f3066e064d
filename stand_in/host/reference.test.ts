/*
 * Checks the comparison with the channel reference at two levels. The table feeds single calls to
 * `callMismatch` and expects either undefined or the description of the first difference. The
 * second test puts `checkedPort` between a caller and a `PageHost` and collects the reports for
 * whatever passes through it.
 */
import { expect, test } from 'vitest';
import { PageHost } from '@/platform/link/page_host';
import { callMismatch, checkedPort } from './reference';

// A null field counts as left out, so the null `amplitude` passes. The digits at the end of
// `webview_12` are replaced by `ID` before the lookup.
test.each<[string, unknown, string | undefined]>([
  ['platform vibrate', { duration: 50, amplitude: null }, undefined],
  ['platform vibrate', { duration: 1.5 }, 'platform vibrate.duration is not int: 1.5'],
  ['platform vibrate', {}, 'platform vibrate.duration is missing'],
  ['platform vibrate', { duration: 50, times: 2 }, 'platform vibrate.times is unknown: 2'],
  ['platform impact', 'strong', expect.stringContaining('is not "heavy": "strong"')],
  ['platform shake', null, 'platform shake is unknown'],
  ['common getVersion', undefined, undefined],
  ['common getVersion', {}, 'common getVersion is not null: {}'],
  ['plugins.vantoria.io/webview_12 addJavascriptChannels', [7], expect.stringContaining('[] is not string: 7')],
  [
    'voice_test_plugin start',
    { request: '{"refText":"Hi"}' },
    expect.stringContaining('as JSON.engineType is missing'),
  ],
  ['voice_test_plugin start', { request: '{' }, expect.stringContaining('is not JSON: "{"')],
])('%s with %j: %s', (call, args, mismatch) => {
  const [channel, method] = call.split(' ') as [string, string];
  expect(callMismatch(channel, method, args)).toEqual(mismatch);
});

test('the replies and events of a host are compared too', async () => {
  const host = new PageHost(() => 7);
  const found: string[] = [];
  const port = checkedPort(host.port, (mismatch) => found.push(mismatch));
  port.post({ type: 'listen', channel: 'platform/lifecycle' });
  port.post({ type: 'call', id: 1, channel: 'common', method: 'getVersion', args: null });
  // The reply arrives later, hence the polling. The outgoing listen and call fit the reference and
  // add nothing.
  await expect.poll(() => found).toEqual(['The reply to common getVersion is not string: 7']);
  host.emit('platform/lifecycle', 'paused');
  host.emit('platform/lifecycle', true);
  await expect.poll(() => found.at(-1)).toContain('platform/lifecycle is not "paused": true');
  // Two reports in all prove that the event with 'paused' was accepted.
  expect(found).toHaveLength(2);
});
