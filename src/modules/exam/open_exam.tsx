/** Opens the test page. Importing this module does not load the page's code. */
import { type BuildContext, lazyPage, PageRoute, preloadPage } from '@/toolkit';
import type { ExamConfig } from './exam_config';

export const EXAM_ROUTE = 'exam';

const ExamMain = lazyPage(async () => (await import('./exam_main')).ExamMain);

/**
 * Replaces the calling page with the test. Does nothing if that page was closed or covered while the code loaded, or if
 * the test's learner is no longer logged in.
 */
export async function openExam(context: BuildContext, config: ExamConfig): Promise<void> {
  const page = <ExamMain {...config} />;
  await preloadPage(page);
  if (!context.route?.isCurrent || !config.learner.isCurrent) return;
  void context.navigator?.pushReplacement(new PageRoute(() => page, { name: EXAM_ROUTE }));
}
