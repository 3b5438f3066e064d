/** The report of a completed lesson. */
import { type LessonReport, lessonReport } from '../lessons/report';
import { type MasteryChange, ORAL_PASS_SCORE } from '../lessons/run';
import { card, dayText, durationText, empty, figures, footer, header, meter, row, teacherSays } from './blocks';
import { html } from './html';
import type { Pages } from './layout';

export const lessonReportPages: Pages = {
  report(user, query) {
    // Without a report for this run the page still opens, with a note in its place.
    const report = lessonReport(user, query.get('run'));
    // Both versions have a header, because the script reads the h1 for the text to share.
    const content = report ? reportBody(report) : [header('', '学习报告', ''), empty('完成一节课后，报告会出现在这里')];
    // Sharing is set up only if there is a report. The shared address ends before the first &, so
    // ?run=5&a=1 is shared as ?run=5.
    return {
      title: '学习报告',
      immersive: true,
      body: html`${content}${footer({ done: '完成' })}`,
      script: `
        done.onclick = () => call('view.close');
        const desc = document.querySelector('h1').textContent;
        if (${Boolean(report)}) call('app.setShareInfo', { title: '我的学习报告', desc, url: location.href.split('&')[0], content_type: 'report' });`,
    };
  },
};

function reportBody(report: LessonReport) {
  const { spoken, mastery } = report;
  const sentences = spoken.map(({ sentence, score }) => row(sentence, `${score}分`, score >= ORAL_PASS_SCORE));
  // A list without entries yields false, which html leaves out, so no empty card appears. With
  // nothing answered the accuracy is shown as a dash rather than a percentage.
  return [
    header(`${dayText(report.completedAt)} · 已完成${report.isReview ? '复习' : '课程'}`, report.title, report.goal),
    figures({
      学习时长: durationText(report.seconds),
      答题数: report.answered,
      正确率: report.answered > 0 ? `${report.accuracy}%` : '–',
      最多连对: report.longestStreak,
    }),
    teacherSays(commentOn(report)),
    mastery.length > 0 && card('知识点掌握度', mastery.map(masteryRow)),
    spoken.length > 0 && card('你说过的句子', sentences),
    figures({ 今日学习: durationText(report.secondsToday), 累计打卡: `${report.checkInDays}天` }),
  ];
}

/**
 * The bar shows the level after the lesson. An unchanged level counts as good, so 60 → 60 is
 * green.
 */
function masteryRow({ point, before, after }: MasteryChange) {
  return row(meter(point, after), `${before} → ${after}`, after >= before);
}

/**
 * The case without answers comes first, since accuracy means nothing there. Then 90 and above, 60
 * to 89, and the rest each get their own remark.
 */
function commentOn({ answered, accuracy }: LessonReport): string {
  if (answered === 0) return '这节课看完啦！下次试着答几道题，记得会更牢。';
  if (accuracy >= 90) return '太棒了！这节课的内容你已经掌握得很扎实。';
  return accuracy >= 60 ? '做得不错！把答错的地方再看一遍就更好了。' : '这节课有点难，别灰心，复习时我们再练一练。';
}
