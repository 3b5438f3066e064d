/** "A Gift for Mum": asking for advice and making suggestions. */
import type { Scene } from '../../cast';
import {
  audioChoice,
  cloze,
  grammarCard,
  matching,
  module,
  notes,
  oralCloze,
  oralDialogue,
  picture,
  pictureChoice,
  poll,
  readAfter,
  type Script,
  sceneVideo,
  sentenceCard,
  spelling,
  teachingVideo,
  textChoice,
  voicedText,
  wordCard,
} from '../builders';

/**
 * Supplies the content of one lesson as plain data: a shop scene in which a gift is bought, a
 * teaching part, two sets of exercises and a role play. The builder calls run once, when the
 * module loads, and nothing here changes afterwards. The parts lean on each other: phrases met in
 * the video are explained by the teacher, practised in exercises and then spoken in the dialogues.
 * This one scene object serves the video, both dialogues and the script itself, and the unit
 * review borrows it too, so a new place or cast changes all of them.
 */
const scene: Scene = { place: 'flower-shop', people: ['Ben', 'Lucy'] };

/**
 * Mastery is stored under the text of a point, so the four exercises that share this constant are
 * averaged into one change. Three right first tries and one right second try give (25 + 25 + 25 +
 * 10) / 4, rounded to 21.
 */
const GIFTS = '礼物词汇';
/**
 * Practised twice, by the read-after inside the teaching video and by the cloze. One right first
 * try and one wrong answer give (25 - 15) / 2, a gain of 5.
 */
const LOOKING_FOR = "I'm looking for … 句型";
/**
 * The unit review repeats this text as a literal. Change both together, or the review will track a
 * separate point with its own starting value.
 */
const HOW_ABOUT = 'How about …? 提建议';

/**
 * What Lucy buys in the video is the answer to the first picture choice, so the flowers must stay
 * the same in both. The poll marks no right option and names no point; its shares add up to 100.
 * In the cloze, "for" fills two blanks, and the learner may swap those tiles, because judging also
 * accepts a tile whose text equals that of the expected one. In both dialogues the lines end with
 * Ben, so that the sentence to say is Lucy's reply.
 */
export const giftForMum: Script = {
  scene,
  goal: '为家人挑选礼物',
  modules: [
    module(
      'scene',
      'Lucy 要给妈妈挑一份生日礼物',
      sceneVideo(scene, [
        ['Ben', 'Good morning!', '早上好！'],
        ['Lucy', "Morning! I'm looking for a gift.", '早！我想买一份礼物。'],
        [
          'Lucy',
          "It's my mum's *birthday* today.",
          '今天是我妈妈的*生日*。',
          {
            key: 'word',
            question: poll({
              ask: ['What would you give your mum?', '你会送妈妈什么？'],
              shares: { Flowers: 46, 'A scarf': 19, 'A cake': 35 },
            }),
          },
        ],
        ['Ben', '*How about* these red flowers?', '这些红色的花*怎么样*？', { key: 'sentence' }],
        ['Lucy', "They're beautiful! How much are they?", '真漂亮！多少钱？'],
        ['Ben', "{80|Eighty} yuan. I'll wrap them for you.", '80 元。我帮你包起来。'],
      ]),
    ),
    module(
      'explain',
      '跟 Emma 老师学习怎样提建议',
      teachingVideo(
        [
          ['First, say what you need.', '先说出你需要什么。', { board: "I'm looking for …" }],
          [
            "I'm looking for a gift.",
            '我想买一份礼物。',
            {
              board: "I'm looking for …",
              question: readAfter({ say: ["I'm *looking* for a *gift*.", '我想买一份礼物。'], point: LOOKING_FOR }),
            },
          ],
          [
            'To give an idea, say *how about*.',
            '想提建议，就说 *how about*。',
            { key: 'grammar', board: 'How about …?' },
          ],
          ['How about a cake?', '蛋糕怎么样？', { board: 'How about a cake?' }],
        ],
        [
          voicedText('How about *a cake*?'),
          grammarCard(
            'How about …?',
            '后面可以接名词：How about *a scarf*?',
            '接动词时要用 -ing 形式：How about *buying* flowers?',
          ),
        ],
        [
          sentenceCard(
            ["*I'm looking for* a gift.", '*我想买*一份礼物。'],
            ["*I'm looking for* a watch for my dad.", '我想给爸爸买一块手表。'],
          ),
        ],
      ),
      notes(
        ['挑礼物时，这几个词很有用。', picture('gift'), wordCard('gift'), wordCard('wrap')],
        [picture('scarf'), wordCard('scarf')],
      ),
    ),
    module(
      'vocabulary',
      '常见的礼物',
      pictureChoice({
        ask: ['What does Lucy buy?', 'Lucy 买了什么？'],
        options: ['cake', 'watch', 'scarf', '✓flowers'],
        point: GIFTS,
        tip: '想一想她去的是什么店。',
        explanation: 'Lucy 给妈妈买了红色的花：red flowers。',
      }),
      audioChoice({
        intro: '看图，选出正确的读音。',
        ask: ['What is this?', '这是什么？'],
        picture: 'watch',
        options: ["It's a cake.", "It's a scarf.", "✓It's a watch."],
        point: GIFTS,
        explanation: '图中是一块手表，英语是 watch。',
      }),
      spelling({
        spell: ['[wr][a][p]', '包，包装'],
        spare: ['r', 'e'],
        point: GIFTS,
        tip: '第一个字母不发音。',
        explanation: 'wrap：包装。开头的 w 不发音。',
      }),
      matching({
        intro: '把单词和它的意思配成对。',
        pairs: { gift: '礼物', scarf: '围巾', birthday: '生日' },
        point: GIFTS,
        explanation: 'birthday 由 birth（出生）和 day（日子）组成。',
      }),
    ),
    module(
      'sentence',
      '说出需要，提出建议',
      textChoice({
        ask: ['How about ____ her a cake?', '给她买个蛋糕怎么样？'],
        picture: 'cake',
        options: ['buy', '✓buying', 'to buy'],
        point: HOW_ABOUT,
        tip: 'about 是介词。',
        explanation: 'How about 后面的动词要用 -ing 形式。',
      }),
      cloze({
        intro: '选词填空，把句子补充完整。',
        fill: ["I'm [looking] [for] a gift [for] my mum.", '我想给妈妈买一份礼物。'],
        spare: ['at', 'look'],
        point: LOOKING_FOR,
        explanation: 'look for 是“寻找”，for my mum 是“给我妈妈”。',
      }),
      oralCloze({
        say: ['[How] [about] a red scarf?', '红色的围巾怎么样？'],
        point: HOW_ABOUT,
      }),
    ),
    module(
      'dialogue',
      '扮演 Lucy，买下礼物',
      oralDialogue(scene, {
        lines: [['Ben', 'Good morning! Can I help you?', '早上好！需要帮忙吗？']],
        say: ["I'm [looking] [for] a gift.", '我想买一份礼物。'],
      }),
      oralDialogue(scene, {
        lines: [
          ['Ben', 'How about these red flowers?', '这些红色的花怎么样？'],
          ['Lucy', "They're beautiful! I'll take them.", '真漂亮！我买了。'],
          ['Ben', 'Anything else?', '还需要别的吗？'],
        ],
        say: ['Can you [wrap] them, please?', '可以请你把它们包起来吗？'],
        conclusion: [['Ben', 'Of course. Happy birthday to your mum!', '当然。祝你妈妈生日快乐！']],
      }),
    ),
  ],
};
