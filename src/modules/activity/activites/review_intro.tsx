/** The one-time intro that points out the AI tip of a trial review lesson, on exercise and read-after pages. */

import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { showIntroDialog } from '@/infra/widget/dialog/intro_dialog';
import { logHostFailure } from '@/platform';
import { type AiTip, IMLessonType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { ReviewExperienceIntroView } from '../intro/review_experience_intro_view';

export async function isReviewIntroDue(lessonType: IMLessonType | undefined, aiTip: AiTip): Promise<boolean> {
  if (lessonType !== IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW || !aiTip.tips) return false;
  return !(await SpUtil.getInstance()).getBool(SpKeys.introReviewExperience, false);
}

/** Resolves when the intro has closed. If the page is gone or covered, the intro is skipped and stays due. */
export async function showReviewIntro(context: BuildContext, tips: string): Promise<void> {
  if (!context.route?.isCurrent) return;
  await showIntroDialog(context, <ReviewExperienceIntroView tipText={tips} />);
  await (await SpUtil.getInstance()).putBool(SpKeys.introReviewExperience, true).catch(logHostFailure);
}
