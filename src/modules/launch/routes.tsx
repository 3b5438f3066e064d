import type { RouteTable } from '@/infra/router/route_table';
import { HomeEntryPage } from './home_entry_page';

export const routes: RouteTable = {
  '//main': (bundle) => <HomeEntryPage bundle={bundle} />,
};
