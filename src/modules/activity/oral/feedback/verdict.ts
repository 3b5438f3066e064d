import type { OralResult } from '../oral_result';

/** From this attempt on, a wrong answer is no longer asked to try again. */
const LAST_TRY = 3;

export type Verdict =
  | { kind: 'correct' }
  /** The two "encourage" kinds are for a result that beat the previous one. */
  | { kind: 'wrong' | 'encourageCorrect' | 'encourageWrong'; text: string };

/** What the teacher says about a result, given the score of the one before it. */
export function verdictOf(result: Pick<OralResult, 'score' | 'isCorrect' | 'tryCount'>, lastScore?: number): Verdict {
  const { score, isCorrect, tryCount } = result;
  // `tryCount` can't tell whether there is one: it also counts attempts that were never scored.
  const gain = lastScore === undefined ? 0 : score - lastScore;
  if (gain > 0) {
    if (!isCorrect) return { kind: 'encourageWrong', text: `${score}分，比上次高${gain}分，再接再厉！` };
    const praise = gain > 10 ? '牛' : gain > 5 ? '哇' : '棒';
    return { kind: 'encourageCorrect', text: `${praise}，${score}分，比上次+${gain}分` };
  }
  if (isCorrect) return { kind: 'correct' };
  const advice = tryCount < LAST_TRY ? '再试一次吧' : '差一点就成功啦！先继续下一句，下次一定会更好~';
  return { kind: 'wrong', text: `${score}分，${advice}` };
}
