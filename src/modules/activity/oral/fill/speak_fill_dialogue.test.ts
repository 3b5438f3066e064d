import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { OralDialogueActivity, VideoSubtitle } from '@/protocol/common';
import type { OralResult } from '../oral_result';
import { SpeakFillDialogue } from './speak_fill_dialogue';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Line n runs from n s to n.8 s. */
function setUp(lines = ['A', 'B'], maxAnswerTimes = 2, englishAnswer = 'Hi') {
  const subtitles = lines.map((english, n) => VideoSubtitle.from({ english, start: n * 1000, end: n * 1000 + 800 }));
  const submitted: unknown[] = [];
  const leave = vi.fn();
  const dialogue = new SpeakFillDialogue<string>(
    OralDialogueActivity.from({ subtitles, maxAnswerTimes, englishAnswer }),
    {
      submit: (_, { answerTime, isFinal }) => submitted.push([answerTime, isFinal]),
      giveFeedback: () => ['verdict'],
      scrollToEnd() {},
      leave,
    },
  );
  const play = (position: number) => dialogue.onVideoChanged({ isPlaying: true, position });
  const stop = () => dialogue.onVideoChanged({ isPlaying: false, position: 0 });
  return {
    dialogue,
    submitted,
    leave,
    play,
    stop,
    chat: () => dialogue.items.map((item) => (item.kind === 'subtitle' ? item.english : item.kind)).join(' '),
    watch() {
      play(0);
      stop();
      vi.advanceTimersByTime(1400);
    },
    answer(tryCount: number, isCorrect: boolean) {
      dialogue.didSetRecording(true);
      vi.advanceTimersByTime(500);
      dialogue.didSetRecording(false);
      dialogue.onResult({ tryCount, isCorrect } as OralResult);
    },
  };
}

test('lines follow the video; the rest, the stem and the record bar follow its stop, each once', () => {
  const { dialogue, chat, play, stop } = setUp(['A', '', '', 'B', 'C', 'D', 'E']);
  stop();
  expect([chat(), dialogue.phase]).toEqual(['A', 'watching']);
  for (const position of [0, 500, 900, 1000, 2000, 3000]) play(position);
  expect(chat()).toBe('A B');
  play(5000);
  expect(chat()).toBe('A B C D');

  stop();
  vi.advanceTimersByTime(699);
  expect(chat()).toBe('A B C D E');
  play(0);
  stop();
  vi.advanceTimersByTime(700);
  expect([chat(), dialogue.showBottomBar]).toEqual(['A B C D E stem', false]);
  vi.runAllTimers();
  expect([chat(), dialogue.showBottomBar]).toEqual(['A B C D E stem', true]);
});

test('a new recording brings the unanswered chat back, unless its result comes first', () => {
  const { dialogue, chat, watch, answer } = setUp(['A'], 5);
  watch();
  answer(1, false);
  expect([dialogue.phase, chat()]).toEqual(['scored', 'answeredSubtitle answeredStem feedback']);
  dialogue.didSetRecording(true);
  vi.advanceTimersByTime(120);
  expect([chat(), dialogue.isRebuilding]).toEqual(['A stem', true]);
  vi.advanceTimersByTime(60);
  expect(dialogue.isRebuilding).toBe(false);

  answer(2, false);
  dialogue.didSetRecording(true);
  dialogue.onResult({ tryCount: 3, isCorrect: false } as OralResult);
  vi.runAllTimers();
  expect([chat(), dialogue.isRebuilding]).toEqual(['answeredSubtitle answeredStem feedback', false]);
});

test.each([
  ['a correct answer', 2, 1, true, true],
  ['the last attempt', 2, 2, false, true],
  ['an attempt beyond the limit, after a failed scoring', 2, 3, false, true],
  ['a wrong answer without a limit', 0, 1, false, false],
])('%s ends the line', (_, limit, tryCount, isCorrect, isFinal) => {
  const { dialogue, submitted, watch, answer } = setUp(['A'], limit);
  watch();
  answer(tryCount, isCorrect);
  expect([dialogue.phase, submitted]).toEqual(['done', [[1, isFinal]]]);
});

test('a dialogue without subtitles asks after its video, and one without an answer lets the learner go on', () => {
  const silent = setUp([]);
  silent.watch();
  expect([silent.chat(), silent.dialogue.phase]).toEqual(['stem', 'answering']);

  const { dialogue, leave, watch } = setUp(['A'], 2, '');
  watch();
  dialogue.next();
  vi.runAllTimers();
  expect(leave).toHaveBeenCalledExactlyOnceWith(undefined);
});

test('the extra try is never final, and the learner leaves once, with its result', () => {
  const { dialogue, chat, submitted, leave, watch, answer } = setUp();
  watch();
  answer(1, true);
  expect(chat()).not.toContain('retry');
  vi.advanceTimersByTime(700);
  expect(chat()).toContain('retry');
  dialogue.retry();
  answer(2, false);
  expect(submitted).toEqual([
    [1, true],
    [2, false],
  ]);

  dialogue.next();
  dialogue.next();
  dialogue.retry();
  vi.advanceTimersByTime(299);
  expect([dialogue.showBottomBar, leave.mock.calls]).toEqual([false, []]);
  vi.runAllTimers();
  expect(leave.mock.calls).toEqual([[{ tryCount: 2, isCorrect: false }]]);
});
