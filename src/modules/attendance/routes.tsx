import type { RouteTable } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';

const AttendancePage = lazyPage(async () => (await import('./attendance_page')).AttendancePage);

export const routes: RouteTable = {
  '//attendance': (bundle) => <AttendancePage enterFrom={bundle.getString('log_enter_from', '')} />,
};
