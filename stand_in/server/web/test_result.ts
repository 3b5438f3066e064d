/** The result page of the placement test and the level-up test. */
import { IMMERSIVE, pageRoute } from '../addresses';
import type { User } from '../world';
import { card, dayText, empty, figures, footer, header, meter, row, teacherSays } from './blocks';
import { html } from './html';
import type { Pages } from './layout';

export interface TestResult {
  /** Such as "英语水平测试". */
  testName: string;
  /** The headline: the level that was found, or whether the test was passed. */
  verdict: string;
  teacherMessage: string;
  takenAt: Date;
  /** One for each question. `skill` groups them, such as "听力"; a question without a `stem` is only counted. */
  answers: { skill: string; isCorrect: boolean; stem?: string; rightAnswer?: string }[];
  /** The route that replaces the page when the learner goes on, as in onboarding. Without one the page closes. */
  nextRoute?: string;
}

const DAY_MS = 86_400_000;

/** Stores the result of a finished test. Returns the route of its page, for the response that ends the test. */
export function recordTestResult(user: User, result: TestResult): string {
  const number = user.part(newResults).push(result);
  return pageRoute(`test-result?test=${number}`, { ...IMMERSIVE, back_btn_style: 'close' });
}

/** A returning learner took the placement test before their first lesson; a new one may have, as a guest. */
function newResults(user: User): TestResult[] {
  if (user.account.isNew) return user === user.guest ? [] : [...user.guest.part(newResults)];
  const right = (skill: string, count: number) => Array.from({ length: count }, () => ({ skill, isCorrect: true }));
  const placement: TestResult = {
    testName: '英语水平测试',
    verdict: '你的等级：A1',
    teacherMessage: '你已经掌握了常用的词汇。接下来我们多练听力和口语。',
    takenAt: new Date(Date.now() - 33 * DAY_MS),
    answers: [
      ...right('词汇', 4),
      ...right('语法', 3),
      ...right('听力', 2),
      ...right('口语', 1),
      { skill: '语法', isCorrect: false, stem: 'She ___ here since 2019.', rightAnswer: 'has worked' },
      { skill: '听力', isCorrect: false, stem: 'When does the shop close?', rightAnswer: 'At half past nine.' },
      { skill: '口语', isCorrect: false, stem: 'Could you tell me the way to the station?' },
    ],
  };
  return [placement];
}

export const testResultPages: Pages = {
  /** Without the query parameter "test", the latest result. */
  'test-result'(user, query) {
    const result = user.part(newResults).at(Number(query.get('test')) - 1);
    const content = result ? resultBody(result) : [header('', '测试结果', ''), empty('还没有测试记录')];
    return {
      title: '测试结果',
      immersive: true,
      body: html`${content}<data id="next" value="${result?.nextRoute}"></data>${footer({ done: '继续学习' })}`,
      // After onboarding this page can be the only one, and then it can't close.
      script: `
        done.onclick = async () => {
          if (next.value) return call('view.open', { url: next.value, close_current: true });
          if ((await call('view.close')).code === 0) call('view.open', { url: '//main' });
        };
        on('view.onClickBackEvent', done.onclick);
        call('view.setupBackPress');`,
    };
  },
};

function resultBody({ testName, verdict, teacherMessage, takenAt, answers }: TestResult) {
  const all = tally(answers);
  const skills = [...new Set(answers.map(({ skill }) => skill))].map((skill) => {
    const { right, asked, percent } = tally(answers.filter((answer) => answer.skill === skill));
    return row(meter(skill, percent), `${right}/${asked}`, percent >= 60);
  });
  const mistakes = answers
    .filter(({ isCorrect, stem }) => !isCorrect && stem)
    .map(
      ({ skill, stem, rightAnswer }) =>
        html`<div class="row"><div>${stem}<p class="good">${rightAnswer}</p></div><small>${skill}</small></div>`,
    );
  return [
    header(`${dayText(takenAt)} · ${testName}`, verdict, ''),
    figures({ 答题数: all.asked, 答对: all.right, 正确率: `${all.percent}%` }),
    teacherSays(teacherMessage),
    skills.length > 0 && card('各项能力', skills),
    mistakes.length > 0 && card('错题回顾', mistakes),
  ];
}

function tally(answers: TestResult['answers']) {
  const right = answers.filter(({ isCorrect }) => isCorrect).length;
  return { right, asked: answers.length, percent: Math.round((100 * right) / Math.max(1, answers.length)) };
}
