/** Leads into the study group, through a web page or the app's own page as the server's A/B setting says. */
import type { ReactNode } from 'react';
import { PageStatus, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import { VTWebView } from '@/infra/web/webview/vt_webview';
import { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint } from '@/platform';
import { ReqOfGetABSettings, ReqOfReportUserSpecialEvent, SpecialEventType } from '@/protocol/common';
import { State, view } from '@/toolkit';
import { putOffOnboarding } from '../open_camp';
import { queryOf } from '../url_query';
import { JoinWeChat, type JoinWeChatProps } from './training_join_wechat';

/**
 * Keeps the page in its loading state for a moment before the forced web page shows.
 */
const WEB_DEBUG_DELAY_MS = 1000;

export interface JoinWeChatBoxProps extends JoinWeChatProps {
  /** Forces the web page, for testing. */
  webDebug: boolean;
}

/**
 * `request` decides between the two pages and records the choice in `_webBundle`. That must happen
 * before `setNormalState`, because from then on `buildDataWidget` shows the web page if the bundle
 * is set and the app's own page if not.
 */
class JoinWeChatBoxState extends VTNetPageMixin(State<JoinWeChatBoxProps>) {
  /** Set if the web page was chosen. */
  private _webBundle?: SmartBundle;

  override initState() {
    super.initState();
    void this.loadData();
  }

  override async request() {
    const { memberGroup, webDebug, newLanding } = this.widget;
    // The members' group has no web variant, so the server isn't asked and nothing is reported.
    if (memberGroup) return this.setNormalState();
    if (webDebug) {
      // An empty map makes `_chooseWebPage` fall back to its default link and view parameters.
      this._chooseWebPage(new Map());
      this.after(WEB_DEBUG_DELAY_MS, () => this.setNormalState());
      return;
    }
    const settings = await askServer((api) =>
      api.GetABSettings(ReqOfGetABSettings.from({ abItem: 'camp_wechat_group' })),
    );
    // Sent without waiting, so the page doesn't depend on it. It is skipped in onboarding, and the
    // early returns above skip it too.
    if (!newLanding) {
      const event = ReqOfReportUserSpecialEvent.from({ eventType: SpecialEventType.EVENT_TYPE_ENTER_CAMP_GROUP });
      void askServer((api) => api.ReportUserSpecialEvent(event));
    }
    return () => {
      // Only the exact string 'true' selects the web page. If there are no settings, the app's own
      // page is shown.
      if (settings?.abConfig.get('enable') === 'true') this._chooseWebPage(settings.abConfig);
      this.setNormalState();
    };
  }

  private _chooseWebPage(config: ReadonlyMap<string, string>): void {
    const { newLanding } = this.widget;
    const link = config.get('web_link') ?? '/m/add-group';
    // The query is appended with `?`, so `web_link` has to be a path without one. By default this
    // gives `/m/add-group?new_landing=true&group_mentor=camp` after the host in onboarding.
    const url = `${VTCommonUrl.host}${link}?new_landing=${newLanding}&group_mentor=camp`;
    debugPrint(`web link url : ${url}`);
    // Later entries win, so the server's view parameters can't replace `can_close_again` or `url`.
    // Spreading `false` adds nothing, which leaves the back button's style to those parameters
    // outside onboarding.
    this._webBundle = new SmartBundle({
      ...queryOf(config.get('web_view_params') ?? 'qvschema3024://webview?status_bar_color=white'),
      ...(newLanding && { back_btn_style: 'close' }),
      can_close_again: false,
      url,
    });
  }

  /** In onboarding this is the only page. */
  override get backCallBack() {
    return this.widget.newLanding ? () => putOffOnboarding(this.context) : undefined;
  }

  override build(): ReactNode {
    return this.pageStatus === PageStatus.normal ? this.buildDataWidget() : super.build();
  }

  buildDataWidget(): ReactNode {
    const { newLanding, memberGroup } = this.widget;
    if (this._webBundle) return <VTWebView bundle={this._webBundle} onLeave={this.backCallBack} />;
    return <JoinWeChat newLanding={newLanding} memberGroup={memberGroup} />;
  }
}

export const JoinWeChatBox = view(JoinWeChatBoxState);
