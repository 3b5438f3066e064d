/** "A Smaller Size": comparing shoes. */
import type { Scene } from '../../cast';
import {
  audioChoice,
  cloze,
  grammarCard,
  listenAndRepeat,
  matching,
  module,
  notes,
  oralCloze,
  oralDialogue,
  picture,
  pictureChoice,
  readAfter,
  type Script,
  sceneVideo,
  sentenceCard,
  spelling,
  teachingVideo,
  textChoice,
  voicedText,
  withFollowUp,
  wordCard,
} from '../builders';

/**
 * Supplies a lesson about finding shoes that fit, as data built once at load. A video raises the
 * problem of a wrong size, the teacher and the notes explain comparatives, and exercises lead up
 * to a role play in the same shop. The scene object is shared by the video, the dialogue and the
 * script, so the speakers named in the lines have to be its two people. Answers are collected by
 * the point constants below, across modules.
 */
const scene: Scene = { place: 'shoe-shop', people: ['Tom', 'Mia'] };

/**
 * Shared by five exercises in three modules, from the question inside the video to the oral cloze
 * in the last module. The video question leaves the streak alone, but its result still counts
 * towards this point.
 */
const SHOES = '鞋袜和尺码';
/**
 * The unit review uses the same text as a literal, so the two must change together. A wrong cloze
 * followed by three right first tries, one of them the follow-up, gives (-15 + 25 + 25 + 25) / 4 =
 * 15.
 */
const COMPARING = '形容词比较级';
/**
 * Practised by one audio choice and one spoken repetition. Speech passes from a score of 60, so a
 * 59 counts as wrong: with a right first choice the point gains (25 - 15) / 2 = 5.
 */
const DO_YOU_HAVE = 'Do you have …? 句型';

/**
 * The question in the video asks about the first shoes, so it has to come after the line that
 * calls them too big. With its two tries, a right second answer still counts, but adds 10 instead
 * of 25 to the average. The teacher's last line announces the notes, which therefore follow
 * directly. The follow-up names the same point as its cloze; if it goes unanswered it has no
 * result and leaves the average alone. The picture choice leaves its English question empty, so
 * the word is heard and not read.
 */
export const smallerSize: Script = {
  scene,
  goal: '买到尺码合适的鞋',
  modules: [
    module(
      'scene',
      'Tom 看中的鞋太大了，怎么办？',
      sceneVideo(scene, [
        ['Mia', 'How are the shoes?', '这双鞋怎么样？'],
        ['Tom', 'They are nice, but too big.', '挺好看的，就是太大了。'],
        ['Tom', '*Do you have* a smaller size?', '*有*小一号的*吗*？', { key: 'sentence' }],
        ['Mia', 'Yes. Here is a size {41|forty-one}.', '有。这双是 41 码的。'],
        [
          'Tom',
          'These are very *comfortable*!',
          '这双很*舒服*！',
          {
            key: 'word',
            question: textChoice({
              ask: ['How were the first shoes?', '第一双鞋怎么样？'],
              options: ['✓Too big', 'Too small', 'Too old'],
              tries: 2,
              point: SHOES,
            }),
          },
        ],
        ['Mia', "Great. I'll get you a box.", '太好了。我去给你拿个盒子。'],
      ]),
    ),
    module(
      'explain',
      '跟 Emma 老师学习比较级',
      teachingVideo([
        ['Today we compare things.', '今天我们来学比较。', { board: 'small → smaller' }],
        ['Small becomes *smaller*.', 'small 变成 *smaller*。', { key: 'grammar', board: 'small → smaller' }],
        [
          'Big becomes bigger. Write the last letter twice.',
          'big 变成 bigger，最后一个字母要写两遍。',
          { board: 'big → bigger' },
        ],
        ["Now let's look at the notes.", '现在我们来看看笔记。', { board: 'big → bigger' }],
      ]),
      notes(
        [
          '说“更小”“更大”，要用形容词的比较级。',
          grammarCard(
            '形容词比较级',
            '短的形容词一般在词尾加 *-er*：small → small*er*。',
            { picture: 'chart-sizes' },
            'big 这样的词要双写最后一个字母：big → big*ger*。',
          ),
        ],
        [picture('shoes'), voicedText('These *shoes* are too big.'), wordCard('size'), wordCard('comfortable')],
        [
          sentenceCard(
            ['*Do you have* a smaller size?', '*有*小一号的*吗*？'],
            ['*Do you have* it in black?', '这款有黑色的吗？'],
          ),
        ],
      ),
    ),
    module(
      'vocabulary',
      '鞋袜和尺码怎么说',
      pictureChoice({
        intro: '听一听，选出你听到的东西。',
        ask: ['', '你听到的是哪一个？'],
        audio: 'boots',
        options: ['shoes', 'socks', '✓boots', 'bag'],
        point: SHOES,
        tip: '它比普通的鞋高，冬天常穿。',
        explanation: 'boots 是靴子。鞋和袜子成双成对，所以常用复数。',
      }),
      spelling({
        intro: '这个单词有点长，分成几段来拼。',
        spell: ['[com][for][ta]ble', '舒服的'],
        spare: ['con', 'fer'],
        point: SHOES,
        explanation: 'comfortable：舒服的。comfort 是“舒适”。',
      }),
      matching({
        intro: '把单词和它的意思配成对。',
        pairs: { size: '尺码', socks: '袜子', boots: '靴子', comfortable: '舒服的' },
        point: SHOES,
      }),
    ),
    module(
      'grammar',
      '更大还是更小',
      withFollowUp(
        cloze({
          intro: '选词填空，把句子补充完整。',
          picture: 'boots',
          fill: ['These boots are [too] small. I need a [bigger] size.', '这双靴子太小了。我需要大一号的。'],
          spare: ['to', 'smaller'],
          point: COMPARING,
          tip: '太小了，就要换更大的。',
          explanation: 'too small 是“太小”，所以需要 a bigger size。',
        }),
        'next',
        textChoice({
          intro: '再来一道类似的题。',
          ask: ['This hat is too big. I need a ____ one.', '这顶帽子太大了。我需要一顶小一点的。'],
          options: ['bigger', '✓smaller'],
          point: COMPARING,
          explanation: '太大了，就要换更小的：smaller。',
        }),
      ),
      textChoice({
        ask: ['', 'big 的比较级怎么写？'],
        options: ['biger', 'more big', '✓bigger'],
        point: COMPARING,
        tip: '注意最后一个字母。',
        explanation: 'big 要先双写 g，再加 -er。',
      }),
      readAfter({
        say: ['Size {41|forty-one} is *smaller* than size {42|forty-two}.', '41 码比 42 码小。'],
        point: COMPARING,
        aiTip: '读 than 的时候，舌尖要轻触上齿',
      }),
    ),
    module(
      'dialogue',
      '扮演 Tom，换一双合脚的鞋',
      audioChoice({
        ask: ['', '袜子太小了，你该怎么问？'],
        picture: 'socks',
        options: ['✓Do you have a bigger size?', 'Where is the box?'],
        point: DO_YOU_HAVE,
        explanation: '想要大一号的，就问 Do you have a bigger size?',
      }),
      listenAndRepeat({
        intro: '仔细听，然后复述你听到的句子。',
        hear: 'Do you *have* it in *black*?',
        point: DO_YOU_HAVE,
      }),
      oralCloze({ say: ['These shoes are very [comfortable].', '这双鞋很舒服。'], point: SHOES }),
      oralDialogue(scene, {
        lines: [
          ['Mia', 'How are the shoes?', '这双鞋怎么样？'],
          ['Tom', 'They are nice, but too big.', '挺好看的，就是太大了。'],
          ['Mia', 'Oh, I see.', '哦，我明白了。'],
        ],
        say: ['Do you have a [smaller] [size]?', '有小一号的吗？'],
      }),
    ),
  ],
};
