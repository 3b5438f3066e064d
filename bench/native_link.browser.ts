// Decodes a native host's reply that carries bytes, as every HTTP response and image does.
import { decodeMessage, encodeMessage } from '@/platform/link/native_host';

const MEGABYTES = 4;
const ROUNDS = 15;

export async function run(): Promise<void> {
  const value = new Uint8Array(MEGABYTES * 1_000_000).map((_, i) => i * 31);
  const text = encodeMessage({ type: 'reply', id: 1, value });
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    decodeMessage(text);
    return performance.now() - start;
  });
  const medianMs = times.sort((a, b) => a - b)[ROUNDS >> 1];
  console.log(`decoding bytes from a native host: ${(medianMs / MEGABYTES).toFixed(1)} ms per MB (at most 15)`);
}
