/*
 * Logs one line through the audio logger and compares what the host and the console receive. The
 * printed text must contain the host's `message` unchanged, so both outputs have to share one
 * timestamp, not each take their own.
 */
import { expect, it, vi } from 'vitest';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import { KXLogger } from './mirel_util';

it("writes a timestamped line to the console and the host's log", async () => {
  const host = fakeHost({ mirel: { mirel_info: () => null } });
  const print = vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  KXLogger.audio.info('start');
  await vi.waitFor(() => expect(host.argsOf('mirel', 'mirel_info')).toHaveLength(1));
  const [{ tag, message }] = host.argsOf('mirel', 'mirel_info');
  expect(tag).toBe('audio');
  expect(message).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3} start$/);
  expect(print).toHaveBeenCalledWith(`[audio] ${message}`);
});
