/** Merges the `routes.tsx` of every area into the router's table. */
import type { RouteTable } from '@/infra/router/route_table';
import { mergeAreas } from '@/infra/util/merge_areas';
import type { IRouterMapping } from '@/packages/vt_smart_router';

const tables = import.meta.glob<RouteTable>(['./**/routes.tsx', '../infra/**/routes.tsx'], {
  eager: true,
  import: 'routes',
});
const pages = new Map(Object.entries(mergeAreas(Object.values(tables))));

export const routes: IRouterMapping = {
  findTarget: (url, bundle) => pages.get(url)?.(bundle) ?? null,
};
