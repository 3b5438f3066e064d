/** New users' onboarding answers and progress. */
import {
  JoinCampStatus,
  NewUserProgress,
  RespOfCanJoinCamp,
  RespOfGetNewUserLabel,
  RespOfSetUserInfo,
  UserInitLevel,
  UserInitLevelInfo,
  UserRole,
  UserRoleType,
} from '@/protocol/common';
import { pageUrl } from '../addresses';
import type { Answers } from '../operations';
import type { User } from '../world';

interface Onboarding {
  userRole?: UserRole;
  initLevel?: UserInitLevelInfo;
  progress: NewUserProgress;
}

const roles = [
  UserRole.from({ role: UserRoleType.UserRoleTypeUniversityStudent, title: '大学生' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeWorker, title: '上班族' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeSchoolchildren, title: '中小学生' }),
  UserRole.from({ role: UserRoleType.UserRoleTypeFreelancers, title: '自由职业者' }),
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
    return { userRole: roles[1], initLevel: levels[1], progress: NewUserProgress.ProgressFinish };
  }
  return user === user.guest ? { progress: NewUserProgress.ProgressRoleSelect } : { ...onboarding(user.guest) };
}

export function finishOnboarding(user: User): void {
  onboarding(user).progress = NewUserProgress.ProgressFinish;
}

/** The learner has signed up on the camp's web page; the study group comes next. */
export function joinCamp(user: User): void {
  const state = onboarding(user);
  state.progress = Math.max(state.progress, NewUserProgress.ProgressJoinGroup);
}

function campStatusAt(progress: NewUserProgress): JoinCampStatus {
  if (progress === NewUserProgress.ProgressFinish) return JoinCampStatus.JoinCampNot;
  return progress === NewUserProgress.ProgressJoinGroup ? JoinCampStatus.JoinCampAddWx : JoinCampStatus.JoinCampJoin;
}

export const answers: Answers = {
  CanJoinCamp: (_, user) => RespOfCanJoinCamp.from({ errNo: 0, campStatus: campStatusAt(onboarding(user).progress) }),

  GetNewUserLabel(_, user) {
    const { userRole, initLevel, progress } = onboarding(user);
    const label = RespOfGetNewUserLabel.from({ errNo: 0, roles, levels, progress, campUrl: pageUrl('camp') });
    if (userRole) label.userRole = userRole;
    if (initLevel) label.initLevel = initLevel;
    return label;
  },

  SetUserInfo(request, user) {
    const state = onboarding(user);
    if (request.has('userRole')) {
      state.userRole = roles.find(({ role }) => role === request.userRole);
      state.progress = Math.max(state.progress, NewUserProgress.ProgressLevelSelect);
    }
    if (request.has('userSelectLevel')) {
      state.initLevel = levels.find(({ initLevel }) => initLevel === request.userSelectLevel);
      state.progress = Math.max(state.progress, NewUserProgress.ProgressLevelTest);
    }
    return RespOfSetUserInfo.from({ errNo: 0 });
  },
};
