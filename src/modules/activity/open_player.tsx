/** Opens the lesson player. Importing this module does not load the player's code. */
import { slideTransition } from '@/infra/router/router_style';
import { type BuildContext, lazyPage, preloadPage } from '@/toolkit';
import type { LessonRun } from './data/activity_model';

const loadPlayer = () => import('./activity_main');
const ActivityMain = lazyPage(async () => (await loadPlayer()).ActivityMain);

/** Loads the player's code ahead of the tap that needs it. */
export async function preloadLessonPlayer(): Promise<void> {
  await loadPlayer();
}

/** Resolves once the player has been pushed, not when it closes. */
export async function openLessonPlayer(context: BuildContext, run: LessonRun): Promise<void> {
  const page = <ActivityMain {...run} />;
  await preloadPage(page);
  void context.navigator?.push(slideTransition(page));
}
