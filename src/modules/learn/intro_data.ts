/** Which of the learn page's coach marks this installation has shown. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';

/** Each coach mark's preference key. */
export const IntroType = {
  textbook: SpKeys.introTextBook,
  calendar: SpKeys.introCalendar,
  anchor: SpKeys.introHomeAnchor,
} as const;
export type IntroType = (typeof IntroType)[keyof typeof IntroType];

export async function isHasShowIntro(type: IntroType): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(type, false);
}

export async function saveShowIntro(type: IntroType): Promise<void> {
  await (await SpUtil.getInstance()).putBool(type, true);
}

/** Whether the user has opened a lesson. The calendar and textbook coach marks wait for that. */
export async function isLearned(): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(SpKeys.learned, false);
}

export async function saveLearned(): Promise<void> {
  await (await SpUtil.getInstance()).putBool(SpKeys.learned, true);
}
