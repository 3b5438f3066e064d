import { expect, it } from 'vitest';
import { UIUtil } from '@/infra/util/ui_util';
import { VocabularyProfile } from '@/protocol/common';
import '@/toolkit/testing';
import { explainStyle, rowHeight } from './row_metrics';
import { WordSections } from './word_sections';
import { rowsOf, WordsBookListModel } from './words_book_list_model';

it.each([
  [new Date(2021, 2, 7, 0, 0), '今天'],
  [new Date(2021, 2, 6, 15, 0), '昨天'],
  [new Date(2021, 2, 6, 0, 0), '2021.3.6'],
  [new Date(2020, 2, 7, 9, 0), '2020.3.7'],
])('a word collected at %s is listed under %s', (time, title) => {
  const profile = VocabularyProfile.from({ favorTime: BigInt(time.getTime()) });
  expect(new WordsBookListModel(profile, new Date(2021, 2, 7, 9, 0)).dateString).toBe(title);
});

it('groups by letter regardless of case, and leaves out other spellings', () => {
  const spells = ['zoo', '3D', 'Bob', 'apple', "'em", '', '你好', 'ßig', 'Apricot'];
  const sections = new WordSections(rowsOf(spells.map((spell) => VocabularyProfile.from({ spell }))), true, () => 1);
  expect(sections).toMatchObject({ titles: ['A', 'B', 'Z'], starts: [0, 2, 3] });
  expect(sections.rows.map((row) => [row.data.spell, row.sectionTitle, row.isSectionLast])).toEqual([
    ['apple', 'A', false],
    ['Apricot', undefined, true],
    ['Bob', 'B', true],
    ['zoo', 'Z', true],
  ]);
});

it.each([
  '',
  'n. 夹克',
  'n. 夹克\nv. 穿上\n\nadj. 短',
  'n. 夹克；短上衣，（书的）护封 '.repeat(5),
  'internationalization considerations notwithstanding, '.repeat(3).trim(),
  'w'.repeat(80),
])('predicts the height that the browser gives %j', (text) => {
  const { height } = UIUtil.getTextWidth({ text, textStyle: explainStyle, maxWidth: 343 });
  expect(rowHeight(text, 343)).toBe(height + 62);
});
