/** The steps of the onboarding chat, and where it continues after a login. */
import { NewUserProgress, type RespOfGetNewUserLabel, UserRoleType } from '@/protocol/common';

/** In the order of the script. */
export enum TaskType {
  chatFirst,
  chatVocation,
  editVocation,
  chatLevel,
  editLevel,
  chatTest,
  toTest,
}

/** What a card reports to the chat page. */
export enum ItemStatus {
  /** It starts to appear. */
  start,
  /** A chooser closes after a pick, or the test offer has settled. */
  end,
  onLogin,
}

export type StepAfterLogin = 'vocation' | 'level' | 'test' | 'camp' | 'home' | 'stay';

/**
 * @param answers the chat's label, updated with the account's answers
 * @param aimLevel from the account's profile
 */
export function stepAfterLogin(
  { userRole, initLevel, levels }: RespOfGetNewUserLabel,
  progress: NewUserProgress,
  aimLevel: string,
): StepAfterLogin {
  if (userRole.role === UserRoleType.UserRoleTypeUnknown) return 'vocation';
  if (progress === NewUserProgress.ProgressFinish) return 'home';
  if (!initLevel.title || initLevel.title === levels[0]?.title) return 'level';
  if (!aimLevel) return 'test';
  if (progress === NewUserProgress.ProgressJoinCamp) return 'camp';
  return progress === NewUserProgress.ProgressJoinGroup ? 'stay' : 'vocation';
}
