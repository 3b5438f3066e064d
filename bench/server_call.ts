// The app's cost of one server call (build, encode, channel, decode; the host replies immediately), compared with a
// bare `fetch` of the same bytes.
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { VLMivoClient } from '@/packages/qv_network';
import { fakeHost } from '@/platform/testing';
import { createRynClientApi } from '@/protocol/client/ryn_client_api';
import {
  Activity,
  ActivityType,
  BubbleGroup,
  BubbleMsg,
  LessonID,
  PresentNotesActivity,
  ReqOfGetLessonDetail,
  RespOfGetLessonDetail,
  UserLessonDetail,
  UserLessonModule,
} from '@/protocol/common';

/**
 * Must be even, because `median` uses half of it as an index.
 */
const ROUNDS = 500;
const count = <T>(length: number, make: () => T): T[] => Array.from({ length }, make);

/** A lesson of about 20 kB: notes, each with a few bubbles. */
function lessonAnswer(): Uint8Array<ArrayBuffer> {
  const bubble = () => BubbleMsg.from({ text: '点咖啡时可以说：Could I have a coffee, please?', showTimeMs: 900 });
  const notes = () =>
    Activity.from({
      type: ActivityType.ACTIVITY_TYPE_PRESENT_NOTES,
      presentNotesActivity: PresentNotesActivity.from({ noteEntries: [BubbleGroup.from({ msgs: count(5, bubble) })] }),
    });
  // Makes 6 × 10 × 5 = 300 bubbles.
  const modules = count(6, () => UserLessonModule.from({ title: '点咖啡', activities: count(10, notes) }));
  return RespOfGetLessonDetail.from({ lesson: UserLessonDetail.from({ title: '在咖啡馆', modules }) }).encode();
}

/** Returns the median round in ms, after a warm-up. */
async function median(round: () => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  // The first 500 rounds run but aren't recorded. Each round is awaited before the next, so calls
  // never overlap.
  for (let i = 0; i < ROUNDS * 2; i++) {
    const start = performance.now();
    await round();
    if (i >= ROUNDS) times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[ROUNDS / 2];
}

export async function run(): Promise<void> {
  const body = lessonAnswer();
  // The host returns bytes that were encoded beforehand, so the cost of building the answer stays
  // out of the measurement.
  fakeHost({ vl_network: { send: () => ({ status_code: 200, headers: {}, body }) } });
  const api = createRynClientApi(new VLMivoClient('api.test', { isHttps: true, commonParams: { ryn_version: '9' } }));
  const lessonId = LessonID.from({ id: '7100200300400500600' });
  // The request is built inside the round because building it is part of the cost.
  const ours = await median(async () => {
    const response = await api.GetLessonDetail(ReqOfGetLessonDetail.from({ lessonId }));
    // Keeps a failed call from counting as a fast one. A missing response gives `undefined`, which
    // also differs from 6.
    if (response?.lesson.modules.length !== 6) throw new Error('The answer did not arrive');
  });

  // Port 0 lets the system choose a free port, which is known only once the server listens.
  const server = createServer((_, response) => response.end(body)).listen(0, '127.0.0.1');
  await new Promise((resolve) => server.once('listening', resolve));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
  // Reading the body makes the round last until all bytes have arrived, as in the app's call.
  const bare = await median(async () => (await fetch(url, { method: 'POST', body: 'lesson' })).arrayBuffer());
  // `fetch` keeps connections open for reuse; ending them lets the server close without waiting.
  server.closeAllConnections();
  server.close();

  const size = (body.length / 1000).toFixed(1);
  console.log(`the app's share of one call, ${size} kB: ${ours.toFixed(3)} ms (at most 1 ms)`);
  console.log(`a bare fetch of the same bytes: ${bare.toFixed(3)} ms`);
}
