/** The sounds that the teacher can explain, those that Chinese speakers find hardest first. */
import { PhonemeTip } from '@/protocol/common';
import { teacherVideo } from '../clips';

const MAX_PHONEME_TIPS = 3;

/**
 * Order decides which tips are shown: phonemeTipsFor keeps the order of this table, not that of
 * the sounds in the word, and drops the matches after the third. For "brʌðə" four entries match,
 * and the tips are ð, r and ʌ, while ə is left out.
 */
const PHONEMES: [phoneme: string, examples: string, introText: string][] = [
  ['θ', 'think, three', '舌尖轻放在上下齿之间，让气流从缝隙中送出，声带不振动。注意不要读成 /s/。'],
  ['ð', 'this, mother', '舌尖轻放在上下齿之间，送气的同时振动声带。注意不要读成 /z/。'],
  ['v', 'very, have', '上齿轻触下唇，气流从唇齿间摩擦而出，声带振动。注意不要读成 /w/。'],
  ['æ', 'cat, apple', '嘴巴张大，嘴角向两边拉开，舌尖抵住下齿，发音短促有力。'],
  ['r', 'red, sorry', '舌尖向上卷起但不碰上颚，双唇略微收圆，声带振动。'],
  ['l', 'like, milk', '舌尖抵住上齿龈，气流从舌头两侧流出。在词尾时舌尖也要抵上去。'],
  ['ŋ', 'sing, morning', '舌根抬起抵住软腭，气流从鼻腔送出，结尾不要带出 /g/。'],
  ['aɪ', 'my, time', '由 /a/ 滑向 /ɪ/，口型由大变小，前长后短。'],
  ['eɪ', 'day, cake', '由 /e/ 滑向 /ɪ/，嘴角向两边展开，前重后轻。'],
  ['ʌ', 'cup, much', '嘴巴半开，舌头放松，发音短促，比汉语的“啊”口型小。'],
  ['i', 'tea, please', '嘴角向两边拉开像在微笑，舌前部抬高，声音拉长。'],
  ['ə', 'about, sofa', '嘴唇和舌头都放松，轻轻带过，只出现在非重读音节里。'],
  ['f', 'fine, coffee', '上齿轻触下唇，气流从唇齿间摩擦而出，声带不振动。'],
  ['k', 'key, book', '舌根抵住软腭再突然放开。在词尾时不要加上“呃”的音。'],
  ['t', 'two, eat', '舌尖抵住上齿龈再突然放开。在词尾时轻轻带过即可。'],
  ['n', 'no, ten', '舌尖抵住上齿龈，气流从鼻腔送出。注意不要读成 /l/。'],
];

export function phonemeTipsFor(phonetic: string): PhonemeTip[] {
  // A plain substring test, so a symbol also matches inside a longer one: "tʃ" brings up the tip
  // for t. No match gives an empty list.
  return PHONEMES.filter(([phoneme]) => phonetic.includes(phoneme))
    .slice(0, MAX_PHONEME_TIPS)
    .map(([phoneme, examples, introText]) => {
      // The board shows the symbol, then the example words, then the symbol again while the
      // learner repeats them.
      const video = teacherVideo([
        { text: 'Watch my mouth and listen.', board: `/${phoneme}/` },
        { text: `${examples}.`, board: examples },
        { text: `Now you try: ${examples}.`, board: `/${phoneme}/` },
      ]);
      return PhonemeTip.from({ phoneme, introText, video });
    });
}
