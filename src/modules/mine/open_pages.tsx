/** Opens the pages behind the mine tab that have no route URL. Their code loads on first use. */
import { pushPage } from '@/infra/router/push_page';
import type { PreviewLesson } from '@/protocol/common';
import { type BuildContext, lazyPage } from '@/toolkit';

const MineProfilePage = lazyPage(async () => (await import('./profile/profile_page')).MineProfilePage);
const About = lazyPage(async () => (await import('./about/about')).About);
const CMSLessonList = lazyPage(async () => (await import('./cms/cms_lesson_list')).CMSLessonList);

export const openProfile = (context: BuildContext) => pushPage(context, <MineProfilePage />);

export const openAbout = (context: BuildContext) => pushPage(context, <About />);

export const openCMSLessons = (context: BuildContext, lessons: readonly PreviewLesson[]) =>
  pushPage(context, <CMSLessonList lessons={lessons} />);
