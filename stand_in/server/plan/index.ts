/** The learning plan and the study reminders. */
import {
  FormatString,
  MileStoneSettingIntro,
  PlanSettingLevelIntro,
  PlanStudyMode,
  RespOfGetLevelInfo,
  RespOfGetPlanStudyHint,
  RespOfSetLearnPlan,
  RespOfSetPlanStudyHint,
  RespOfStudyPlanMission,
  StudyPlanMedal,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import type { OrderHandlers } from '../control';
import { withdrawOffer } from '../course/offers';
import type { Answers } from '../operations';
import type { User } from '../world';
import {
  aimOf,
  currentGoal,
  type Goal,
  goalName,
  goals,
  lessonCounts,
  planMission,
  planOf,
  recommendedGoal,
  storePlan,
} from './plan';

export interface PlanOrder {
  /** As if the learner had sent the code to the service account, or left it. */
  isBindWx?: boolean;
  /** Makes the guidance page celebrate the current milestone. */
  hasJustFinished?: boolean;
}

/**
 * Adds the `plan` key to the shared `AreaOrders` type, so that the handler below is typed with
 * `PlanOrder`.
 */
declare module '../control' {
  interface AreaOrders {
    plan: PlanOrder;
  }
}

const newSwitches = (): PlanOrder => ({});
/**
 * What a learner sees before saving anything: the app's reminder on, at 21:00, and the other one
 * off.
 */
const newReminder = () => ({ appHint: true, wxHint: false, hintHour: 21, hintMinute: 0 });

/**
 * Orders are merged into the stored switches, so a field left out keeps its earlier value; to turn
 * a switch off, send it as false.
 */
export const orders: OrderHandlers = { plan: (user, order) => void Object.assign(user.part(newSwitches), order) };

/**
 * A level without stages has no milestone to name, so it is reported as 0: A1初 gives 21010, while
 * B2, whose goal id 24000 is just its level id, gives 0.
 */
const stoneIdOf = ({ id, stage }: Goal) => (stage ? id : 0);

function levelIntro(user: User): PlanSettingLevelIntro[] {
  // The fields that a milestone and a level without stages have in common. `lessonCounts` and
  // `recommendedGoal` work from the learner's progress, so the result differs between users.
  const details = (goal: Goal) => ({
    levelAbilityDesc: goal.abilities.join('\n'),
    unFinishLessonCnt: lessonCounts(user, goal).left,
    tagUrl: goal === recommendedGoal(user) ? pictureUrl('recommended') : '',
  });
  const stone = (goal: Goal) =>
    MileStoneSettingIntro.from({ stoneId: goal.id, stoneName: goal.stage, ...details(goal) });
  // A `Set` keeps the order of first appearance, so the levels stay in the course's order and A1's
  // three goals yield one entry.
  return [...new Set(goals.map(({ levelId }) => levelId))].map((levelId) => {
    const own = goals.filter((goal) => goal.levelId === levelId);
    const first = own[0]!;
    // A level with stages carries its details in its milestones, one without stages carries them
    // itself. The first goal can decide, because a level's goals either all have a stage or are a
    // single goal without one.
    const content = first.stage ? { mileStone: own.map(stone) } : details(first);
    return PlanSettingLevelIntro.from({ levelId, levelName: first.level, ...content });
  });
}

export const answers: Answers = {
  GetLevelInfo(_, user) {
    const current = currentGoal(user);
    const plan = planOf(user);
    // While no plan is stored, `plan` is undefined and its spread adds nothing, so the three aim
    // fields stay unset instead of naming a target.
    return RespOfGetLevelInfo.from({
      errNo: 0,
      userLevel: current.levelId,
      mileStone: stoneIdOf(current),
      levelIntro: levelIntro(user),
      ...(plan && { aimLevel: plan.aim.levelId, aimMileStone: stoneIdOf(plan.aim), aimDays: plan.days }),
      studyMode: [
        PlanStudyMode.from({ modeId: 1, modeName: '轻松', days: 3 }),
        PlanStudyMode.from({ modeId: 2, modeName: '标准', days: 5, modeTagUrl: pictureUrl('recommended') }),
        PlanStudyMode.from({ modeId: 3, modeName: '冲刺', days: 7 }),
      ],
      perDayMinutes: '20',
      perWeekDays: '5',
    });
  },

  SetLearnPlan({ aimLevel, aimMileStone, aimStudyDays }, user) {
    // Uses the same `stoneIdOf` as `GetLevelInfo`, so the numbers sent there can come straight
    // back. Level 24000 with stone 0 finds B2; level 21000 with stone 0 finds nothing, since A1
    // has stages.
    const aim = goals.find((goal) => goal.levelId === aimLevel && stoneIdOf(goal) === aimMileStone);
    // Returns before anything is stored, so an invalid request leaves the earlier plan and the
    // offer as they were.
    if (!aim || aimStudyDays <= 0) return RespOfSetLearnPlan.from({ errNo: 1, errTips: '无效的学习计划' });
    storePlan(user, { aim, days: aimStudyDays });
    withdrawOffer(user, 'study_plan');
    return RespOfSetLearnPlan.from({ errNo: 0 });
  },

  StudyPlanMission(_, user) {
    const current = currentGoal(user);
    const aim = aimOf(user);
    const { hasJustFinished } = user.part(newSwitches);
    const card = planMission(user);
    // Changes only the card built for this response; the learner's real progress stays as it is.
    // The first entry of `cardList` is the progress card, whose title would otherwise still count
    // the lessons left.
    if (hasJustFinished) {
      card.progress = 100;
      card.cardList[0]!.title = FormatString.from({ format: '本阶段已学完' });
    }
    // The comparison relies on ids rising in the course's order. For a learner at A1中 (21020), A0
    // (20000) and A1初 (21010) count as finished, the current one does not. `intro` takes the
    // second ability, so every goal needs at least two.
    const medal = (goal: Goal) =>
      StudyPlanMedal.from({
        milestoneId: goal.id,
        medalName: `${goalName(goal)}徽章`,
        intro: goal.abilities[1],
        isFinished: goal.id < current.id,
      });
    return RespOfStudyPlanMission.from({
      errNo: 0,
      tinyTitle: hasJustFinished ? '恭喜你获得新的徽章' : '我的学习目标',
      mainTitle: hasJustFinished ? `完成${goalName(current)}` : `提升至${goalName(aim)}`,
      finishedMilestone: hasJustFinished ? current.id : 0,
      medalList: goals.map(medal),
      levelInfo: [...(hasJustFinished ? current : aim).abilities],
      card,
      btnTxt: '开始学习',
      schema: '//main?tab=learn',
    });
  },

  PlanStudyHint: (_, user) =>
    RespOfGetPlanStudyHint.from({
      errNo: 0,
      ...user.part(newReminder),
      isBindWx: user.part(newSwitches).isBindWx ?? false,
      wxAccountName: '晴砚英语',
      wxValidateCode: '582716',
      wxAccountQrcode: pictureUrl('share-code'),
    }),

  SetPlanStudyHint({ appHint, wxHint, hintHour, hintMinute }, user) {
    // Copies just the four named fields into the stored reminder, which the next `PlanStudyHint`
    // reads.
    Object.assign(user.part(newReminder), { appHint, wxHint, hintHour, hintMinute });
    return RespOfSetPlanStudyHint.from({ errNo: 0 });
  },
};
