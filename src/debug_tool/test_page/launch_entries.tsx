/** The rows of the debug test page. Their actions catch nothing: an error goes to the error trace like any other. */
import type { ReactNode } from 'react';
import { pushPage } from '@/infra/router/push_page';
import { RouterUtil } from '@/infra/router/router_util';
import { openBySchema } from '@/infra/web/webview/open_by_schema';
import { WebImagePreview } from '@/infra/widget/image/web_image_preview';
import { PhoneticSymbol } from '@/modules/activity/oral/correct/phonetic_symbol';
import { WordCorrect } from '@/modules/activity/oral/correct/word_correct';
import { showOralIntro } from '@/modules/activity/oral/oral_intro_view';
import { AppStoreFavourableComment } from '@/modules/guide/appstore_favourable_comment';
import { WelcomePage } from '@/modules/launch/welcome_page';
import { showTeamClockInPopUpNotice } from '@/modules/learn/notification/invitations/team_clock_in_pop';
import { showSelfExcessPopupViewNotice } from '@/modules/learn/notification/learn_excess/excess_pop_ups';
import { QuickLoginPage } from '@/modules/login/login_pages';
import { UpgradeLevel } from '@/modules/upgrade/summary/upgrade_level';
import { UpgradeResult } from '@/modules/upgrade/upgrade_result';
import { type NavigatorOptions, SmartBundle } from '@/packages/vt_smart_router';
import { AdvancePopUp, CompanionSelfExcessPopUp } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { RELEASE_WEB_ORIGIN, TEST_WEB_ORIGIN } from '../sample_addresses';
import { InputUrl } from './input_url';
import { RichTextDebug } from './rich_text_debug';
import {
  SAMPLE_PICTURE_URL,
  SAMPLE_TEST_ID,
  sampleLessonId,
  samplePhonemeTips,
  sampleTeamPopUp,
  sampleWordTips,
} from './samples';

/**
 * The page uses the title as the row's key, so titles must be unique. It ignores the action's
 * result, but a returned promise lets other callers wait for the outcome.
 */
export type LaunchEntry = readonly [title: string, action: () => unknown];

/** The camp page's encoded address, followed by the web view's options. */
const CAMP_QUERY =
  `${encodeURIComponent(`${TEST_WEB_ORIGIN}/m/join-campus`)}&immersive_status_bar=1&status_bar_fade_animation=1` +
  '&back_btn_color=white&status_bar_dark_mode=1&bounce_disable=1';
/**
 * Left unencoded, because its row encodes it whole when nesting it in a web view address. Its '?'
 * and '&' then become '%3F' and '%26', and `group_mentor` stays with the inner page instead of
 * becoming an option of the web view.
 */
const MONTH_GROUP_PAGE = `${RELEASE_WEB_ORIGIN}/m/add-group?new_landing=false&group_mentor=month_vip`;
const FROM_MINE_TAB = { log_enter_from: 'mine_tab' };

/**
 * Runs on every build of the page, so the switch row always has the current title. `flip` is
 * stored bare and later called without its object, so it must not depend on `this`.
 */
export function launchEntries(context: BuildContext, listenIntro: { isOn: boolean; flip(): unknown }): LaunchEntry[] {
  // The helpers return actions and do nothing until the tap. The page element itself, with any
  // bundle or pop-up in its props, is already created when the list is built.
  const push = (page: ReactNode) => () => pushPage(context, page);
  // Parameters can come from the address, from `params` or from both: the '新手群' row puts the group
  // flags in its query and the tab in `params`.
  const route = (url: string, params?: NavigatorOptions['params']) => () =>
    RouterUtil().navigator(context, url, { params });
  // Same call as `route`, but it asks the router to replace the current page instead of leaving
  // the navigation type to its default.
  const replaceWith = (url: string, params?: NavigatorOptions['params']) => () =>
    RouterUtil().navigator(context, url, { params, navigatorType: 'pushReplacement' });

  // The two '体验营' rows pass the same query differently. The first wraps it in a web view address
  // and hands that over as the single parameter `camp_url`, so the display options belong to the
  // inner address. The second appends it to the `join_camp` address, where `camp_url` ends at the
  // first '&' and options such as `bounce_disable=1` become parameters beside it. In the first row
  // of the list, a dismissed prompt passes `undefined` on to `openBySchema`.
  return [
    ['测试URL', async () => openBySchema(context, await InputUrl.show(context))],
    ['测试 Rich Text', push(<RichTextDebug />)],
    ['进阶结果页', push(<UpgradeResult testId={SAMPLE_TEST_ID} />)],
    ['新用户引导', push(<WelcomePage start={false} refreshHome={() => {}} />)],
    ['快速登录页面', push(<QuickLoginPage bundle={new SmartBundle()} />)],
    ['进阶成功页', push(<UpgradeLevel popUp={new AdvancePopUp()} />)],
    ['进阶详情', route('//upgrade_test_preview')],
    ['go home(force)', route('qvschema3024://main?force=true')],
    ['go home(main tab)', route('qvschema3024://main?tab=main')],
    ['go home(mine tab)', route('qvschema3024://main?tab=mine')],
    [
      'H5 体验营页面',
      replaceWith('//join_camp', { camp_url: `qvschema3024://webview?url=${CAMP_QUERY}`, no_level: false }),
    ],
    ['测试校验', route('//plan_guide')],
    ['H5 体验营页面(直接跳转)', replaceWith(`qvschema3024://join_camp?camp_url=${CAMP_QUERY}`)],
    ['新手群', route('qvschema3024://join_wechat?member_group=false&new_landing=false', FROM_MINE_TAB)],
    ['年课群', route('qvschema3024://join_wechat?member_group=true&new_landing=false', FROM_MINE_TAB)],
    [
      '月课群',
      route(`qvschema3024://webview?status_bar_color=white&url=${encodeURIComponent(MONTH_GROUP_PAGE)}`, FROM_MINE_TAB),
    ],
    [
      '加微信页面（非NewLanding）',
      route('//join_wechat', { new_landing: false, member_group: false, web_debug: true }),
    ],
    ['加微信页面（非 debug）', route('//join_wechat', { new_landing: true, member_group: false })],
    ['好评弹窗测试', () => AppStoreFavourableComment.show()],
    ['单课讲义页', route('//lesson_profile', { lesson_id: sampleLessonId(), log_enter_from: 'home_card' })],
    ['触发异步异常', rejectSoon],
    ['触发同步异常', throwSoon],
    ['升级弹窗', () => showSelfExcessPopupViewNotice(context, CompanionSelfExcessPopUp.empty)],
    ['单词纠音', () => context.navigator?.push(WordCorrect.pageRoute(sampleWordTips()))],
    ['口语引导', () => showOralIntro(context)],
    ['音标纠音', () => context.navigator?.push(PhoneticSymbol.pageRoute(samplePhonemeTips()))],
    [listenIntro.isOn ? '关闭听力引导页(已开启)' : '开启听力引导页(已关闭)', listenIntro.flip],
    ['学习提醒页', route('//learn_reminder')],
    ['web图片预览测试', () => WebImagePreview.preview(context, SAMPLE_PICTURE_URL)],
    ['继续口语页面', route('//exam_continue')],
    ['组队打卡弹窗', () => showTeamClockInPopUpNotice(context, sampleTeamPopUp())],
  ];
}

/** Causes an unhandled rejection. */
async function rejectSoon(): Promise<void> {
  // Puts the failure after the tap handler has returned. The page drops the promise, so nothing
  // there handles the rejection.
  await new Promise((resolve) => setTimeout(resolve, 1));
  // The double cast gets a null past the type checker, so that the call below compiles and fails
  // at run time with a `TypeError`.
  const nothing = null as unknown as { b(): void };
  nothing.b();
}

/** Causes an uncaught exception. */
function throwSoon(): void {
  // Thrown from a timer callback, the error has no caller that could catch it and belongs to no
  // promise. Thrown directly, it would pass through the tap handler instead.
  setTimeout(() => {
    throw new TypeError('Can\'t add the text "Aaa" to the number 0');
  }, 1);
}
