/*
 * Checks where a lesson run starts and how its sequence, percentage, minutes and progress bar
 * follow from the cursor. Each lesson is written as a short text, which `parse` turns into modules
 * and `open` turns into a model whose `initData` has finished. The expectations then read the ids
 * in the sequence or the entry under the cursor. A fake host is set up before each test, and a
 * skip-oral choice has to be saved there before the model loads.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { Learner } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import {
  Activity,
  ActivityType,
  AdaptiveModel,
  OralDialogueActivity,
  RespOfSubmitUserAnswerV2,
  VideoStruct,
} from '@/protocol/common';
import { adaptiveResponse, lessonOf, moduleOf } from '../testing_lessons';
import { ActivityModel, type LessonRun } from './activity_model';
import { StudyType } from './resume_point';
import { saveSkipOralLesson } from './skip_oral_store';

const { startStudy, continueStudy, moduleStudy } = StudyType;

/** Modules are separated by "|"; a trailing "*" marks a module's last completed activity. */
function parse(text: string) {
  // Blanks are dropped, so an empty stretch between bars gives a module without activities. The
  // tests count on ids beginning with "oral" becoming oral activities.
  const modules = text.split('|').map((module) => {
    const ids = module.split(' ').filter(Boolean);
    const lastCompletedActivityId = ids.find((id) => id.endsWith('*'))?.slice(0, -1);
    return moduleOf(
      ids.map((id) => id.replace('*', '')),
      { lastCompletedActivityId },
    );
  });
  return lessonOf(modules);
}

/**
 * `skipOral` is not part of a run, so it is taken out and saved to the store, where `initData`
 * looks for it. The save uses the same default learner as the model.
 */
async function open(text: string, { skipOral, ...run }: Partial<LessonRun> & { skipOral?: boolean } = {}) {
  const data = run.data ?? parse(text);
  if (skipOral) await saveSkipOralLesson(data.id, new Learner());
  const model = new ActivityModel({ data, studyProgressId: 7n, isNew: true, enterFrom: 'test', ...run });
  await model.initData();
  return model;
}

const idsOf = (model: ActivityModel) => model.dataWrapper.activityList.map(({ activity }) => activity.id).join(' ');
const currentOf = (model: ActivityModel) => model.currentActivity()?.activity.id;

// `void` discards the result, because Vitest would run a function returned from `beforeEach` as a
// cleanup.
beforeEach(() => void fakeHost());

// An unfinished module ends the search for the resume point: in "a* b | c* d" the run goes on at b
// although c is done. A finished lesson or module starts over. The last row still starts at "oral"
// because a run with a `moduleIndex` ignores the saved choice.
it.each([
  ['a b* | c', { studyType: startStudy }, 'a'],
  ['a b* | c d', { studyType: continueStudy }, 'c'],
  ['a b* | c d* e', { studyType: continueStudy }, 'e'],
  ['a* b | c* d', { studyType: continueStudy }, 'b'],
  ['a b | c* d', { studyType: continueStudy }, 'a'],
  ['a b* | c d*', { studyType: continueStudy }, 'a'],
  ['a* oral | c* d', { studyType: continueStudy, skipOral: true }, 'd'],
  ['a* oral | c d', { studyType: continueStudy, skipOral: true }, 'c'],
  ['oral | c', { studyType: startStudy, skipOral: true }, 'c'],
  ['oral', { studyType: startStudy, skipOral: true }, undefined],
  ['a | b* c', { studyType: moduleStudy, moduleIndex: 1 }, 'c'],
  ['a | b c*', { studyType: moduleStudy, moduleIndex: 1 }, 'b'],
  ['a | oral c', { studyType: moduleStudy, moduleIndex: 1, skipOral: true }, 'oral'],
])('"%s" opened with %o starts at %s', async (lesson, run, expected) => {
  expect(currentOf(await open(lesson, run))).toBe(expected);
});

it('keeps the cursor on its entry when oral practice is skipped, and drops emptied modules', async () => {
  // The cursor starts on oral2, at rank 3. oral1 is also behind it but in another module, so it
  // goes and the rank falls to 2. Module 2 held only oral4 and vanishes, while the last module
  // keeps index 3.
  const model = await open('oral1 a* | oral2 b oral3 | oral4 | c', { studyType: continueStudy });
  model.onSkipOral();
  expect(idsOf(model)).toBe('a oral2 b c');
  expect([currentOf(model), model.rank]).toEqual(['oral2', 2]);
  expect([...model.dataWrapper.moduleDataMap.keys()]).toEqual([0, 1, 3]);
});

describe('adaptive exercises', () => {
  // The cursor is on a. Inserted entries take the module of the entry they follow: a's module 0,
  // or c's module 1 at the end.
  it.each([
    [AdaptiveModel.ADAPTIVE_MODEL_NEXT, 'a x y b c', 0],
    [AdaptiveModel.ADAPTIVE_MODEL_END, 'a b c x y', 1],
  ])('with model %i give "%s"', async (adaptive, expected, moduleIndex) => {
    const model = await open('a b | c');
    expect(await model.trySelfAdaption(adaptiveResponse(adaptive, 'x', 'y'))).toBe(true);
    expect(idsOf(model)).toBe(expected);
    expect(model.dataWrapper.activityList.filter(({ isNormal }) => !isNormal)).toMatchObject([
      { moduleIndex },
      { moduleIndex },
    ]);
  });

  // The first response carries an exercise but is refused for its error number. In the second,
  // filtering leaves nothing to insert, so a stays last and the button still offers to finish.
  it('are ignored after an error, and oral ones while oral practice is skipped', async () => {
    const model = await open('a', { skipOral: true });
    const { adaptiveExercises } = adaptiveResponse(AdaptiveModel.ADAPTIVE_MODEL_NEXT, 'x');
    expect(await model.trySelfAdaption(RespOfSubmitUserAnswerV2.from({ errNo: 1, adaptiveExercises }))).toBe(false);
    expect(await model.trySelfAdaption(adaptiveResponse(AdaptiveModel.ADAPTIVE_MODEL_NEXT, 'oral'))).toBe(false);
    expect(model.nextButtonText()).toBe('完成学习');
  });
});

it('rounds the percentage exactly, and the minutes of each module separately', async () => {
  // The cursor is at index 7 of 25 entries, exactly 28 percent. The minutes are 8.5 and 0.5,
  // rounded up to 9 and 1; rounding their sum would give 9.
  const ids = Array.from({ length: 24 }, (_, i) => (i === 6 ? 'last*' : `a${i}`));
  const model = await open(`${ids.join(' ')} | z`, { studyType: continueStudy });
  expect(model.calActivityPercent()).toBe(28);
  // 17 half-minutes and one more.
  expect(model.calRemainMinutes()).toBe(9 + 1);
});

// An empty earlier module counts as unfinished, since it has no last activity to match.
it.each([
  ['a* | b* | c', true],
  ['a* | b | c', false],
  ['a* | | c', false],
])('a run of the third module of "%s" completes the lesson: %s', async (lesson, expected) => {
  expect((await open(lesson, { studyType: moduleStudy, moduleIndex: 2 })).canShowResult()).toBe(expected);
});

it('keeps the oral practice that another user of this phone has skipped', async () => {
  const skipOral = { skipOral: 'L1@LESSON_TYPE_MAIN', skipOralUser: '8' };
  // Replaces the host from `beforeEach` with one whose saved choice belongs to user 8.
  fakeHost({}, { preferences: skipOral });
  expect(currentOf(await open('oral | c'))).toBe('oral');
});

it('fills the bar by module, leaving room for a conclusion video', async () => {
  // c is the third of four entries in its module, hence 0.75; e does not count.
  expect((await open('a b* c d | e', { studyType: continueStudy })).moduleProgress()).toBe(0.75);
  expect((await open('a')).moduleProgress()).toBe(0.5);
  const oralDialogueActivity = OralDialogueActivity.from({ conclusionVideo: new VideoStruct() });
  const dialogue = Activity.from({ type: ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE, oralDialogueActivity });
  // The text is ignored because `data` is given. This is also a lone activity, but its conclusion
  // video moves the bar from 0.5 to 0.95.
  expect((await open('', { data: lessonOf([moduleOf([dialogue])]) })).moduleProgress()).toBe(0.95);
});
