/** New users' onboarding answers and progress. */
import {
  JoinCampStatus,
  NewUserProgress,
  RespOfCanJoinCamp,
  RespOfGetABSettings,
  RespOfGetNewUserLabel,
  RespOfGetUserGroupGuide,
  RespOfSetUserInfo,
  UserInitLevel,
  UserInitLevelInfo,
  UserRole,
  UserRoleType,
} from '@/protocol/common';
import { pageUrl } from '../addresses';
import type { OrderHandlers } from '../control';
import { setOffer } from '../course/offers';
import type { Answers } from '../operations';
import type { User } from '../world';

interface Onboarding {
  userRole?: UserRole;
  initLevel?: UserInitLevelInfo;
  progress: NewUserProgress;
}

/** These hold for every user of the device. */
export interface OnboardingOrder {
  /** Leads into the study group through a web page instead of the app's own. */
  groupOnWeb?: boolean;
  /**
   * Sends a returning learner who logs in on the camp's page to the study group instead of the map: to the last step of
   * onboarding, or to the page that the mine tab opens.
   */
  groupRoute?: 'join_wechat?new_landing=true' | 'join_wechat' | false;
}

declare module '../control' {
  interface AreaOrders {
    onboarding: OnboardingOrder;
  }
}

export const CAMP_URL = pageUrl('camp?new_landing=true');
export const TEACHER_WECHAT_ID = 'teacher_emma';

const newSettings = (): OnboardingOrder => ({});
const settings = (user: User) => user.guest.part(newSettings);

export function campGroupSettings(user: User): RespOfGetABSettings {
  return RespOfGetABSettings.from({ errNo: 0, abConfig: new Map([['enable', String(!!settings(user).groupOnWeb)]]) });
}

export const orders: OrderHandlers = {
  onboarding: (user, order) => void Object.assign(settings(user), order),
};

const roles = [
  UserRole.from({ role: UserRoleType.UserRoleTypeWorker, title: '上班族' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeFreelancers, title: '自由职业者' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeUniversityStudent, title: '大学生' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeSchoolchildren, title: '中小学生' }),
];

const levels = [
  UserInitLevelInfo.from({ initLevel: UserInitLevel.UserInitNoobLevel, title: '零基础', desc: '只认识字母和几个单词' }),
  UserInitLevelInfo.from({
    initLevel: UserInitLevel.UserInitPrimaryLevel,
    title: '初级',
    desc: '能说简单的问候和介绍',
  }),
  UserInitLevelInfo.from({ initLevel: UserInitLevel.UserInitMiddleLevel, title: '中级', desc: '能聊日常话题' }),
  UserInitLevelInfo.from({ initLevel: UserInitLevel.UserInitAdvancedLevel, title: '高级', desc: '能流利地表达看法' }),
];

/** A new user who logs in inherits the answers given as a guest on this device. */
export function onboarding(user: User): Onboarding {
  return user.part(newOnboarding);
}

function newOnboarding(user: User): Onboarding {
  if (!user.account.isNew) {
    return { userRole: roles[0], initLevel: levels[1], progress: NewUserProgress.ProgressFinish };
  }
  return user === user.guest ? { progress: NewUserProgress.ProgressRoleSelect } : { ...onboarding(user.guest) };
}

export function finishOnboarding(user: User): void {
  onboarding(user).progress = NewUserProgress.ProgressFinish;
}

/** The learner has signed up on the camp's web page; the study group comes next, then the map asks for a plan. */
export function joinCamp(user: User): void {
  const state = onboarding(user);
  if (state.progress >= NewUserProgress.ProgressJoinGroup) return;
  state.progress = NewUserProgress.ProgressJoinGroup;
  setOffer(user, 'study_plan');
}

function campStatusAt(progress: NewUserProgress): JoinCampStatus {
  if (progress === NewUserProgress.ProgressFinish) return JoinCampStatus.JoinCampNot;
  return progress === NewUserProgress.ProgressJoinGroup ? JoinCampStatus.JoinCampAddWx : JoinCampStatus.JoinCampJoin;
}

export const answers: Answers = {
  CanJoinCamp: (_, user) => RespOfCanJoinCamp.from({ errNo: 0, campStatus: campStatusAt(onboarding(user).progress) }),

  GetNewUserLabel(_, user) {
    const { userRole, initLevel, progress } = onboarding(user);
    const label = RespOfGetNewUserLabel.from({ errNo: 0, roles, levels, progress, campUrl: CAMP_URL });
    if (userRole) label.userRole = userRole;
    if (initLevel) label.initLevel = initLevel;
    const { groupRoute } = settings(user);
    if (groupRoute) label.wxGroupSchema = `qvschema3024://${groupRoute}`;
    return label;
  },

  GetUserGroupGuideV2: ({ mentorType }, user) =>
    RespOfGetUserGroupGuide.from({
      errNo: 0,
      weChatId: TEACHER_WECHAT_ID,
      verificationCode: `Q${user.account.id.slice(-5).padStart(5, '8')}`,
      mentorType,
    }),

  SetUserInfo(request, user) {
    const state = onboarding(user);
    if (request.has('userRole')) {
      state.userRole = roles.find(({ role }) => role === request.userRole);
      state.progress = Math.max(state.progress, NewUserProgress.ProgressLevelSelect);
    }
    if (request.has('userSelectLevel')) {
      state.initLevel = levels.find(({ initLevel }) => initLevel === request.userSelectLevel);
      // A complete beginner takes no placement test.
      const next = state.initLevel === levels[0] ? NewUserProgress.ProgressJoinCamp : NewUserProgress.ProgressLevelTest;
      state.progress = Math.max(state.progress, next);
    }
    return RespOfSetUserInfo.from({ errNo: 0 });
  },
};
