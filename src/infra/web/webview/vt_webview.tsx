/*
 * Prepares a web page's URL and settings, showing a loading bar meanwhile and an error view if
 * that fails, and then renders `WebViewWidget`. Mounting reads the route's options and starts the
 * preparation; its outcome lands in a single field, which `build` turns into one of these views.
 * Retrying from an error view runs the same preparation again, but once it has succeeded it is not
 * repeated for this state. A login by another learner restarts the whole route instead. Leaving,
 * from the bar or an error view, goes through one method that knows whether the page had loaded.
 */
import type { ReactNode } from 'react';
import { SpKeys } from '@/constants/sp_keys';
import { PageStatus, VTScaffold } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { webUrlParam } from '@/infra/router/route_table';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { hasNetwork } from '@/infra/util/net_util';
import { SpUtil } from '@/infra/util/sp_util';
import { Util } from '@/infra/util/util';
import { NetErrorView, ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { getNetworkCommonParams } from '@/network_config';
import { Account, Learner } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint, unwatched } from '@/platform';
import { State, view } from '@/toolkit';
import { openBySchema } from './open_by_schema';
import { parseSchemaCommonParams, type WebSchemaCommonParams, type WebStatus } from './web_common_params';
import { WebUtil } from './web_util';
import { WebViewWidget, type WebViewWidgetProps } from './webview_widget';

export interface VTWebViewProps {
  /** Holds "url", "top_padding" and the options of `WebSchemaCommonParams`. Read once, on mount. */
  bundle: SmartBundle;
  webPageCallback?(status: WebStatus): void;
  /** Called when the learner leaves by the app bar or an error view. By default, closes the route or goes home. */
  onLeave?(): void;
}

/**
 * `page` exists only together with the normal status, so the compiler keeps `build` from using a
 * URL that is not ready.
 */
type Preparation =
  | { status: PageStatus.empty | PageStatus.loading | PageStatus.netError | PageStatus.serverError }
  | { status: PageStatus.normal; page: Pick<WebViewWidgetProps, 'webUrl' | 'webDebuggingEnabled' | 'customSettings'> };

/**
 * The page of "//webview", which other screens also embed. It checks the network, adds the app's common parameters to
 * the URL, and then hands over to `WebViewWidget`.
 */
class VTWebViewState extends State<VTWebViewProps> {
  private _commonParams!: WebSchemaCommonParams;
  private _preparation: Preparation = { status: PageStatus.empty };
  /**
   * Created with the state, so that `isCurrent` can later tell whether the account has changed
   * since.
   */
  private readonly _learner = new Learner();

  override initState() {
    const { bundle } = this.widget;
    // Has to come first: the logging below, the preparation and `build` all read these options.
    this._commonParams = parseSchemaCommonParams(bundle);
    void Mirel.info('VTWebView', `initialUrl = ${bundle.getString('url')}`);
    const { log_content: content, log_enter_from: enter_from } = this._commonParams;
    if (content) void TallyoUtil.onEventV3('enter_webview_page', { content, enter_from });
    void this._prepareWebViewData();
    const callback = () => void unwatched(this._followLearner());
    this.own(Account.instance.addObserver({ observer: {}, callback }));
  }

  /** The web page shows the data of whoever was logged in when it loaded. */
  private async _followLearner(): Promise<void> {
    // A logout alone does not count, as `isLogin` must be true. The page is left alone until
    // somebody else has logged in.
    const isOthers = () => this.mounted && Account.instance.isLogin === true && !this._learner.isCurrent;
    const { route } = this.context;
    // The route may stay covered for long, so the condition is checked again after the wait: by
    // then the page may be gone or the first learner back. Without a route nothing happens.
    if (isOthers() && (await route?.whenCurrent()) && isOthers()) route?.restart();
  }

  build() {
    return <VTScaffold body={this._buildBody()} />;
  }

  private _buildBody(): ReactNode {
    const preparation = this._preparation;
    const retry = () => void this._prepareWebViewData();
    switch (preparation.status) {
      case PageStatus.netError:
        return <NetErrorView retryClosure={retry} backClosure={() => this._leave(false)} />;
      case PageStatus.serverError:
        return <ServerErrorView retryClosure={retry} backClosure={() => this._leave(false)} />;
      case PageStatus.normal:
        return (
          <WebViewWidget
            {...preparation.page}
            webCommonParams={this._commonParams}
            webPageCallback={this.widget.webPageCallback}
            onLeave={(hasLoaded) => this._leave(hasLoaded)}
            topPadding={this.widget.bundle.getDouble('top_padding')}
          />
        );
      // Covers both the empty and the loading status.
      default:
        return <LoadingBar initialShow />;
    }
  }

  /** The only page belongs to onboarding, which goes on at the next launch if the page has failed. */
  private _leave(hasLoaded: boolean): void {
    // An embedding screen that passes `onLeave` decides alone what happens. Error views pass false
    // for `hasLoaded`, as no web page was ever shown.
    if (this.widget.onLeave) this.widget.onLeave();
    else leavePage(this.context, { continuesOnboarding: hasLoaded });
  }

  private async _prepareWebViewData(): Promise<void> {
    const { status } = this._preparation;
    // Lets only the first run and a retry after an error through. A second tap on retry during a
    // run ends here, and a finished page keeps its URL.
    if (status === PageStatus.loading || status === PageStatus.normal) return;
    // Set before the first `await`, so that the guard above already holds for a call made in the
    // meantime.
    this._preparation = { status: PageStatus.loading };
    // Whatever throws during the preparation, a refused script URL included, ends in the server
    // error view, where the learner can retry or leave.
    const prepared = await this._prepare().catch((error): Preparation => {
      debugPrint(error);
      return { status: PageStatus.serverError };
    });
    this.setState(() => (this._preparation = prepared));
  }

  private async _prepare(): Promise<Preparation> {
    // Checked before anything else, so being offline gives its own error view and not the one for
    // server errors.
    if (!(await hasNetwork())) return { status: PageStatus.netError };
    const { bounce_disable, log_enter_from, need_common_params } = this._commonParams;
    const customSettings = { userAgent: await Util.getUserAgent(), bounce_disable };
    const webDebuggingEnabled = (await SpUtil.getInstance()).getBool(SpKeys.webDebuggingEnabled, false);
    const params = await getNetworkCommonParams();
    // Reaches the web page only if the common parameters are wanted, because `params` is otherwise
    // left out of the URL.
    if (log_enter_from) params.enter_from = log_enter_from;
    // Throws for a script URL. Screens that embed this page do not pass through the route table,
    // so the check is needed here as well.
    const initialUrl = webUrlParam(this.widget.bundle, 'url');
    const webUrl = need_common_params ? WebUtil.appendQueryParams(initialUrl, params) : initialUrl;
    return { status: PageStatus.normal, page: { webUrl, webDebuggingEnabled, customSettings } };
  }
}

export const VTWebView = Object.assign(view(VTWebViewState), { openBySchema });
