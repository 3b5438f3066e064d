/** "Nice to Meet You": a short lesson, and also the first that a new learner plays. */
import type { Scene } from '../../cast';
import {
  audioChoice,
  cloze,
  grammarCard,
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

/**
 * Supplies a lesson about greeting someone and giving one's name, as data built once at load. Two
 * people meet in a video, the teacher explains the phrases, five exercises drill them, and the
 * learner then answers as one of the two. The scene is shared by the video, the dialogue and the
 * short review for new learners, which also practises this lesson's two points.
 */
const scene: Scene = { place: 'cafe', people: ['Mia', 'Tom'] };

/**
 * Repeated as a literal in the short review; the texts must match to count as one point. Here
 * three exercises share it: two right first tries and one wrong answer give 35 / 3, rounded to 12.
 */
const GREETING = '打招呼';
/**
 * Also repeated in the short review, so edit both. The text choice and the cloze practise it.
 */
const INTRODUCING = "用 I'm … 介绍自己";

/**
 * The closing reply needs "too", which the sentence card and the audio choice introduce
 * beforehand; keep them ahead of the dialogue. The audio choice has an empty English question
 * because the sentence to answer comes as audio.
 */
export const niceToMeetYou: Script = {
  scene,
  goal: '和新朋友打招呼',
  modules: [
    module(
      'scene',
      'Mia 在咖啡馆认识了新朋友',
      sceneVideo(scene, [
        ['Mia', "Hello! I'm Mia.", '你好！我是 Mia。'],
        ['Mia', "What's your name?", '你叫什么名字？'],
        ['Tom', 'My *name* is Tom.', '我的*名字*叫 Tom。', { key: 'word' }],
        ['Mia', '*Nice to meet you*, Tom.', '*很高兴认识你*，Tom。', { key: 'sentence' }],
        ['Tom', 'Nice to meet you, too.', '我也很高兴认识你。'],
      ]),
    ),
    module(
      'explain',
      '跟 Emma 老师学习自我介绍',
      teachingVideo(
        [
          ["Hello! I'm Emma, your teacher.", '你好！我是你的老师 Emma。', { board: "I'm Emma." }],
          ["*I'm* is short for *I am*.", "*I'm* 是 *I am* 的缩写。", { key: 'grammar', board: "I'm = I am" }],
          ['Then say: nice to meet you.', '然后说：很高兴认识你。', { board: 'Nice to meet you.' }],
        ],
        [
          voicedText("Hello! *I'm* Emma."),
          grammarCard("I'm = I am", "在 *I'm* 后面加上名字，就可以介绍自己。"),
          wordCard('meet'),
        ],
        [sentenceCard(['Nice to *meet* you.', '很高兴*认识*你。'], ['Nice to meet you, *too*.', '我也很高兴认识你。'])],
      ),
    ),
    module(
      'sentence',
      '问候和回答',
      matching({
        intro: '把单词和它的意思配成对。',
        pairs: { hello: '你好', name: '名字', meet: '认识' },
        point: GREETING,
      }),
      textChoice({
        ask: ["What's your name?", '选出合适的回答。'],
        options: ["✓I'm Mia.", 'Thank you.', 'Good morning.'],
        point: INTRODUCING,
        tip: '对方在问你的名字。',
        explanation: "别人问你的名字时，用 I'm 加名字来回答。",
      }),
      audioChoice({
        ask: ['', '你该怎样回答？'],
        audio: 'Nice to meet you.',
        options: ['My name is Tom.', '✓Nice to meet you, too.'],
        point: GREETING,
        explanation: '回答时在句尾加上 too，表示“我也是”。',
      }),
      cloze({
        fill: ['Hello! My [name] [is] Tom.', '你好！我的名字叫 Tom。'],
        spare: ['am', 'meet'],
        point: INTRODUCING,
        explanation: "My name is … 和 I'm … 都可以用来介绍自己。",
      }),
      readAfter({ say: ['*Nice* to *meet* you.', '很高兴认识你。'], point: GREETING }),
    ),
    module(
      'dialogue',
      '扮演 Tom，认识新朋友',
      oralDialogue(scene, {
        lines: [
          ['Mia', "Hello! I'm Mia.", '你好！我是 Mia。'],
          ['Tom', "Hi, Mia. I'm Tom.", '嗨，Mia。我是 Tom。'],
          ['Mia', 'Nice to meet you, Tom.', '很高兴认识你，Tom。'],
        ],
        say: ['Nice to [meet] you, [too].', '我也很高兴认识你。'],
      }),
    ),
  ],
};
