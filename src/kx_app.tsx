/** The root view: the navigator, its providers, and the services that live as long as the app. */
import { Palette } from '@/constants/palette';
import { DebugFloatingButton } from '@/debug_tool/debug_floating_button';
import { GeneratedLocalizationsDelegate, Localizations } from '@/generated/i18n';
import { navigatorKey, routeObserver } from '@/global';
import { statusBarObserver } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { HOME_ROUTE } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { dialogOwnerObserver } from '@/infra/widget/dialog/dialog_owner';
import { OKToast } from '@/infra/widget/toast/toast';
import { resendReports } from '@/modules/activity/saved_progress';
import { HomeEntryPage } from '@/modules/launch/home_entry_page';
import { hasFinishedLanding } from '@/modules/launch/new_user';
import { LoginService } from '@/modules/login/login_service';
import { WsChannelManager } from '@/modules/service/ws';
import { Account } from '@/packages/account';
import { VoiceTestManagerService } from '@/packages/oral_engine';
import { debugPrint, exitApp, type LifecycleState, lifecycle, systemBack, unwatched } from '@/platform';
import { Box, Navigator, PageRoute, State, view } from '@/toolkit';
import { KXTraceCallBack } from './error_trace';

const CHINESE = { languageCode: 'zh', countryCode: '' };

class KXAppState extends State {
  private readonly _texts = new GeneratedLocalizationsDelegate().load(CHINESE);
  private readonly _observers = [routeObserver, statusBarObserver, dialogOwnerObserver, KXTraceCallBack._observer!];

  override initState() {
    ScreenUtil.setPortraitOrientation();
    this.own(lifecycle.listen(didChangeAppLifecycleState));
    this.own(systemBack.listen(() => void onSystemBack()));
    void this._setupApp();
  }

  build() {
    return (
      <Localizations.Provider value={this._texts}>
        <DebugFloatingButton>
          <OKToast>
            <Box color={Palette.white}>
              <Navigator
                globalKey={navigatorKey}
                observers={this._observers}
                initialRoutes={() => [new PageRoute(() => <HomeEntryPage />, { name: HOME_ROUTE })]}
              />
            </Box>
          </OKToast>
        </DebugFloatingButton>
      </Localizations.Provider>
    );
  }

  /** The push connection also serves later logins, so it starts even if the account fails to initialise. */
  private async _setupApp(): Promise<void> {
    void LoginService.instance;
    await Account.instance.init().catch(debugPrint);
    WsChannelManager.instance.init();
    if (Account.instance.isLogin) void resendReports();
    LoginService.onLoginStatus(resendReports, (isLogin) => isLogin && void resendReports());
    // Updates `isFinishedUser()`, which analytics reads.
    LoginService.onLoginStatus(hasFinishedLanding, (isLogin) => isLogin && void unwatched(hasFinishedLanding()));
    VoiceTestManagerService.shared.trackError = (error = '', content = '') =>
      void TallyoUtil.onEventV3('voice manager', { error, content });
  }
}

export const KXApp = view(KXAppState);

function didChangeAppLifecycleState(state: LifecycleState): void {
  if (state === 'resumed') void TallyoUtil.onEventV3('app_resumed');
  if (state === 'paused') void TallyoUtil.onEventV3('app_paused');
}

/** The system back key pops the top route, or exits the app on the first one. */
async function onSystemBack(): Promise<void> {
  if (!(await navigatorKey.currentState?.maybePop())) await exitApp();
}
