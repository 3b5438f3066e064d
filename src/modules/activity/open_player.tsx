/** Opens the lesson player. Importing this module does not load the player's code. */
import { slideTransition } from '@/infra/router/router_style';
import { Learner } from '@/packages/account';
import { type BuildContext, lazyPage, preloadPage } from '@/toolkit';
import type { LessonRun } from './data/activity_model';
import { AnswerDataManager } from './data/answer_data_manager';
import { closeLessonDetailBelow } from './main/leave_lesson';
import { preloadCelebration } from './widget/message/celebration';

const loadPlayer = () => import('./activity_main');
const ActivityMain = lazyPage(async () => (await loadPlayer()).ActivityMain);

/** Loads the player's code, and what the first praise needs, ahead of the tap that opens it. */
export async function preloadLessonPlayer(): Promise<void> {
  await Promise.all([loadPlayer(), preloadCelebration()]);
}

/**
 * Replaces a player that has the same lesson open under the pages that a notification has opened: it would complete the
 * lesson a second time. Its detail page goes too. Does nothing if the calling page was closed or covered while the code
 * loaded, or if the lesson's learner is no longer logged in. Resolves once the player has been pushed, not when it
 * closes.
 */
export async function openLessonPlayer(context: BuildContext, run: LessonRun): Promise<void> {
  const { learner = new Learner() } = run;
  const page = <ActivityMain {...run} learner={learner} />;
  await preloadPage(page);
  if (!context.route?.isCurrent || !learner.isCurrent) return;
  const { id } = run.data;
  if (run.moduleIndex !== undefined) void AnswerDataManager.getInstance().clear(id, run.studyProgressId, learner);
  const older = context.navigator!.routes.find(({ settings }) => id.equals(settings.arguments));
  void context.navigator!.push(slideTransition(page, id));
  closeLessonDetailBelow(older);
  older?.close();
}
