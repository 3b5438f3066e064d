import type { FakeHost } from '@/platform/testing';

/**
 * A speech engine for tests of record controls. The microphone is allowed, and stopping a recording yields a result
 * in which every word has `engine.score`. Also answers the other host calls that setting the engine up needs.
 */
export function fakeSpeechEngine(host: FakeHost) {
  const engine = { score: 90, engineName: 'sorvex' };
  let finish = () => {};
  const resultFor = (refText: string) => {
    const words = [...refText.matchAll(/[\w']+/g)].map(({ 0: refWord, index }) => ({
      refWord,
      startIndex: index,
      endIndex: index + refWord.length - 1,
      score: engine.score,
      phones: [],
    }));
    return JSON.stringify({
      engineName: engine.engineName,
      rawJsonText: String(engine.score),
      filePath: '/recording',
      words,
    });
  };
  host.answer({
    common: { getAppInfo: () => ({}) },
    project_mode: { isProjectMode: () => false },
    mirel: { mirel_info: () => null },
    voice_test_plugin: {
      prepare: () => null,
      reqRecordPermission: () => true,
      hasAudioPermission: () => 1,
      start: ({ request }) =>
        new Promise((resolve) => {
          finish = () => resolve(resultFor(JSON.parse(request).refText));
        }),
      stop: () => finish(),
    },
  });
  return engine;
}
