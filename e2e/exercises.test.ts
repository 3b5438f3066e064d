/*
 * Takes one choice exercise through a wrong answer, its tip, a retry and the right answer, waiting
 * for each text before the next tap.
 */
import { expect } from 'vitest';
import { testIn } from './engines';

testIn(['Chromium 110', 'WebKit'], 'answers an exercise wrongly, takes the tip, and gets it right', async (phone) => {
  await phone.start();
  await phone.see('Can I Try It On?');
  await phone.order({ lessons: { jumpTo: 'single_choice' } });
  await phone.standIn((standIn) => standIn.openRoute('//lesson_detail'));
  await phone.tap(/^继续/);

  await phone.tap('A shirt');
  await phone.see('这个词以字母 d 开头。');
  await phone.tap('重新答题');
  await phone.seeNo('重新答题');
  await phone.tap('A dress');
  await phone.see('Great! 加油冲击连对');
  await phone.see('这次对了，再试一次果然有用');
  await phone.tap('下一题');
  await phone.seeNo('详细解析');

  // The screen can look right although the app has reported an error, so the recorded calls are
  // checked too.
  const crashes = await phone.standIn(({ calls }) => calls.filter(({ method }) => method === 'reportDartError'));
  expect(crashes).toEqual([]);
});
