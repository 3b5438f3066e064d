import type { ReactElement } from 'react';
import { expect, it, vi } from 'vitest';
import { SmartRouter } from '@/packages/vt_smart_router';
import { debugPrinter } from '@/platform';
import { routes } from './route_table';

const router = new SmartRouter().init('qvschema3024', routes);
const pageOf = (url: string, params = {}) => router.getRouteIntent(url, params)!.target as ReactElement<any> | null;

it.each([
  ['//skip_test?no_level=TRUE', { camp_url: 'camp' }, { campUrl: 'camp', noLevel: true }],
  ['//join_wechat?member_group=true&new_landing=false', {}, { memberGroup: true, newLanding: false, webDebug: false }],
  ['//make_plan?scene=pop', { to_home: true }, { toHome: true, scene: 'pop', enterFrom: '' }],
])('%s with %o passes the expected props to its page', (url, params, taken) => {
  expect(pageOf(url, params)!.props).toMatchObject(taken);
});

it.each([
  '//words_book_example_more?example_type=0',
  '//words_book_example_more?example_data=a',
  '//webview?url=%20JavaScript:alert(1)',
  '//join_camp?camp_url=data:text/html,a',
  '//constructor',
  '//guide_video',
])('%s opens nothing', (url) => {
  vi.spyOn(debugPrinter, 'print').mockImplementation(() => {});
  expect(pageOf(url)).toBeNull();
});
