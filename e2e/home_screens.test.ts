/*
 * Runs through the home page's pop-ups and cards and some pages near the map in a single phone
 * session. Each screen is a table entry that tells what must show, what to tap and what has to
 * follow, and `visit` carries out the entries one after another. The app starts only once, so what
 * one entry changes on the server still holds for the next, and the order of the entries matters.
 * Both `Record` types make the compiler demand an entry for every pop-up and offer name.
 */
import { expect } from 'vitest';
import { ButtonType, IMLessonType } from '@/protocol/common';
import type { Orders } from '../stand_in/server/control';
import type { HomeOffer } from '../stand_in/server/course/offer_names';
import type { PopUpName } from '../stand_in/server/home_notices/pop_up_names';
import { type Phone, testIn } from './engines';
import type { Label } from './engines/phone';

/**
 * Only `shows` is required. After the taps, `calls` is looked at first, then `opens`; with
 * neither, the screen must be gone. An entry without taps, such as `lesson_end`, just has its
 * texts checked.
 */
interface Screen {
  orders?: Orders;
  /** Opened from the map. */
  route?: string;
  /**
   * For a screen that its taps close, the first label is also the one that must disappear, so it
   * may not be a text that the page beneath shows as well.
   */
  shows: Label[];
  /** The file of a picture without text. */
  picture?: string;
  /** The main button, and whatever has to be tapped after it. */
  taps?: Label[];
  /** A text on the page that the taps lead to. Without it, they close the screen. */
  opens?: Label;
  /** The screen causes exactly one request of this operation, with these fields. */
  sends?: [operation: string, fields: Record<string, unknown>];
  /** The host method that the taps call instead of changing the screen. */
  calls?: string;
}

/** Texts of the pages that several screens open. */
const CAMP = '5 天开口说英语';
const LESSON = '01.情景视频';
const PLACEMENT = '测出真实英语水平';
const PLAN = '提升至A2中级';

/**
 * The key only has to contain the pop-up's name and a hyphen: for `card`, any key with `card-` in
 * it passes, whatever follows.
 */
const entered = (popUp: PopUpName): Screen['sends'] => [
  'HandlePopUp',
  { popKey: expect.stringContaining(`${popUp}-`), enter: true },
];

/**
 * Each key is also the name that the test orders from the server, so renaming one changes which
 * pop-up appears.
 */
const popUps: Record<PopUpName, Screen> = {
  card: { shows: ['一起学习更有动力'], taps: ['去看看'], opens: '添加班主任微信', sends: entered('card') },
  image: { shows: ['查看'], taps: ['查看'], opens: CAMP, sends: entered('image') },
  unit_done: { shows: ['恭喜完成一个单元'], taps: [/^完成目标可得50元优惠券/], opens: CAMP },
  milestone_done: { shows: ['恭喜完成一个阶段'], taps: ['继续前进'] },
  level_done: { shows: ['恭喜你进阶成功'], taps: ['继续前进'] },
  clock_in: {
    shows: [/^— 今日打卡成功 —\s*已累计打卡 20 天$/],
    taps: ['立即分享', '关闭'],
    sends: ['GenerateSharePic', { placeHolder: 'place_holder' }],
  },
  level_change: {
    shows: [/^测试结果与当前级别不同/],
    taps: ['调整课程'],
    sends: ['EffectTestResult', { userOption: ButtonType.ButtonConfirm }],
  },
  prepare_lesson: { shows: ['课程有点难？'], taps: ['学习预备课'], opens: 'Hello, English!' },
  companions: { shows: [/^为你找到了几位/, '阿哲', '你的排名'], taps: ['开始学习'] },
  companions_ahead: { shows: ['已经 2 天没有学习', '阿哲', 'A1 U2-1'], taps: ['去超过他们'] },
  overtaken: { shows: ['— 超过了 5 位学伴 —'], taps: ['继续学习'] },
  overtaken_and_clock_in: {
    shows: ['超过了 5 位学伴', /^今日打卡成功\s*已累计打卡 20 天$/],
    taps: ['立即分享', '关闭'],
    sends: ['GenerateSharePic', { placeHolder: 'place_holder' }],
  },
  camp_goal: { shows: ['7 天完成一个单元'], taps: ['去学习课程'], opens: LESSON, sends: entered('camp_goal') },
  learn_report: {
    shows: ['学习报告', '连读与句子重音'],
    taps: ['领取专属学习计划'],
    opens: PLAN,
    sends: entered('learn_report'),
  },
  archive_report: {
    shows: ['学习档案', '一般过去时'],
    taps: ['领取专属学习计划'],
    opens: PLAN,
    sends: entered('archive_report'),
  },
  study_team: {
    shows: ['组队打卡，一起坚持'],
    taps: ['去组队'],
    opens: '一起打卡，互相督促',
    sends: entered('study_team'),
  },
};

/**
 * `skip_lessons` has to stay last: its taps move the learner on to "A Gift for Mum", and the first
 * entries of `pages` expect to find that lesson.
 */
const cards: Record<HomeOffer, Screen> = {
  first_lesson: { shows: ['从这里开始你的第一节课'], taps: ['开始学习'], opens: LESSON },
  lesson_or_test: { shows: ['为你推荐的课程'], taps: ['去做测试'], opens: PLACEMENT },
  first_lesson_from_ad: { shows: ['这节课适合你吗？'], taps: ['去做测试'], opens: PLACEMENT },
  special_button: { shows: ['Can I Try It On?'], taps: ['加入训练营'], opens: CAMP },
  review: {
    shows: ['开始复习'],
    taps: ['开始复习', '开始复习'],
    opens: '先来回顾一个单词。',
    sends: ['StartNewLesson', { lessonId: { id: '210200202', type: IMLessonType.LESSON_TYPE_REVIEW } }],
  },
  level_test: { shows: ['全面检测英语水平', '水平测试'], taps: ['开始测试'], opens: PLACEMENT },
  milestone_test: { shows: ['A1·中级测试'], taps: ['开始测试'], opens: '01.笔试' },
  study_plan: { shows: ['定一个目标，每天进步一点点'], taps: ['制定计划'], opens: PLAN },
  lesson_end: { shows: ['你学完了全部课程', '后续课程即将上线', 'B2·初级', 'C1'] },
  level_overflow: {
    shows: ['你的英语已经很棒了'],
    picture: 'map_high_level.png',
    taps: ['立即下载'],
    calls: 'launchAppInMarket',
  },
  camp_report: { shows: ['训练营结营报告'], taps: ['查看报告'], opens: CAMP },
  skip_lessons: {
    shows: ['课程知识点', '· Can I ...? 提出请求'],
    taps: ['跳过以上2节课', '确认跳课'],
    opens: 'A Gift for Mum',
    sends: ['AckSkipLesson', { accept: true, toLessonId: '210200204' }],
  },
};

/** The map itself and the pages near it, at the lesson to which the last card has skipped. */
const pages: Screen[] = [
  { shows: ['A Gift for Mum'], taps: ['教材'], opens: 'Unit 03. 在城市里' },
  { shows: ['A Gift for Mum'], taps: ['当前位置'], opens: LESSON },
  // The calendar shows the camp's goal until the learner has a plan.
  { shows: ['A Gift for Mum'], taps: [/\/10\s*分钟$/, /^完成目标可得50元优惠券/], opens: CAMP },
  { route: '//make_plan', shows: [PLAN], taps: ['确定专属计划'], opens: '我的学习目标' },
  { route: '//attendance', shows: ['学习打卡', '本阶段目标：达到A1高级'] },
  {
    orders: { plan: { hasJustFinished: true } },
    route: '//plan_guide',
    shows: ['恭喜你获得新的徽章'],
    picture: 'badge_blur_shadow.png',
    taps: ['开始学习'],
    opens: '让学习成为一种习惯',
  },
  {
    route: '//lesson_detail?lesson_id=210200304&lesson_type=LESSON_TYPE_ADVANCE_TEST_REVIEW',
    shows: ['来自课程「Can I Try It On?」', '55%'],
    taps: ['开始复习'],
    opens: '先来回顾一个单词。',
  },
  {
    orders: { exam: { placementAt: 4 } },
    route: '//exam_continue',
    shows: ['When does the train leave?'],
    taps: ['不清楚答案'],
    opens: '完成单词拼写',
  },
];

/**
 * Sets up the server, opens the screen, checks it and taps through it. It never navigates back,
 * because the next visit starts by opening the home page again.
 */
async function visit(phone: Phone, { orders, route, shows, picture, taps = [], opens, sends, calls }: Screen) {
  const sent = async () => (sends ? await phone.requests(sends[0]) : []);
  // Several screens send the same operation, so earlier requests have to be left out. If three
  // were there before, `slice(3)` below keeps only those of this visit. Counting before the page
  // opens also includes a request that is sent without a tap.
  const before = (await sent()).length;
  // Has to precede the home route: the page fetches its pop-up and card when it mounts and would
  // otherwise get those of the previous visit.
  if (orders) await phone.order(orders);
  // Remounts the home page, which fetches its pop-up and its card.
  await phone.openRoute('//main?force=true');
  await phone.wait(500);
  if (route) await phone.openRoute(route);

  for (const text of shows) await phone.see(text);
  if (picture) {
    // The callback runs in the browser, where the app lives in the first iframe. The markup is
    // read just once, after the texts have shown.
    const html = await phone.standIn(() => document.querySelector('iframe')!.contentDocument!.body.innerHTML);
    expect(html).toContain(picture);
  }
  await phone.tap(...taps);
  if (calls) {
    expect(await phone.calls(calls)).toHaveLength(1);
    await phone.standIn((standIn) => standIn.foreground());
  } else if (opens) {
    await phone.see(opens);
  } else if (taps.length > 0) {
    await phone.seeNo(shows[0]!);
  }
  // Comes after the checks above, when the taps have had their effect. The list of one element
  // fails on a missing request and on a second one, while `objectContaining` lets the request
  // carry further fields.
  if (sends) expect((await sent()).slice(before)).toEqual([expect.objectContaining(sends[1])]);
}

testIn(['Chromium'], 'pop-ups, cards and the pages near the map show their texts and lead on', async (phone) => {
  const preferences = { introHomeAnchor: true, introCalendar: true, introTextBook: true };
  await phone.start({}, { preferences });
  await phone.see('Can I Try It On?');
  for (const [name, screen] of Object.entries(popUps)) {
    // The spread comes last, so an entry with its own `orders` would replace this whole object and
    // lose its pop-up. No entry in `popUps` or `cards` has any.
    await visit(phone, { orders: { homeNotices: { popUp: name as PopUpName } }, ...screen });
  }
  for (const [name, screen] of Object.entries(cards)) {
    await visit(phone, { orders: { course: { offer: name as HomeOffer } }, ...screen });
  }
  for (const page of pages) await visit(phone, page);
  // Checked once for the whole run, so a failure here doesn't tell by itself which visit caused
  // the report.
  expect(await phone.crashReports()).toEqual([]);
});
