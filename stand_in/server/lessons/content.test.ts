/*
 * Holds the lesson content against what it depends on: the activity kinds, the drawings, the clips
 * and the dictionary. `textsUnder` walks the scripts, the follow-ups and the sample lesson and
 * gathers strings by field name, so new content is covered once it stands under a matching name.
 * The picture, clip and word tests compare the offenders with an empty list, so a failure prints
 * them. The remaining tests check what is derived: times, text positions and the order of tiles.
 */
import { expect, test } from 'vitest';
import { findClip } from '../clips';
import { findDrawing } from '../drawings';
import { lookUp } from '../words/dictionary';
import { taughtWords } from '../words/taught';
import { activitiesOf, cloze, followUps, questionsOf } from './builders';
import { oralFields } from './builders/markup';
import { allScripts } from './catalog';
import { activityKinds, kindOf } from './kinds';
import { sampleActivity, sampleLesson } from './samples';
import { tryItOn } from './scripts/try_it_on';

/** Every text in the lessons that stands under a field name that matches. */
function textsUnder(fields: RegExp): string[] {
  const texts: string[] = [];
  // `JSON.stringify` serves only as a walker: its callback sees each key at any depth, and the
  // resulting string is dropped. A bigint has to become null, as it would throw otherwise.
  JSON.stringify([allScripts(), [...followUps.values()], sampleLesson()], (key, value) => {
    // Wrapping and flattening treats 'a' and ['a', 'b'] alike. Array items are visited under '0',
    // '1' and so on, so they must be taken here, at the named field.
    if (fields.test(key)) texts.push(...[value].flat().filter((one) => typeof one === 'string'));
    return typeof value === 'bigint' ? null : value;
  });
  // A pattern that matches nothing would let the tests below pass without checking anything.
  expect(texts).not.toEqual([]);
  return texts;
}

test('the current lesson has an activity of every kind, and no lesson uses an id twice', () => {
  expect(new Set(activitiesOf(tryItOn).map(kindOf))).toEqual(new Set(activityKinds));
  for (const script of allScripts()) {
    // The set merges an activity that both lists hold, so only two different objects with one id
    // make the sizes differ.
    const activities = new Set([...activitiesOf(script), ...questionsOf(script)]);
    expect(new Set([...activities].map(({ id }) => id)).size).toBe(activities.size);
  }
});

test('every picture is drawn and every clip is registered', () => {
  const pictures = textsUnder(/^(url|imageUri|iconImageUrl)$/).map((url) => /([^/]+)\.svg$/.exec(url)![1]);
  expect(pictures.filter((id) => !findDrawing(id))).toEqual([]);
  expect(textsUnder(/^vid$/).filter((vid) => !findClip(vid)?.lines?.length)).toEqual([]);
});

test('the dictionary has every English word that the lessons and its own examples show', () => {
  const shown = textsUnder(/^(text|english.*|exampleSentences|stems|word)$/).map((text) =>
    text.startsWith('[{')
      ? JSON.parse(text)
          .map((run: { insert: string }) => run.insert)
          .join('')
      : text,
  );
  const examples = taughtWords.flatMap(({ examples, phrases, synonyms }) =>
    [...examples, ...phrases, ...Object.values(synonyms)].flat(),
  );
  const words = new Set([...shown, ...examples].flatMap((text) => text.match(/[a-z']+/gi) ?? []));
  const fragments = 'ja ck et ge com ta ble con fer wr p r e er ing biger'.split(' ');
  expect([...words].filter((word) => !lookUp(word) && !fragments.includes(word))).toEqual([]);
});

test('a video says what its subtitles show, and ends a second or more after them', () => {
  const { video, subtitles } = sampleActivity('scene_video').sceneVideoActivity;
  const { lines, duration } = findClip(video.vid)!;
  expect(lines!.map(({ start, end, text }) => [start, end, text])).toEqual(
    subtitles.map(({ start, end, english }) => [start, end, english]),
  );
  expect(duration - subtitles.at(-1)!.end).toBeGreaterThanOrEqual(1000);
});

test('key words and special words are located in the written and in the spoken sentence', () => {
  const { keyWords, specialWords } = oralFields('*Size* {41|forty-one} or {42|forty-two}, [please]?');
  expect(keyWords.map((one) => 'Size 41 or 42, please?'.slice(one.startIndex, one.endIndex))).toEqual([
    'Size',
    'please',
  ]);
  // In 'Size 41 or 42, please?' the second number fills 11 and 12; in 'Size forty-one or
  // forty-two, please?' it fills 18 to 26. Ends are exclusive.
  expect(specialWords[1]).toMatchObject({
    originalStartIndex: 11,
    originalEndIndex: 13,
    englishStartIndex: 18,
    englishEndIndex: 27,
  });
});

test('two blanks with the same solution get a tile each', () => {
  const { options, answer } = cloze({ fill: ['[on] [it] [on]', ''], spare: ['at'] }).exerciseActivity.exercise
    .bankedCloze;
  expect(options.map(({ text }) => text)).toEqual(['at', 'it', 'on', 'on']);
  // Indexes into the sorted options: the first 'on' takes tile 2, 'it' takes 1, and the second
  // 'on' takes the remaining 3.
  expect(answer).toEqual([2, 1, 3]);
});
