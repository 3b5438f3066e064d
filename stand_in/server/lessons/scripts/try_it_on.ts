/** "Can I Try It On?": the sample learner's current lesson. It has an activity of every kind. */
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
  poll,
  readAfter,
  recap,
  type Script,
  sceneVideo,
  sentenceCard,
  spelling,
  teachingVideo,
  text,
  textChoice,
  voice,
  voicedText,
  withFollowUp,
  wordCard,
} from '../builders';

/**
 * The same object serves as the script's own scene, the scene video's and the closing role play's,
 * so a change here reaches all three. The spoken lines repeat the names as plain text: every
 * speaker in the video and in the dialogue is 'Lucy' or 'Ben', so replacing a person means
 * changing those lines as well. The goal, two module titles and the question inside the video also
 * mention Lucy or the shop in their own words.
 */
const scene: Scene = { place: 'clothes-shop', people: ['Lucy', 'Ben'] };

/**
 * These three constants label what an activity practises, through its `point`. Sharing a constant
 * keeps the label identical everywhere, where a retyped one could differ by a character. This one
 * is used across modules: for the jacket question inside the scene video, for the whole vocabulary
 * module, and for the oral cloze on "fitting room" in the sentence module. The label therefore
 * follows the content of the answer, not the module around it. The poll and the role play carry no
 * label.
 */
const CLOTHES = '服装词汇';
/**
 * Stands for the word order rule: a noun may come before or after `on`, a pronoun only between
 * `try` and `on`. Every activity of the grammar module has it, so the first question and its
 * follow-up share one label. The wrong options of that question each break one thing: `try on it`
 * misplaces the pronoun, while `try them on` has the right order but a plural for a single shirt.
 */
const TRY_ON = 'try on 的用法';
/**
 * First used inside the teaching video, where the learner reads the request aloud, then in the
 * sentence module for choosing a reply, reading aloud and repeating by ear. The oral cloze there
 * is the exception, because it asks for clothes shop words.
 */
const CAN_I = 'Can I …? 句型';

/**
 * The modules lead from watching the scene to playing Lucy in it, and later ones reuse earlier
 * sentences, so new wording has to be carried through. Markup in the strings holds the answers.
 * Each option list has one `✓`, and brackets enclose the parts to fill in: `[ja][ck][et]` joins to
 * jacket, with `ge` and `it` as wrong pieces. Tips and explanations repeat the answers by hand:
 * "one word is used twice" holds because `on` fills two of three blanks. The poll's shares add up
 * to 100 (35 + 48 + 17).
 */
export const tryItOn: Script = {
  scene,
  goal: '在服装店试穿衣服',
  modules: [
    module(
      'scene',
      '看看 Lucy 怎样在服装店试衣服',
      sceneVideo(scene, [
        ['Ben', 'Hello! Can I help you?', '你好！需要帮忙吗？'],
        ['Lucy', 'Yes, I like this blue jacket.', '是的，我喜欢这件蓝色夹克。'],
        ['Lucy', '*Can I* try it on?', '*我可以*试穿一下吗？', { key: 'sentence' }],
        ['Ben', 'Sure. The *fitting room* is over there.', '当然。*试衣间*在那边。', { key: 'word' }],
        [
          'Ben',
          'It looks great on you!',
          '你穿着真好看！',
          {
            question: textChoice({
              ask: ['What does Lucy try on?', 'Lucy 试穿了什么？'],
              options: ['A red dress', '✓A blue jacket', 'A yellow hat'],
              tries: 2,
              point: CLOTHES,
            }),
          },
        ],
        ['Lucy', "Thanks. *I'll take it.*", '谢谢。*我买了。*', { key: 'normal' }],
      ]),
    ),
    module(
      'explain',
      '跟 Emma 老师学习怎样请求试穿',
      teachingVideo(
        [
          [
            "Hi, I'm Emma. Let's go shopping!",
            '嗨，我是 Emma。我们去逛街吧！',
            {
              board: 'Can I try it on?',
              question: poll({
                ask: ['Where do you buy clothes?', '你平时在哪里买衣服？'],
                shares: { 'In a shop': 35, Online: 48, Both: 17 },
              }),
            },
          ],
          ['Try on means to put on and see.', 'try on 就是穿上看看。', { board: 'try on 试穿' }],
          [
            'Put *it* between *try* and *on*.',
            '把 *it* 放在 *try* 和 *on* 中间。',
            { key: 'grammar', board: 'try it on' },
          ],
          [
            'Say it with me. Can I try it on?',
            '跟我说：我可以试穿一下吗？',
            {
              board: 'Can I try it on?',
              question: readAfter({ say: ['Can I *try* it on?', '我可以试穿一下吗？'], point: CAN_I }),
            },
          ],
          ['Well done!', '说得好！', { board: 'Can I try it on?' }],
        ],
        [
          voicedText('Can I *try it on*?'),
          '想试穿衣服时，就可以这样问店员。',
          grammarCard(
            'try on 试穿',
            '名词放在 on 的前后都可以：try *the jacket* on，try on *the jacket*。',
            '代词 it、them 只能放在中间：',
            { picture: 'chart-try-it-on' },
          ),
        ],
        [
          sentenceCard(
            ['*Can I* try it on?', '*我可以*试穿一下*吗*？'],
            ['*Can I* see that hat?', '我可以看看那顶帽子吗？'],
            ['*Can I* pay by card?', '我可以刷卡吗？'],
          ),
        ],
      ),
      notes(
        [text('再来认识几个逛服装店常用的词。', 0), picture('jacket'), wordCard('jacket'), wordCard('dress')],
        [],
        ['听一听，店员说试衣间在哪里？', voice('The fitting room is over there.'), wordCard('fitting room')],
      ),
    ),
    module(
      'vocabulary',
      '认识常见的衣物',
      pictureChoice({
        intro: '先来看看这些词你记住了没有。',
        ask: ['Which one is a jacket?', '哪一件是夹克？'],
        audio: 'jacket',
        options: ['dress', '✓jacket', 'hat', 'shirt'],
        point: CLOTHES,
        tip: '它有长袖和拉链，穿在最外面。',
        explanation: 'jacket 是夹克。另外三个是 dress（连衣裙）、hat（帽子）和 shirt（衬衫）。',
      }),
      withFollowUp(
        textChoice({
          ask: ['What is this?', '这是什么？'],
          picture: 'dress',
          audio: 'What is this?',
          options: ['A shirt', 'A jacket', '✓A dress'],
          point: CLOTHES,
          tip: '这个词以字母 d 开头。',
          explanation: '图中是一条连衣裙，英语是 dress。',
          tries: 2,
        }),
        'next',
        pictureChoice({
          intro: '我们换个方式再练一次。',
          ask: ['Which one is a dress?', '哪一件是连衣裙？'],
          options: ['shirt', 'scarf', 'jacket', '✓dress'],
          point: CLOTHES,
          explanation: 'dress 是上下连在一起的裙子。',
        }),
      ),
      matching({
        intro: '把单词和它的意思配成对。',
        pairs: { jacket: '夹克', dress: '连衣裙', 'fitting room': '试衣间' },
        point: CLOTHES,
        explanation: 'jacket 夹克，dress 连衣裙，fitting room 试衣间。',
      }),
      spelling({
        intro: '试着拼出这个单词。',
        spell: ['[ja][ck][et]', '夹克'],
        spare: ['ge', 'it'],
        point: CLOTHES,
        tip: '中间的 /k/ 由两个字母拼成。',
        explanation: 'jacket：夹克，短上衣。',
      }),
    ),
    module(
      'grammar',
      '把 it 放对位置',
      withFollowUp(
        textChoice({
          ask: ['I like this shirt. Can I ____?', '我喜欢这件衬衫。我可以试穿吗？'],
          options: ['try on it', '✓try it on', 'try them on'],
          point: TRY_ON,
          explanation: 'shirt 是单数，用 it 代替；代词要放在 try 和 on 中间。',
        }),
        'end',
        cloze({
          intro: '最后巩固一下刚才答错的知识点。',
          fill: ['I like this hat. Can I [try] [it] [on] here?', '我喜欢这顶帽子。可以在这儿试戴吗？'],
          spare: ['them'],
          point: TRY_ON,
          explanation: '代词 it 要放在 try 和 on 中间。',
        }),
      ),
      cloze({
        intro: '选词填空，把句子补充完整。',
        picture: 'jacket',
        fill: ['Try it [on] now. It [looks] great [on] you!', '试试吧。你穿着真好看！'],
        spare: ['in', 'look'],
        point: TRY_ON,
        tip: '有一个词要用两次。',
        explanation: 'try it on 是“试穿”，look great on you 是“你穿着好看”。主语是 it，look 要加 s。',
        tries: 3,
      }),
    ),
    module(
      'sentence',
      '开口向店员提出请求',
      audioChoice({
        intro: '听一听，选出合适的回答。',
        ask: ['', '店员会怎样回答？'],
        audio: 'Can I try it on?',
        options: ['I like this hat.', '✓Sure. The fitting room is there.', 'Thanks, you too.'],
        point: CAN_I,
        tip: '顾客想试穿，店员要告诉她去哪里。',
        explanation: '同意别人的请求可以说 Sure，再告诉对方试衣间在哪里。',
      }),
      readAfter({
        say: ['Can I *try* on these {2|two} *jackets*?', '我可以试穿这两件夹克吗？'],
        point: CAN_I,
        aiTip: '一般疑问句的句尾要用升调哦',
      }),
      oralCloze({
        say: ['Where is the [fitting] [room]?', '试衣间在哪里？'],
        point: CLOTHES,
        tip: '“试衣间”由两个词组成，第一个以 f 开头。',
      }),
      listenAndRepeat({ intro: '仔细听，然后复述你听到的句子。', hear: 'Can I *see* that *dress*?', point: CAN_I }),
    ),
    module(
      'dialogue',
      '扮演 Lucy，和店员对话',
      recap([voicedText('Can I *try it on*?'), '记住这句话，就可以去逛街了。']),
      oralDialogue(scene, {
        lines: [
          ['Ben', 'Hello! Can I help you?', '你好！需要帮忙吗？'],
          ['Lucy', 'Yes, I like this blue jacket.', '是的，我喜欢这件蓝色夹克。'],
          ['Ben', "It's new this week.", '这是这周的新款。'],
        ],
        say: ['Can I [try] it [on]?', '我可以试穿一下吗？'],
        conclusion: [
          ['Ben', 'Sure. The fitting room is over there.', '当然。试衣间在那边。'],
          ['Lucy', 'Thank you!', '谢谢！'],
        ],
      }),
    ),
  ],
};
