/*
 * Checks through the app's own operations that the partner switch reaches the map and that
 * previewed lessons exist.
 */
import { expect, it } from 'vitest';
import { testLearner } from '../testing';

it('hides the study partners on the map while they are switched off', () => {
  const { ask } = testLearner();
  const state = () => [ask('CompanionIntro').isOpen, ask('HomeV2').mapCompanions.companionPoss.length > 0];
  // The first value is the setting, the second whether the map shows any partner.
  expect(state()).toEqual([true, true]);
  ask('StudyCompanionSwitch', { open: false });
  expect(state()).toEqual([false, false]);
});

it('offers preview lessons that can be played', () => {
  const { ask } = testLearner();
  const { previewLessons } = ask('GetMyTabInfo').userLessonPreview;
  // Four zeros also prove that four lessons were offered.
  expect(previewLessons.map(({ lessonId }) => ask('GetCMSLessonDetail', { lessonId }).errNo)).toEqual([0, 0, 0, 0]);
});
