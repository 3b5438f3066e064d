/** The training camp and its study group: the last two steps of onboarding. */
import { finishOnboarding, joinCamp, onboarding, TEACHER_WECHAT_ID } from '../onboarding';
import type { User } from '../world';
import { card, figures, footer, header, iconRow, teacherSays } from './blocks';
import { html } from './html';
import type { Page, Pages } from './layout';

/** Onboarding has no page to go back to. */
const BACK_IS_LATER = `on('view.onClickBackEvent', later.onclick); call('view.setupBackPress');`;

/**
 * The keys serve as titles and keep the order in which they are written. That holds for "1. …"
 * too, since only keys that are whole numbers would be moved to the front.
 */
const points = (entries: Record<string, string>) =>
  Object.entries(entries).map(([title, text]) => html`<div class="row"><div><b>${title}</b><p>${text}</p></div></div>`);

/**
 * Buttons on these pages post a step to the page's own address, and sendPage hands a POST to any
 * name in this table to takeCampStep. A page added here is therefore open to those steps too.
 */
export const campPages: Pages = {
  // A learner may lack a role or a level. Missing parts are dropped before joining, so one alone
  // appears without the dot, and with neither the line under the title stays empty.
  camp(user, query) {
    const { userRole, initLevel } = onboarding(user);
    const madeFor = [userRole?.title, initLevel?.title].filter(Boolean).join(' · ');
    const benefits = [
      iconRow('plan', '专属课程', '按你的水平，每天一节情景课'),
      iconRow('test', '开口练习', '逐句跟读，马上知道哪个音没发准'),
      iconRow('group', '老师带学', '班主任在群里答疑，同学们一起打卡'),
      iconRow('reward', '奖学金', '完成每日学习任务，坚持打卡就能领'),
    ];
    // Both buttons tell the app only after the server has accepted the step, and joining needs a
    // login first. BACK_IS_LATER must come after later.onclick is set, because it reads the
    // handler at once and registers it for the back key.
    return {
      title: '训练营',
      body: html`${header('你的专属课程已生成', '5 天开口说英语', madeFor && `为你定制：${madeFor}`)}
        ${figures({ 训练周期: '5天', 每天学习: '20分钟', 费用: '免费' })}
        ${card('你将获得', benefits)}
        ${footer({ join: '加入训练营', later: '以后再说' })}`,
      script: `
        join.onclick = async () => {
          const { data } = await call('app.login', { web_id: 'canJoinCamp', log_enter_from: 'camp_intro' });
          if (data?.is_login && (await post({ step: 'join' }))) call('app.joinCamp', { status: true });
        };
        later.onclick = async () => (await post({ step: 'finish' })) && call('app.joinCamp', { status: false });
        ${query.get('new_landing') === 'true' ? BACK_IS_LATER : ''}`,
    };
  },
  // The developer tools open the camp under this name, reaching under the status bar.
  'join-campus': (user, query) => ({ ...campPages.camp!(user, query), immersive: true }),
  'add-group': groupPage,
  'add-wechat': groupPage,
};

/** What the pages above post. */
export function takeCampStep(user: User, query: URLSearchParams): void {
  // Any step other than "join", even a missing one, finishes onboarding.
  if (query.get('step') === 'join') joinCamp(user);
  else finishOnboarding(user);
}

function groupPage(_: User, query: URLSearchParams): Page {
  const isLanding = query.get('new_landing') === 'true';
  const group = query.get('group_mentor') === 'year_vip' ? '会员学习群' : '训练营学习群';
  const steps = points({
    '1. 复制微信号': TEACHER_WECHAT_ID,
    '2. 打开微信': '在「添加朋友」中粘贴并搜索',
    '3. 等待邀请': '班主任通过后会邀请你进群',
  });
  // Added only for the landing version, which alone has the button "later"; elsewhere the name
  // would be undefined and stop the script.
  const landingScript = `
    later.onclick = async () => {
      if (await post({ step: 'finish' })) call('app.joinCamp', { status: false, log_enter_from: 'add_group' });
    };
    ${BACK_IS_LATER}`;
  // Spreading false adds no key, so outside the landing version the footer has just the copy
  // button. The id is copied before WeChat is opened, so the learner has it even if that fails.
  return {
    title: '学习群',
    body: html`${header(group, '添加班主任微信', '和同学们一起打卡，更容易坚持')}
      ${teacherSays('我是你的班主任，学习中的任何问题都可以问我。')}
      ${card('三步进群', steps)}
      ${footer({ copy: '复制微信号并打开微信', ...(isLanding && { later: '先去学习' }) })}`,
    script: `
      copy.onclick = async () => {
        await call('device.setClipboardData', { content: '${TEACHER_WECHAT_ID}' });
        const { code } = await call('app.openApp', { url: 'weixin://' });
        if (code !== 1) call('app.toast', { text: '微信号已复制，但没有找到微信' });
      };
      ${isLanding ? landingScript : ''}`,
  };
}
