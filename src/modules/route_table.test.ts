import type { ReactElement } from 'react';
import { expect, it, vi } from 'vitest';
import { SmartRouter } from '@/packages/vt_smart_router';
import { debugPrinter } from '@/platform';
import { preloadPage } from '@/toolkit';
import { routes } from './route_table';

const router = new SmartRouter().init('qvschema3024', routes);
const pageOf = (url: string, params = {}) => router.getRouteIntent(url, params)!.target as ReactElement<any> | null;

/** The server and the web pages link to these, so none may be dropped or renamed. */
const URLS = `
  //attendance //exam_continue //feed_back //find_password //grading_test //join_camp //join_wechat //learn_reminder
  //lesson_detail //lesson_profile //main //make_plan //member_purchase_record //mine_coupon //plan_guide
  //quick_login //quick_login_b_test //reset_password //skip_test //sms_pass_login //sms_pass_login_b_test
  //study_partner //upgrade_test_preview //webview //words_book_detail //words_book_example_more //words_book_list
`
  .trim()
  .split(/\s+/);

it.each(URLS)('%s opens a page whose code loads', async (url) => {
  const page = pageOf(`${url}?url=https://a.test&camp_url=https://a.test&lesson_id=1`);
  expect(page).not.toBeNull();
  await preloadPage(page);
});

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
