/** Opens the lesson player. Importing this module does not load the player's code. */
import { slideTransition } from '@/infra/router/router_style';
import { type BuildContext, lazyPage, preloadPage } from '@/toolkit';
import type { LessonRun } from './data/activity_model';
import { preloadCelebration } from './widget/message/celebration';

const loadPlayer = () => import('./activity_main');
const ActivityMain = lazyPage(async () => (await loadPlayer()).ActivityMain);

/** Loads the player's code, and what the first praise needs, ahead of the tap that opens it. */
export async function preloadLessonPlayer(): Promise<void> {
  await Promise.all([loadPlayer(), preloadCelebration()]);
}

/**
 * Replaces a player that has the same lesson open, under the pages that a notification has opened: it would complete
 * the lesson a second time. Does nothing if the calling page was closed or covered while the code loaded. Resolves once
 * the player has been pushed, not when it closes.
 */
export async function openLessonPlayer(context: BuildContext, run: LessonRun): Promise<void> {
  const page = <ActivityMain {...run} />;
  await preloadPage(page);
  if (!context.route?.isCurrent) return;
  const { id } = run.data;
  const older = context.navigator!.routes.find(({ settings }) => id.equals(settings.arguments));
  void context.navigator!.push(slideTransition(page, id));
  older?.close();
}
