/**
 * The app's first page. Asks for privacy consent where the platform requires it, fetches the store review status, and
 * then shows the home page or the welcome flow.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { PageStatus, VTLifecycleState, VTScaffold } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { Setting } from '@/infra/util/setting';
import { SpUtil } from '@/infra/util/sp_util';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import { NetErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { HomeTabPage } from '@/modules/home/home_tab_page';
import { AppStatus } from '@/modules/service/app_status';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint, device } from '@/platform';
import { debugPaint, view } from '@/toolkit';
import { PersonalInformationDialog } from './personal_information_dialog';
import { WelcomePage } from './welcome_page';

const DIALOG_DELAY_MS = 20;

export interface HomeEntryPageProps {
  /** Undefined at app start. */
  bundle?: SmartBundle;
}

class HomeEntryPageState extends VTLifecycleState<HomeEntryPageProps> {
  private _pageStatus = PageStatus.loading;
  private _privacyPassed = false;
  private _requesting = false;
  private _child: ReactNode = null;

  override initState() {
    super.initState();
    VTCommonUrl.fetchCurrentHost().catch(debugPrint);
    RouterUtil(); // Listens for URLs from the host.
    ScreenUtil.setPortraitOrientation();
    this._loadDebug().catch(debugPrint);
    this._recordShowEvent();
    void this._showPrivacyDialog();
  }

  override onResume(fromApp: boolean) {
    if (!fromApp) this._recordShowEvent();
    void this._requestReview();
  }

  build() {
    Setting.preLoadWechatSettings();
    if (this._pageStatus === PageStatus.loading) return this._content(<LoadingBar initialShow />);
    if (this._pageStatus === PageStatus.netError) return this._content(this._errorView());
    return this._child;
  }

  private get _tab(): string {
    return this.widget.bundle?.getString('tab') ?? 'main';
  }

  private async _loadDebug(): Promise<void> {
    const preferences = await SpUtil.getInstance();
    debugPaint.sizeEnabled = preferences.getBool(SpKeys.debugPaintSizeEnabled, false);
  }

  private _recordShowEvent(): void {
    if (this._tab && this._tab !== 'main') return;
    const enterFrom = this.widget.bundle?.getString('log_enter_from', 'other') ?? 'other';
    void TallyoUtil.onEventV3('enter_page', { content: 'study', enter_from: enterFrom });
  }

  private async _showPrivacyDialog(): Promise<void> {
    void TallyoUtil.onEventV3('show', { target_type: 'popup', content: 'conceal_popup', position: 'home' });
    if (device.isIOS && !(await hasConsented())) {
      await new Promise<void>((resolve) => this.after(DIALOG_DELAY_MS, resolve));
      await PersonalInformationDialog.showOnContext(this.context, { showCancel: false });
    }
    this._privacyPassed = true;
    // Not earlier: a link would open its page above the notice, and send requests.
    RouterUtil().setContext(this.context);
    await this._requestReview();
  }

  /** Retries until the status is known; later calls make no request. */
  private async _requestReview(): Promise<void> {
    if (!this._privacyPassed || this._pageStatus === PageStatus.normal || this._requesting) return;
    this._requesting = true;
    const isSettled = await AppStatus.instance.fetchAppStatus().catch(() => false);
    this._requesting = false;
    if (!this.mounted) return;
    const skipsOnboarding = this.widget.bundle?.getBoolean('skip_onboarding') ?? false;
    if (isSettled) this._loadChildWidget(skipsOnboarding || AppStatus.instance.getLocalAppStatus());
    this.setState(() => (this._pageStatus = isSettled ? PageStatus.normal : PageStatus.netError));
  }

  private _loadChildWidget(toHomeTab: boolean): void {
    debugPrint(`home entry load child widget: ${toHomeTab}`);
    this._child = toHomeTab ? (
      <HomeTabPage tab={this._tab} />
    ) : (
      <WelcomePage refreshHome={this._welcomeRefresh} start />
    );
    RouterUtil().setShowHomeTab(toHomeTab);
  }

  private readonly _welcomeRefresh = () => {
    this.setState(() => this._loadChildWidget(true));
  };

  private _errorView(): ReactNode {
    if (device.isAndroid) return <NetErrorView retryClosure={() => void this._requestReview()} />;
    return (
      <NetErrorView
        title="你没有开启网络权限"
        desc="请打开系统「设置」-「晴砚英语启航版」开启网络权限"
        retryTitle="设置权限"
        retryClosure={() => CommonPlugin.openSetting().catch(debugPrint)}
      />
    );
  }

  private _content(body: ReactNode): ReactNode {
    return <VTScaffold body={body} backgroundColor={Palette.white} resizeToAvoidBottomInset={false} />;
  }
}

export const HomeEntryPage = view(HomeEntryPageState);

/** Resolves with false if the preferences can't be opened. */
async function hasConsented(): Promise<boolean> {
  try {
    return (await SpUtil.getInstance()).getBool(SpKeys.privacyDialog, false);
  } catch (error) {
    debugPrint(error);
    return false;
  }
}
