/**
 * The review of a unit, and the short review that shows a new learner what reviews are. The app shows an `aiTip` above
 * the exercise's `intro`, so each of them needs one.
 */
import {
  audioChoice,
  cloze,
  matching,
  module,
  oralCloze,
  pictureChoice,
  readAfter,
  type Script,
  textChoice,
} from '../builders';
import { giftForMum } from './gift_for_mum';
import { niceToMeetYou } from './nice_to_meet_you';

/**
 * Holds two reviews, each a single module of exercises that go back over points from lessons. They
 * take their scenes from lesson scripts, and a point is tied to its lesson by nothing but equal
 * text. The selection and the tips are fixed here and do not depend on the learner's mastery. This
 * review practises the use of "try on" twice, so both results are averaged: wrong in the cloze and
 * right at once in the oral one gives (25 - 15) / 2 = 5. In a run that counts as a review, a point
 * left unanswered loses 5.
 */
export const unitReview: Script = {
  scene: giftForMum.scene,
  goal: '巩固学过的重点',
  modules: [
    module(
      'review',
      '根据你的掌握情况挑选的练习',
      pictureChoice({
        intro: '先来回顾一个单词。',
        aiTip: '这个词你有一阵子没见了',
        ask: ['Which one is a shirt?', '哪一件是衬衫？'],
        audio: 'shirt',
        options: ['✓shirt', 'dress', 'socks', 'jacket'],
        point: '服装词汇',
        explanation: 'shirt 是有领子和纽扣的衬衫。',
      }),
      cloze({
        intro: '选词填空，把句子补充完整。',
        aiTip: '很多同学会在这里出错',
        fill: ['I like these shoes. Can I try [them] [on] now?', '我喜欢这双鞋。现在可以试穿吗？'],
        picture: 'shoes',
        spare: ['it', 'in'],
        point: 'try on 的用法',
        tip: 'shoes 是复数。',
        explanation: 'shoes 是复数，用 them 代替，放在 try 和 on 中间。',
      }),
      textChoice({
        intro: '选出合适的词。',
        aiTip: '这个知识点的掌握度下降了',
        ask: ['This bag is too small. Do you have a ____ one?', '这个包太小了。有大一点的吗？'],
        picture: 'bag',
        options: ['smaller', '✓bigger', 'small'],
        point: '形容词比较级',
        explanation: '太小了，就要换更大的：bigger。',
      }),
      audioChoice({
        intro: '听一听，再选一选。',
        aiTip: '换一种题型，记得更牢',
        ask: ['', '哪一句是在提建议？'],
        audio: "I'm looking for a gift.",
        options: ['How much is it?', '✓How about a watch?'],
        point: 'How about …? 提建议',
        explanation: 'How about …? 用来提建议，How much …? 用来问价钱。',
      }),
      oralCloze({
        say: ['Can I [try] this dress [on]?', '我可以试穿这条连衣裙吗？'],
        point: 'try on 的用法',
        aiTip: '这个知识点快到遗忘的时候了，再练一次',
      }),
    ),
  ],
};

/**
 * Both points come from the greeting lesson and must keep its exact wording, or mastery gained
 * there is not carried on. The matching and the read-after share one point: right on the first try
 * and right on the second give (25 + 10) / 2, rounded to 18, so a mastery of 60 becomes 78. The
 * result is capped at 100.
 */
export const experienceReview: Script = {
  scene: niceToMeetYou.scene,
  goal: '体验为你定制的复习',
  modules: [
    module(
      'review',
      '用两分钟回顾学过的内容',
      textChoice({
        intro: '还记得怎样介绍自己吗？',
        ask: ['Hello! ____ Tom.', '你好！我是 Tom。'],
        options: ['I', "✓I'm", 'My'],
        point: "用 I'm … 介绍自己",
        aiTip: '我从你学过的课里挑出了最容易忘的知识点',
        explanation: "I'm 是 I am 的缩写，后面接名字。",
      }),
      matching({
        intro: '把英文和它的意思配成对。',
        pairs: { 'Good morning': '早上好', 'Thank you': '谢谢', Hello: '你好' },
        point: '打招呼',
        aiTip: '答对的知识点，掌握度会上升',
        explanation: 'Hello 什么时候都能说，Good morning 只在上午说。',
      }),
      readAfter({
        say: ['Nice to *meet* you, *too*.', '我也很高兴认识你。'],
        point: '打招呼',
        aiTip: '大声说出来，记得更牢',
      }),
    ),
  ],
};
