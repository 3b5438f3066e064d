/*
 * Maps the exam's route paths to their pages and turns the values in each route's bundle into page
 * props.
 */
import { type RouteTable, webUrlParam } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';

/**
 * The import sits inside the callback so that a page's module loads on demand; a static import
 * would load it together with this table.
 */
const ExamStartPage = lazyPage(async () => (await import('./start/exam_start_page')).ExamStartPage);
const ExamContinue = lazyPage(async () => (await import('./start/exam_continue')).ExamContinue);
const UpgradeTestPreview = lazyPage(async () => (await import('../upgrade/upgrade_test_preview')).UpgradeTestPreview);

export const routes: RouteTable = {
  '//grading_test': (bundle) => (
    <ExamStartPage
      isLanding={bundle.getBoolean('user_landing')}
      campUrl={webUrlParam(bundle, 'camp_url')}
      enterFrom={bundle.getString('log_enter_from')}
      scene={bundle.getString('scene')}
    />
  ),
  '//exam_continue': (bundle) => <ExamContinue enterFrom={bundle.getString('log_enter_from')} />,
  '//upgrade_test_preview': (bundle) => <UpgradeTestPreview enterFrom={bundle.getString('log_enter_from')} />,
};
