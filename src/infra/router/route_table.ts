import type { ReactNode } from 'react';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { parseUrl } from '../util/url/parse_url';

/**
 * An area's pages by route ("//lesson_detail"). Export it as `routes` from a `routes.tsx` in the area's folder, where
 * `modules/route_table.ts` finds it. That file loads at start-up, so it imports its pages through `lazyPage`.
 * A builder that throws opens no page.
 */
export type RouteTable = Record<string, (bundle: SmartBundle) => ReactNode>;

const SCRIPT_PROTOCOLS = new Set(['javascript:', 'vbscript:', 'data:']);

/** Reads the URL of a web page. Throws for a script URL: anybody can send the app a route. */
export function webUrlParam(bundle: SmartBundle, key: string): string {
  const url = bundle.getString(key);
  if (isScriptUrl(url)) throw new TypeError(`${key} is a script`);
  return url;
}

export function isScriptUrl(url: string): boolean {
  return SCRIPT_PROTOCOLS.has(parseUrl(url)?.protocol ?? '');
}
