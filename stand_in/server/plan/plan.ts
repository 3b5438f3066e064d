/** Each learner's plan, and the course's milestones as the plan pages see them. */
import { FormatString, StudyPlanCard, StudyPlanCardType, StudyPlanMission } from '@/protocol/common';
import { isLearned, progress } from '../course/progress';
import { checkInDays } from '../course/study_time';
import type { User } from '../world';

export interface Goal {
  /** The milestone's id, or the level's if it has no stages. */
  id: number;
  levelId: number;
  level: string;
  /** "初", "中" or "高"; empty for a level without stages. */
  stage: string;
  abilities: readonly string[];
}

/** The sample course ends with B1. */
const LESSONS_PER_LATER_LEVEL = 60;
/** How many milestones ahead the recommended target lies. */
const RECOMMENDED_DISTANCE = 3;
const REWARD_DAYS = 30;

const abilities: Record<string, readonly string[]> = {
  A0: ['认识字母和最常用的单词', '能说简单的问候语'],
  A1初: ['掌握约 300 个常用词', '能打招呼、做自我介绍', '听懂放慢语速的简单问题'],
  A1中: ['掌握约 500 个常用词', '能独立完成购物和点餐', '读懂菜单、价签和路牌'],
  A1高: ['掌握约 800 个常用词', '能问路、订房和买票', '写简短的留言和便条'],
  A2初: ['掌握约 1100 个常用词', '能聊家人、爱好和日常安排', '听懂机场和车站的广播'],
  A2中: ['掌握约 1500 个常用词', '能应对出国旅行的常见场景', '读懂简单的邮件和通知'],
  A2高: ['掌握约 2000 个常用词', '能讲述自己的经历和打算', '听懂日常对话的要点'],
  B1初: ['掌握约 2500 个常用词', '能就熟悉的话题表达看法', '写条理清楚的工作邮件'],
  B1中: ['掌握约 3000 个常用词', '能参加英文会议和面试', '借助字幕看懂英文节目'],
  B1高: ['掌握约 3500 个常用词', '能和外国朋友自在地聊天', '读懂新闻和简易小说'],
  B2: ['掌握约 5000 个词汇', '能流利地讨论和辩论', '不看字幕看懂多数电影'],
  C1: ['掌握约 8000 个词汇', '能胜任全英文的工作和学习', '写出结构严谨的长文'],
  C2: ['词汇量接近母语者', '能准确传达细微的含义', '轻松理解各类口音和文体'],
};

/** In the course's order. */
export const goals: Goal[] = Object.entries(abilities).map(([name, abilities]) => {
  const [level, stage] = [name.slice(0, 2), name.slice(2)];
  const levelId = 20000 + 1000 * ['A0', 'A1', 'A2', 'B1', 'B2', 'C1', 'C2'].indexOf(level);
  return { id: levelId + 10 * (['初', '中', '高'].indexOf(stage) + 1), levelId, level, stage, abilities };
});

export const goalName = ({ level, stage }: Goal) => `${level}${stage || '等'}级`;

export interface Plan {
  aim: Goal;
  /** Study days per week. */
  days: number;
}

const newStore = (): { plan?: Plan } => ({});

/** Undefined until the learner has stored one. */
export const planOf = (user: User) => user.part(newStore).plan;

/** The page that shows the learner's plan, or asks for one. */
export const planSchema = (user: User) => (planOf(user) ? '//plan_guide' : '//make_plan');

export function storePlan(user: User, plan: Plan): void {
  user.part(newStore).plan = plan;
}

export function currentGoal(user: User): Goal {
  const { stops, at } = progress(user);
  return goals.find(({ id }) => id === Number(stops[at]!.milestone.id))!;
}

export function recommendedGoal(user: User): Goal {
  return goals[goals.indexOf(currentGoal(user)) + RECOMMENDED_DISTANCE]!;
}

/** The learner's target, or the recommended one while there is no plan. */
export const aimOf = (user: User) => planOf(user)?.aim ?? recommendedGoal(user);

export function lessonCounts(user: User, goal: Goal): { all: number; left: number } {
  const state = progress(user);
  const lessons = state.course.milestones.find(({ id }) => Number(id) === goal.id)?.lessons;
  if (!lessons) return { all: LESSONS_PER_LATER_LEVEL, left: LESSONS_PER_LATER_LEVEL };
  return { all: lessons.length, left: lessons.filter((lesson) => !isLearned(state, lesson)).length };
}

/** The progress within the learner's milestone. */
export function planMission(user: User): StudyPlanMission {
  const current = currentGoal(user);
  const next = goals[goals.indexOf(current) + 1]!;
  const aim = aimOf(user);
  const { all, left } = lessonCounts(user, current);
  const toAim = goals.filter(({ id }) => id < aim.id).reduce((sum, goal) => sum + lessonCounts(user, goal).left, 0);
  const weeks = Math.ceil(toAim / (planOf(user)?.days ?? 5));
  const daysToReward = REWARD_DAYS - (checkInDays(user).length % REWARD_DAYS);
  return StudyPlanMission.from({
    tinyTitle: `本阶段目标：达到${goalName(next)}`,
    mainTitle: `恭喜你完成${goalName(current)}的全部课程`,
    nowLevel: goalName(current),
    nextLevel: goalName(next),
    progress: Math.floor((100 * (all - left)) / all),
    cardList: [
      card(StudyPlanCardType.PROGRESS, '再学$节课', left, `即可挑战${goalName(next)}`),
      card(StudyPlanCardType.REWARD, '再打卡$天', daysToReward, '可得7天会员'),
    ],
    remainText: `预计 ${weeks} 周后达到${goalName(aim)}，调整计划`,
    schema: planSchema(user),
  });
}

function card(cardType: StudyPlanCardType, format: string, value: number, subtitle: string): StudyPlanCard {
  return StudyPlanCard.from({ cardType, title: FormatString.from({ format, args: [String(value)] }), subtitle });
}
