/*
 * Runs spoken results through ReportChivoxResult and checks the score, the tips and that their
 * clips can be found. The readings of a test go through one learner, so later answers can depend
 * on earlier ones.
 */
import { expect, test } from 'vitest';
import { AudioAnswer } from '@/protocol/common';
import { findClip } from '../clips';
import { testLearner } from '../testing';

/**
 * "Try" and "try" differ only in case, so the expected tips show that a repeated word is listed
 * once, in lower case.
 */
const reading = (score: number) => {
  const words = ['Try', 'the', 'jacket', 'try'].map((word) => ({ word, score }));
  return { audioAnswer: AudioAnswer.from({ sorvexResultJson: JSON.stringify({ overall: score, words }) }) };
};

test('weak words get word tips and phoneme tips in turn, with clips that play; a good reading gets none', () => {
  const { ask } = testLearner();
  // The order matters: the first weak reading must bring word tips and the next weak one phoneme
  // tips.
  const [words, good, phonemes] = [40, 90, 40].map((score) => ask('ReportChivoxResult', reading(score)));

  expect(words).toMatchObject({ isCorrect: false, score: 40 });
  expect(words.wordTips.map(({ word }) => word)).toEqual(['try', 'the', 'jacket']);
  expect(findClip(words.wordTips[0].audio.vid)).toBeDefined();
  expect(good).toMatchObject({ isCorrect: true, wordTips: [], singleWordTip: { phonemeTips: [] } });
  expect(phonemes.wordTips).toEqual([]);
  expect(findClip(phonemes.singleWordTip.phonemeTips[0].video.vid)).toBeDefined();
});

test('an unreadable result is refused', () => {
  const audioAnswer = AudioAnswer.from({ chivoxResultJson: '{' });
  expect(testLearner().ask('ReportChivoxResult', { audioAnswer }).errNo).not.toBe(0);
});
