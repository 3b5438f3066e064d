/** The questions of both tests. Each level has one of every kind: eight written ones, then three oral ones. */
import { type Activity, ExerciseTypeV2 } from '@/protocol/common';
import {
  audioChoice,
  cloze,
  listenAndRepeat,
  matching,
  oralCloze,
  pictureChoice,
  readAfter,
  spelling,
  textChoice,
} from '../lessons/builders';

/**
 * The position is the level index used everywhere: the rows of `questions` follow this order, and
 * so do the thresholds and the advice of the placement test. A new level needs an entry in each of
 * them. The names are also compared with the level of the course's milestones, so they must match
 * those exactly.
 */
export const LEVELS = ['A1', 'A2', 'B1'];
/**
 * Positions 0 to 7 of each row are written and 8 to 10 are oral. The placement test finds a kind
 * by its position alone, so a question put in the wrong place would be asked as another kind.
 */
export const WRITTEN_KINDS = 8;
/**
 * The placement test asks each oral kind once, so this number is also the length of its oral part.
 */
export const ORAL_KINDS = 3;

const PAIR_UP = '请依次点击单词和对应释义';

/** By level, then by kind. */
export const questions: Activity[][] = [
  [
    textChoice({
      ask: ['She ___ a new dress.', '她有一条新连衣裙。'],
      picture: 'dress',
      options: ['have', '✓has', 'is'],
    }),
    pictureChoice({ ask: ['Which one is a hat?', '选出对应的图片'], options: ['bag', '✓hat', 'socks', 'cake'] }),
    cloze({ fill: ['My name [is] Lucy. I [am] ten years old.', ''], spare: ['are', 'be'] }),
    textChoice({
      ask: ['How old is Tom?', '听录音，选择正确的答案'],
      audio: 'Tom is twelve years old.',
      options: ['Two', '✓Twelve', 'Twenty'],
    }),
    spelling({ spell: ['[a][p][p][l][e]', ''], explanation: 'n. 苹果', spare: ['b', 'o'] }),
    pictureChoice({ ask: ['', ''], audio: 'I like my red shoes.', options: ['shirt', 'watch', '✓shoes', 'gift'] }),
    matching({ intro: PAIR_UP, pairs: { water: '水', friend: '朋友', school: '学校', morning: '早上' } }),
    audioChoice({
      ask: ['How are you?', '选出合适的回答'],
      options: ["I'm Tom.", "✓I'm fine, thanks.", 'See you later.'],
    }),
    readAfter({ say: ['This is my best friend.', '这是我最好的朋友。'] }),
    oralCloze({ say: ['Nice to [meet] you.', '很高兴认识你。'] }),
    listenAndRepeat({ hear: 'I get up at seven.' }),
  ],
  [
    textChoice({
      ask: ['We ___ to Shanghai last summer.', '去年夏天我们去了上海。'],
      options: ['go', 'have gone', '✓went', 'are going'],
    }),
    pictureChoice({
      ask: ['It keeps your neck warm.', '选出描述的物品'],
      options: ['✓scarf', 'boots', 'hat', 'socks'],
    }),
    cloze({ fill: ['This jacket is [cheaper] [than] that one.', ''], spare: ['cheap', 'then', 'as'] }),
    textChoice({
      ask: ['When does the train leave?', '听录音，选择正确的答案'],
      audio: 'The train leaves at half past nine.',
      options: ['8:30', '9:15', '✓9:30'],
    }),
    spelling({ spell: ['[wea][th][er]', ''], explanation: 'n. 天气', spare: ['whe', 'or'] }),
    pictureChoice({
      ask: ['What did he buy?', '听录音，选择正确的图片'],
      audio: 'I wanted a cake, but I bought flowers.',
      options: ['cake', 'gift', 'watch', '✓flowers'],
    }),
    matching({ intro: PAIR_UP, pairs: { borrow: '借入', arrive: '到达', invite: '邀请', forget: '忘记' } }),
    audioChoice({
      ask: ['Listen and reply.', '听问题，选出合适的回答'],
      audio: 'Would you like some tea?',
      options: ['✓Yes, please.', 'Yes, I like.', 'Here you are.'],
    }),
    readAfter({ say: ['Could you tell me the way to the station?', '请问去车站怎么走？'] }),
    oralCloze({ say: ['Can I [try] it [on]?', '我可以试穿一下吗？'] }),
    listenAndRepeat({ hear: 'We are going to visit the museum.' }),
  ],
  [
    textChoice({
      ask: ['If I ___ more time, I would learn French.', '如果有更多时间，我就会学法语。'],
      options: ['have', 'will have', 'would have', '✓had'],
    }),
    pictureChoice({
      ask: ['You would wear these on a muddy hike.', '选出描述的物品'],
      options: ['dress', 'shoes', '✓boots', 'shirt'],
    }),
    cloze({ fill: ['She has [been] working here [since] she left college.', ''], spare: ['being', 'for', 'during'] }),
    textChoice({
      ask: ['Why is she late?', '听录音，选择正确的答案'],
      audio: "I'd have been on time if the bus hadn't broken down.",
      options: ['She overslept.', '✓Her bus had a problem.', 'She missed the bus.'],
    }),
    spelling({ spell: ['[ne][ce][ss][ary]', ''], explanation: 'adj. 必要的', spare: ['se', 'ery'] }),
    pictureChoice({
      ask: ['What needs repairing?', '听录音，选择正确的图片'],
      audio: 'It has been losing five minutes a day.',
      options: ['jacket', '✓watch', 'bag', 'boots'],
    }),
    matching({ intro: PAIR_UP, pairs: { reliable: '可靠的', afford: '负担得起', attitude: '态度', persuade: '说服' } }),
    audioChoice({
      ask: ['Do you mind if I open the window?', '选出表示同意的回答'],
      options: ['Yes, I do.', 'Never mind.', '✓Not at all.'],
    }),
    readAfter({ say: ['The meeting has been put off until Friday.', '会议已推迟到周五。'] }),
    oralCloze({ say: ["I'm looking [forward] [to] seeing you.", '我很期待见到你。'] }),
    listenAndRepeat({ hear: 'I wish I had taken your advice.' }),
  ],
];

// Runs once when the module loads and changes the activities in place, so `levelOf` works for
// whoever imports them. The builders are not told the level; the row alone decides it.
for (const [level, ofLevel] of questions.entries()) {
  // Stored levels count from 1 and row indexes from 0: row 1, which is A2, gets 2n, and `levelOf`
  // turns that back into 1. Both sides of this shift must change together.
  for (const { exerciseActivity } of ofLevel) exerciseActivity.exercise.level = BigInt(level + 1);
}

/** The index into `LEVELS`. */
export const levelOf = (question: Activity) => Number(question.exerciseActivity.exercise.level) - 1;

/** How the result page lists a question. */
export function describe({ exerciseActivity: { exercise } }: Activity) {
  // The exercise type picks the field to read, since each type keeps its stem and answer in a
  // different one. Each written case resolves the stored answer to text the learner can read.
  switch (exercise.exerciseType) {
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE: {
      const { audioSetm, textStem, options, answerIndex } = exercise.singleTextChoice;
      // Text choices serve two skills, and the recording's id tells them apart: with one the
      // question counts as listening, without one as grammar.
      return { skill: audioSetm.vid ? '听力' : '语法', stem: textStem.english, rightAnswer: options[answerIndex].text };
    }
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE: {
      const { audioSetm, textStem, options, answerIndex } = exercise.singleImageChoice;
      // Some picture questions, such as the one about red shoes, are asked by sound alone and have
      // an empty stem. The fallback keeps their line in the list from being blank.
      const stem = textStem.english || '听录音选图';
      return { skill: audioSetm.vid ? '听力' : '词汇', stem, rightAnswer: options[answerIndex].text };
    }
    case ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE: {
      const { textStem, options, answerIndex } = exercise.singleAudioChoice;
      // There is no check for a recording here, so the questions given without `audio` are listed
      // as listening too.
      return { skill: '听力', stem: textStem.english, rightAnswer: options[answerIndex].text };
    }
    case ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE: {
      const { chunkStem, options, answer } = exercise.bankedCloze;
      // Blanks are masked so that the stem doesn't give the answer away: chunks "She has", blank,
      // "working here" become "She has ___ working here".
      const stem = chunkStem.map(({ isBlank, text }) => (isBlank ? '___' : text)).join(' ');
      // `answer` holds indexes into `options`, which also contain the spare words, so the words
      // are looked up one by one in the order of `answer`.
      return { skill: '语法', stem, rightAnswer: answer.map((at) => options[at].text).join(', ') };
    }
    case ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY: {
      // The chunks are joined without a space, as they are parts of one word: "wea", "th" and "er"
      // give "weather". The stem is the explanation, because the chunks themselves spell out the
      // answer.
      const word = exercise.assembleVocabulary.chunkStem.map(({ text }) => text).join('');
      return { skill: '词汇', stem: exercise.explanation, rightAnswer: word };
    }
    case ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY: {
      const { stems, options, answer } = exercise.matchVocabulary;
      // The right answers are listed in the order of `answer`, not of `options`: an `answer` of 2,
      // 0 gives the third option's text, then the first's.
      return { skill: '词汇', stem: stems.join(', '), rightAnswer: answer.map((at) => options[at].text).join('，') };
    }
    // Every type without a case of its own ends here and is listed as spoken, so a new written
    // type needs its own case. The first stem that isn't empty is used.
    default: {
      const { readAfter, oralCloze, listeningRepeat } = exercise;
      // Spoken questions get no `rightAnswer`, so a caller has to cope with its absence.
      return {
        skill: '口语',
        stem: readAfter.englishStem || oralCloze.englishRefAnswer || listeningRepeat.englishStem,
      };
    }
  }
}
