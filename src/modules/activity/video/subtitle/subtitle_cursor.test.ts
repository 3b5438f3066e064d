import { beforeAll, expect, it } from 'vitest';
import { debugPrinter } from '@/platform';
import { Activity, ExerciseOptionV2, ExerciseTypeV2, SingleTextChoiceExercise } from '@/protocol/common';
import { exerciseOf } from '../../testing_lessons';
import { lineOf } from '../testing_videos';
import { SubtitleCursor } from './subtitle_cursor';

beforeAll(() => {
  debugPrinter.print = () => {};
});

it('includes both ends of a line, keeps the current one, and otherwise takes the last that matches', () => {
  const lines = [lineOf(0, 0, 'unset'), lineOf(100, 300, 'a'), lineOf(200, 400, 'b')];
  const cursor = new SubtitleCursor();
  const seen = [0, 100, 250, 300, 301, 401, 250].map((position) => {
    cursor.moveTo(position, lines);
    return cursor.current?.english;
  });
  expect(seen).toEqual([undefined, 'a', 'a', 'a', 'b', undefined, 'b']);
});

function choiceOf(id: string): Activity {
  const activity = exerciseOf(id);
  const options = [new ExerciseOptionV2()];
  activity.exerciseActivity.exercise.singleTextChoice = SingleTextChoiceExercise.from({ options });
  return activity;
}

it("returns a line's first question each time the line is left, if it can be posed", () => {
  const lines = [
    lineOf(0, 100, 'a', { questions: [choiceOf('first'), choiceOf('second')] }),
    lineOf(200, 300, 'b', { questions: [new Activity(), choiceOf('third')] }),
  ];
  const cursor = new SubtitleCursor();
  const posed = [50, 100, 101, 250, 50, 250].map((position) => cursor.moveTo(position, lines)?.id);
  expect(posed).toEqual([undefined, undefined, 'first', undefined, undefined, 'first']);
});

it.each(['EXERCISE_TYPE_SINGLE_CHOICE', 'EXERCISE_TYPE_SELECT_ANY', 'EXERCISE_TYPE_READ_AFTER'] as const)(
  'passes over a question without content: %s',
  (type) => {
    const question = exerciseOf('empty');
    question.exerciseActivity.exercise.exerciseType = ExerciseTypeV2[type];
    const cursor = new SubtitleCursor();
    cursor.current = lineOf(0, 100, 'a', { questions: [question] });
    expect(cursor.leave()).toBeUndefined();
  },
);

it.each([
  [['Hi there', 'Good morning', 'How are you'], ['Good']],
  [['Hi there', 'Hi there', '', 'key point', 'Good morning'], ['Good']],
  [['Hi there', 'Hello', 'How are you'], []],
])('finds the word for the lookup hint in %j', (texts, words) => {
  const cursor = new SubtitleCursor();
  const found = texts.flatMap((text) => {
    cursor.current = lineOf(0, 1, text, { keyPoint: text === 'key point' ? text : undefined });
    return cursor.countLine() ?? [];
  });
  expect(found).toEqual(words);
});
