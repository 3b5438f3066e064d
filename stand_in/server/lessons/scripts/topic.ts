/** A short lesson made from its title, for the lessons of the course that have no script of their own. */
import type { Scene } from '../../cast';
import {
  audioChoice,
  cloze,
  matching,
  module,
  oralDialogue,
  readAfter,
  type Script,
  sceneVideo,
  sentenceCard,
  teachingVideo,
  textChoice,
  voicedText,
  wordCard,
} from '../builders';
import type { Line } from '../builders/activities';
import type { Bilingual } from '../builders/markup';

/**
 * Builds a complete small lesson from a bilingual title, with the titles of other lessons as wrong
 * answers. One word of the title is picked for the board, the word card and the spoken blank, and
 * a second pick serves the cloze. The variant number settles everything that differs in layout, so
 * equal arguments give an equal script. The first person of a scene asks; the second answers and
 * is the learner's role.
 */
const SCENES: Scene[] = [
  { place: 'cafe', people: ['Lucy', 'Ben'] },
  { place: 'classroom', people: ['Mia', 'Tom'] },
  { place: 'cafe', people: ['Tom', 'Lucy'] },
  { place: 'classroom', people: ['Ben', 'Mia'] },
];

/**
 * Shared by every lesson built here, so mastery of it carries over from one such lesson to the
 * next.
 */
const MEANING = '理解常用表达';
const SAYING = '听说常用表达';

/**
 * Of equally long words the first wins: "Nice to Meet You" gives "Nice". A text without a Latin
 * letter or apostrophe throws, as there is no match to reduce.
 */
const longestWord = (text: string) =>
  text.match(/[a-z']+/gi)!.reduce((longest, word) => (word.length > longest.length ? word : longest));

/**
 * @param others titles of other lessons, which serve as the wrong answers
 * @param variant picks the scene and the position of the right answer
 */
export function topicScript(title: Bilingual, others: readonly Bilingual[], variant: number): Script {
  const [english, chinese] = title;
  // The variant must be a whole number from 0 up; 6 picks index 2.
  const scene = SCENES[variant % SCENES.length];
  const [asker, friend] = scene.people;
  const question: Line = [asker, "What's the lesson today?", '今天上什么课？'];
  const word = longestWord(english);
  // The plain search cannot hit the inside of an earlier word, since that word would be longer.
  // The cloze word below may be shorter, hence its word boundaries: in "Nowhere, here we go" it is
  // "here", which "Nowhere" also contains.
  const blanked: Bilingual = [english.replace(word, '[$&]'), chinese];
  // A cloze puts a space after each blank, which looks wrong before a punctuation mark.
  const clozeWord = longestWord(english.replace(/[a-z']+[^a-z' ]/gi, '').match(/[a-z].*/i)?.[0] ?? english);
  const explanation = `${english} 的意思是“${chinese}”。`;
  const options = (language: 0 | 1, rightAt: number) => {
    const texts = others.map((other) => other[language]);
    // With three other titles there are four slots, so variant 6 puts the right text at 2 and, one
    // further, at 3 in the audio choice. The splice alters the fresh array from map, not the
    // caller's titles.
    texts.splice(rightAt % (others.length + 1), 0, `✓${title[language]}`);
    return texts;
  };
  // The matching pairs are keyed by English title, so a duplicate among the others would replace
  // an earlier pair.
  return {
    scene,
    goal: `说“${chinese}”`,
    modules: [
      module(
        'scene',
        `${asker} 和 ${friend} 聊起今天的课`,
        sceneVideo(scene, [
          question,
          [friend, `*${english}*`, `*${chinese}*`, { key: 'sentence' }],
          [asker, "Great! Let's go.", '太好了！我们走吧。'],
        ]),
      ),
      module(
        'explain',
        '跟 Emma 老师学习今天的表达',
        teachingVideo(
          [
            ['Here is our topic today.', '这是我们今天的话题。', { board: word }],
            ['Listen and say it after me.', '听一听，跟我说。', { board: word }],
            [english, chinese, { board: word }],
          ],
          [voicedText('Listen and say it after me.'), wordCard(word, title), sentenceCard(title)],
        ),
      ),
      module(
        'sentence',
        '听懂、读懂、说出来',
        textChoice({ ask: [english, '它是什么意思？'], options: options(1, variant), point: MEANING, explanation }),
        audioChoice({
          ask: ['', `哪一个是“${chinese}”`],
          options: options(0, variant + 1),
          point: SAYING,
          explanation,
        }),
        cloze({
          fill: [english.replace(new RegExp(`\\b${clozeWord}\\b`), '[$&]'), chinese],
          spare: others.map(([other]) => longestWord(other)).filter((spare) => spare !== clozeWord),
          point: MEANING,
          explanation,
        }),
        matching({
          intro: '把英文和它的意思配成对。',
          pairs: Object.fromEntries([title, ...others]),
          point: MEANING,
          explanation,
        }),
        readAfter({ say: title, point: SAYING }),
      ),
      module('dialogue', `扮演 ${friend}，说出今天的话题`, oralDialogue(scene, { lines: [question], say: blanked })),
    ],
  };
}
