/** Routes whose pages are still to be built. An area's own `routes.tsx` replaces its rows here. */
import type { ReactNode } from 'react';
import type { RouteTable } from '@/infra/router/route_table';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { ComingPage } from './coming_page';

type PageOf = (bundle: SmartBundle, route: string) => ReactNode;
type Read = (bundle: SmartBundle, key: string) => unknown;

const textOr =
  (fallback: string): Read =>
  (bundle, key) =>
    bundle.getString(key, fallback);
const text = textOr('');
const flagOr =
  (fallback: boolean): Read =>
  (bundle, key) =>
    bundle.getBoolean(key, fallback);
const _flag = flagOr(false);

/** A page that is still to be built. */
const coming =
  (reads: Record<string, Read> = {}): PageOf =>
  (bundle, route) => {
    const params = Object.entries(reads).map(([key, read]) => [key, read(bundle, key)]);
    return <ComingPage name={route} params={Object.fromEntries(params)} />;
  };

const pages: Record<string, PageOf> = {
};

export const comingRoutes: RouteTable = Object.fromEntries(
  Object.entries(pages).map(([route, page]) => [route, (bundle) => page(bundle, route)]),
);
