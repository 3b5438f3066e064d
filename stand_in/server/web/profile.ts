/** The pages behind the entries of the profile tab. */
import {
  CHECK_IN_SECONDS,
  checkInDays,
  SCHOLARSHIP_DAYS,
  studiedInAll,
  studiedToday,
  studyDays,
} from '../course/study_time';
import { card, dayText, durationText, figures, footer, header, meter, numbered, row, teacherSays } from './blocks';
import { html } from './html';
import type { Pages } from './layout';

const DAY_MS = 24 * 60 * 60 * 1000;

/**
 * The limit is kept in seconds and shown in minutes, so it should be a multiple of 60 to read
 * well: 900 would appear as 15.
 */
const questions = {
  '怎样才算打卡？': `当天学满 ${CHECK_IN_SECONDS / 60} 分钟即自动打卡。`,
  '录音没有声音怎么办？': '请在系统设置中允许使用麦克风，并在安静的地方重试。',
  '换了手机，进度还在吗？': '在。用同一个帐号登录即可继续学习。',
};

const scholarshipRules = [
  `当天学满 ${CHECK_IN_SECONDS / 60} 分钟即完成打卡，每天计一次。`,
  `累计打卡 ${SCHOLARSHIP_DAYS} 天即可领取，中断不会清零。`,
  '奖学金以优惠券的形式发放，可在「我的 - 优惠券」中查看。',
];

/**
 * Built once and placed twice in the team's card, which works because a template is only fixed
 * text.
 */
const emptySeat = html`<div class="row"><span class="seat">+</span><div><p>等待同学加入</p></div></div>`;

export const profilePages: Pages = {
  service: () => ({
    title: '客服',
    body: html`${Object.entries(questions).map(([question, answer]) => card(question, html`<p>${answer}</p>`))}
      ${footer({ ask: '还有问题，去反馈' })}`,
    script: `ask.onclick = () => call('view.open', { url: '//feed_back' });`,
  }),

  scholarship(user) {
    const days = checkInDays(user).length;
    const left = SCHOLARSHIP_DAYS - days;
    // Days beyond the goal make left zero or negative, which switches the label to the reached
    // goal, while meter holds the bar at full width. With a goal of 20, 5 days would fill a
    // quarter.
    const progress = meter(left > 0 ? `再打卡 ${left} 天即可领取` : '目标已达成', (100 * days) / SCHOLARSHIP_DAYS);
    return {
      title: '我的奖学金',
      body: html`${header('坚持就有回报', `打卡 ${SCHOLARSHIP_DAYS} 天，领奖学金`, '')}
        ${figures({ 累计打卡: `${days}天`, 累计学习: durationText(studiedInAll(user)) })}
        ${card('我的进度', row(progress, `${days}/${SCHOLARSHIP_DAYS}`))}
        ${card('活动规则', numbered(scholarshipRules))}
        ${footer({ records: '查看会员明细' })}`,
      script: `records.onclick = () => call('view.open', { url: '//member_purchase_record' });`,
    };
  },

  messages(user) {
    const message = (sentAt: number, title: string, text: string) =>
      card(title, html`<p>${text}</p><small>${dayText(new Date(sentAt))}</small>`);
    const now = Date.now();
    // The keys are dates written year first, so sorting them as text puts the earliest first. A
    // user who has never studied has none, and firstDay is undefined.
    const [firstDay] = [...studyDays(user).keys()].sort();
    // A time without a zone is read as local time, which is also what dayText prints, so the day
    // comes out the same. A date alone would be read as UTC and could show as the day before.
    const joinedAt = firstDay ? Date.parse(`${firstDay}T12:00`) : now;
    const welcome = `${user.account.name || '同学'}，你好！每天学满 ${CHECK_IN_SECONDS / 60} 分钟即可打卡，坚持 ${SCHOLARSHIP_DAYS} 天还有奖学金。`;
    // Newest first. The coupon is dated one day back, but never before the user's first day:
    // someone who began ten days ago sees today, yesterday and that first day, while a new user
    // sees today on all three.
    const cards = [
      message(now, '训练营开营通知', '训练营已经开营。加入学习群，老师每天在群里答疑。'),
      message(
        Math.max(joinedAt, now - DAY_MS),
        '你有新的优惠券',
        '优惠券已放入你的帐户，可在「我的 - 优惠券」中查看。',
      ),
      message(joinedAt, '欢迎来到晴砚英语', welcome),
    ];
    return { title: '消息中心', body: html`${cards}` };
  },

  'study-team'(user) {
    const seconds = studiedToday(user);
    // Measures today's time against what a check-in needs, so half of it fills half the bar, and
    // more than enough leaves it full.
    const progress = meter(user.account.name || '我', (100 * seconds) / CHECK_IN_SECONDS);
    // Only the path: the sample hosts' names resolve through the stand-in host, not in a page.
    const avatar = user.account.avatarUrl.replace(/^https:\/\/[^/]+/, '') || '/assets/images/user/user_avatar.png';
    const me = html`<div class="row"><img src="${avatar}" alt=""><div>${progress}</div>
      <b class="good">${durationText(seconds)}</b></div>`;
    // The team is a sample: the user's own row is real, and the two other seats stay empty. The
    // invitation shares the page's address without its query.
    return {
      title: '组队打卡',
      body: html`${header('三人成团', '一起打卡，互相督促', '')}
        ${card('今日小队（1/3）', [me, emptySeat, emptySeat])}
        ${teacherSays('再邀请两位同学，小队就成立啦。')}
        ${footer({ invite: '邀请好友' })}`,
      script: `invite.onclick = () => call('app.showSharePanel', {
        title: '和我组队学英语', desc: '三人成团，一起打卡', url: location.origin + location.pathname, content_type: 'study_team',
      });`,
    };
  },
};
