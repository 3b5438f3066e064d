/** Records the learner and scores the pronunciation. Results are scripted, and good by default. */
import { PlatformError } from '@/platform';
import { addClip } from '../clips';
import { leaveApp, showPrompt } from '../lifecycle';
import type { SpeechResult } from '../switches';
import type { ChannelMethods, World } from '../world';

/** Minimum time from start to result, because pages are still updating just after a recording starts. */
const SHORTEST_EVALUATION_MS = 400;
/**
 * Comes on top of the usual wait after the recording.
 */
const LATE_MS = 12_000;
/**
 * One score for each word in turn; further words repeat the last.
 */
const GOOD_SCORES = [95, 88, 92, 85, 90];

interface VoiceRequest {
  refText: string;
  engineType: number;
  coreType: number;
  recordDuration: number;
}

const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

export function voiceTestChannel(world: World): ChannelMethods {
  const { switches } = world;
  let endRecording = () => {};

  return {
    prepare: () => null,

    start: async ({ request }) => {
      if (switches.microphone !== 'granted') throw new PlatformError('no_permission', 'The microphone is not allowed');
      const started = Date.now();
      const asked: VoiceRequest = JSON.parse(request);
      // Taken after the permission check and the parsing, so a start that fails there doesn't use
      // up a scripted result.
      const result = world.speech.shift() ?? GOOD_SCORES;
      // A new recording ends one still under way, which then goes on to its own evaluation. If
      // that one is over already, the call has no effect.
      endRecording();
      // Ends at `stop` or when the requested duration is up, whichever comes first.
      await new Promise<void>((resolve) => {
        const limit = setTimeout(resolve, asked.recordDuration);
        endRecording = () => {
          clearTimeout(limit);
          resolve();
        };
      });
      const spoken = Date.now() - started;
      // After 150 ms of speech the wait is 250 ms; after 2000 ms it is the minimum of 100.
      await wait(Math.max(SHORTEST_EVALUATION_MS - spoken, 100));
      return evaluate(result, asked, spoken);
    },
    stop: () => endRecording(),

    reqRecordPermission: () => {
      // Only an undecided permission prompts, and it counts as granted from then on. A denied one
      // returns false without a prompt.
      if (switches.microphone === 'undecided') {
        showPrompt(world);
        switches.microphone = 'granted';
      }
      return switches.microphone === 'granted';
    },
    hasAudioPermission: () => ({ granted: 1, undecided: -1, denied: 0 })[switches.microphone],
    openPermissionSetting: () =>
      leaveApp(world, "The system's settings are open: microphone.", [
        { label: 'Allow', run: () => void (switches.microphone = 'granted') },
        { label: 'Refuse', run: () => void (switches.microphone = 'denied') },
      ]),
    destroy: () => null,
  };
}

/**
 * A `never` result leaves the caller's promise pending for good, and `error` rejects it. `late`
 * waits and then scores like a good reading.
 */
async function evaluate(result: SpeechResult, request: VoiceRequest, spoken: number): Promise<string> {
  if (result === 'never') return new Promise(() => {});
  if (result === 'error') throw new PlatformError('1005', 'The evaluation failed');
  if (result === 'empty') return '';
  if (result === 'malformed') return '{"words": 1}';
  if (result === 'late') await wait(LATE_MS);
  return JSON.stringify(judge(Array.isArray(result) ? result : GOOD_SCORES, request, spoken));
}

function judge(scores: number[], { refText, engineType, coreType }: VoiceRequest, spoken: number) {
  // Inner apostrophes and hyphens keep a word whole, so "don't" is one word; digits and other
  // scripts are skipped.
  const found = [...refText.matchAll(/[A-Za-z]+(?:['’-][A-Za-z]+)*/g)];
  const words = found.map((match, index) => {
    // With scores 95, 40, 75 and five words, the last two words get 75 as well. Each word gets an
    // equal share of the time, and its `endIndex` is inclusive: "cat" at 4 ends at 6.
    const score = scores[Math.min(index, scores.length - 1)];
    return {
      refWord: match[0],
      startIndex: match.index,
      endIndex: match.index + match[0].length - 1,
      startTime: Math.round((spoken * index) / found.length),
      endTime: Math.round((spoken * (index + 1)) / found.length),
      score,
      phones: [...match[0].toLowerCase()].map((letter) => ({
        refPhone: letter,
        recPhone: letter,
        score,
        isError: score < 60,
      })),
    };
  });
  // Scores 95, 40 and 75 average 70. The divisor of at least 1 makes a text without words score 0,
  // not NaN.
  const overall = Math.round(words.reduce((sum, word) => sum + word.score, 0) / Math.max(words.length, 1));
  const rawWords = words.map(({ refWord, score }) => ({ word: refWord, score }));
  return {
    code: 0,
    coreType,
    engineName: engineType === 1 ? 'sorvex' : 'vendor',
    // Playing the recording speaks the sentence that was read.
    filePath: addClip({ duration: spoken, lines: [{ start: 0, end: spoken, text: refText }] }),
    overall,
    accuracy: overall,
    fluency: overall,
    integrity: overall,
    surveyScore: overall,
    rawJsonText: JSON.stringify({ overall, words: rawWords }),
    refText,
    requestId: String(Date.now()),
    totalTime: spoken,
    words,
  };
}
