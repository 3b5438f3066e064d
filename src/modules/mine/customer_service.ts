import { buildSettings } from '@/constants/build_settings';
import { RETRY_LATER_TIP } from '@/constants/tips';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { onNextLearner } from '@/infra/widget/dialog/dialog_owner';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import type { RouteIntent } from '@/packages/vt_smart_router';
import { Value } from '@/packages/vt_value';
import { debugPrint } from '@/platform';
import { ReqOfInitSettings } from '@/protocol/common';
import { type BuildContext, PageRoute } from '@/toolkit';

/** Opens the customer service's web page for the logged-in user. */
export const openCustomerService = waitingTap(async (context: BuildContext) => {
  let url: string;
  try {
    url = await customerServiceUrl();
  } catch (error) {
    debugPrint(error);
    ToastUtil.showShortToast(RETRY_LATER_TIP);
    return;
  }
  // It would cover a page that opened meanwhile, for instance from a notification.
  if (!context.route?.isCurrent) return;
  // As a parameter, not in the route's URL, which becomes the route's name in crash reports.
  void RouterUtil().navigator(context, '//webview', { params: { url }, routeBuilder });
});

/** The page closes when another learner logs in: they would write under the previous one's token. */
function routeBuilder(_: BuildContext, { target, routeUrl }: RouteIntent): PageRoute {
  const route = new PageRoute(() => target, { name: routeUrl ?? undefined });
  void route.popped.then(onNextLearner(() => route.close()));
  return route;
}

/** The URL carries the session token, which the page expects. Never log it. */
async function customerServiceUrl(): Promise<string> {
  const settings = await askServer((api) => api.InitSettings(new ReqOfInitSettings()));
  const url = settings?.appFeedbackUrl || buildSettings.customerServiceUrl;
  const appInfo = new Value(await CommonPlugin.getAppInfo());
  const read = (key: string) => appInfo.at(key).string ?? '';
  const params = {
    sdk_language: 'zh-CN',
    access_token: read('x_vl_token'),
    x_vl_version: read('x_vl_version'),
    net: read('ac'),
    carrier: read('carrier'),
    os: read('device_platform'),
  };
  const query = Object.entries(params).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${url}${url.includes('?') ? '&' : '?'}${query.join('&')}`;
}
