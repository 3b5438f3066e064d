/** The bottom sheet that holds the login pages in a navigator of its own. Only its pages can close it. */
import { Palette } from '@/constants/palette';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { Account } from '@/packages/account';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint } from '@/platform';
import {
  BackScope,
  Box,
  type BuildContext,
  MediaInfo,
  type ModalRoute,
  Navigator,
  type NavigatorObserver,
  PageRoute,
  Stack,
  State,
  view,
} from '@/toolkit';
import { loginPages } from '../login_pages';

const HEIGHT_SHARE = 716 / 812;
/** The empty route below the first page, which lets that page be popped like any other. */
const BASE_ROUTE = '/';

/** Resolves when the sheet has closed. It stays open if the page that asked for the login closes. */
export async function showLoginBTestPage(
  context: BuildContext | null,
  bundle: SmartBundle,
  isQuickLogin: boolean,
): Promise<void> {
  const overlay = context?.navigator?.overlayContext;
  if (!overlay) return;
  const initialRoute = isQuickLogin ? '//quick_login_b_test' : '//sms_pass_login_b_test';
  const sheet = <LoginSheet initialRoute={initialRoute} bundle={bundle} />;
  await showKXModalBottomSheet(overlay, () => sheet, { barrierDismissibleFlag: false, enableDrag: false });
}

/** The router puts its scheme before the names of the routes that it pushes. */
const isLoginPage = (routeName: string) => Object.keys(loginPages).some((name) => routeName.endsWith(name));

/** Runs `callback` once: when the last page has gone, or when a logged-in user returns to a login page. */
class LoginBTestNavigatorObserver implements NavigatorObserver {
  private _active = true;

  constructor(private readonly _callback: () => void) {}

  didPop(_route: ModalRoute, previous: ModalRoute | null): void {
    const name = previous?.settings.name ?? '';
    // Being logged in is not enough: a WeChat or Apple user is logged in while the binding page is still open.
    const isDone = name === BASE_ROUTE || (Account.instance.isLogin && isLoginPage(name));
    if (!isDone || !this._active) return;
    this._active = false;
    this._callback();
  }

  didRemove(route: ModalRoute, previous: ModalRoute | null): void {
    this.didPop(route, previous);
  }
}

class LoginSheetState extends State<{ initialRoute: string; bundle: SmartBundle }> {
  private readonly _observers = [new LoginBTestNavigatorObserver(() => this.context.route?.close())];

  build(context: BuildContext) {
    const height = MediaInfo.of(context).size.height * HEIGHT_SHARE;
    return (
      <BackScope onBack={() => false}>
        <TapShield behavior="opaque">
          <Box width={Infinity} height={height} color={Palette.white} radius={{ topLeft: 16, topRight: 16 }} clip>
            {/* A navigator's pages are positioned; without a stack around them they escape the rounded corners. */}
            <Stack fit="expand">
              <Navigator observers={this._observers} initialRoutes={() => this._initialRoutes()} />
            </Stack>
          </Box>
        </TapShield>
      </BackScope>
    );
  }

  private _initialRoutes(): ModalRoute[] {
    const { initialRoute: name, bundle } = this.widget;
    debugPrint(`New Navigator: ${name}`);
    const Page = loginPages[name];
    return [new PageRoute(() => null, { name: BASE_ROUTE }), new PageRoute(() => <Page bundle={bundle} />, { name })];
  }
}

const LoginSheet = view(LoginSheetState);
