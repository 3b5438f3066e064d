/** The methods that a trusted web page can call, by name. */
import { type BridgeMap, type JavascriptBridgeEngine, ResultCode } from '@/packages/web_view';
import { debugPrint } from '@/platform';
import type { FeedJSBridgeReturnResult, JsBridgeMethodImplement } from './js_bridge_method_implement';

/**
 * A plain result works as well as a promise, since the caller awaits it.
 */
type Method = (params: BridgeMap) => FeedJSBridgeReturnResult | Promise<FeedJSBridgeReturnResult>;

/**
 * Maps the names that pages call to members of `JsBridgeMethodImplement`. Pages depend on the
 * keys, while `satisfies` makes a misspelt or renamed member a type error, and `as const` keeps
 * each value a literal that can index the class.
 */
export const JsBridgeMethods = {
  'view.close': 'viewClose',
  'view.open': 'viewOpen',
  'view.setTitle': 'viewSetTitle',
  'view.setupBackPress': 'viewSetupBackPress',
  'view.setBackButtonStyle': 'viewSetBackButtonStyle',
  'view.setStatusBarStyle': 'viewSetStatusBarStyle',
  'view.changeNavBarByScroll': 'viewChangeNavBarByScroll',
  'app.sendLogV3': 'appSendLogV3',
  'app.domReady': 'appDomReady',
  'app.alert': 'appAlert',
  'app.setShareInfo': 'appSetShareInfo',
  'app.showSharePanel': 'appShowSharePanel',
  'app.share': 'appShare',
  'app.checkLoginStatus': 'appCheckLoginStatus',
  'app.login': 'appLogin',
  'app.toast': 'appToast',
  'app.showAppBar': 'appShowAppBar',
  'app.update': 'appUpdate',
  'app.fetch': 'fetch',
  'app.joinCamp': 'joinCamp',
  'app.safePadding': 'safePadding',
  'app.toggleNavBar': 'toggleNavBar',
  'app.nickName': 'nickName',
  'app.openApp': 'openApp',
  'app.wxMiniApp': 'wxMiniApp',
  'app.send': 'send',
  'device.setClipboardData': 'setClipboardData',
  'app.gallery': 'gallery',
  'app.setSwipeDisabled': 'setSwipeDisabled',
  'app.setSwipeEnabled': 'setSwipeEnabled',
} as const satisfies Record<string, keyof JsBridgeMethodImplement>;

/** A method that throws or rejects is answered with `ResultCode.failure`. */
export function registerJsMethods(
  engine: JavascriptBridgeEngine,
  implement: JsBridgeMethodImplement,
  log: (text: string) => void,
): void {
  for (const [name, member] of Object.entries(JsBridgeMethods)) {
    // Taken off its object, a method would lose `this`, and with it the page it acts on.
    const method: Method = implement[member].bind(implement);
    engine.registerBridge(name, async (params, reply) => {
      // Names only: the values hold session headers, form data and clipboard texts.
      log(`jsBridge called: ${name} (${Object.keys(params).join(', ')})`);
      // Covers both a throw from a plain method, such as for a parameter of the wrong type, and a
      // rejected promise.
      try {
        // Waits as long as the method does: the reply to `app.alert` comes only after a button is
        // tapped.
        const { data, code } = await method(params);
        reply(data, code);
      } catch (error) {
        debugPrint(`${name} failed: ${error}`);
        // The page learns only the code; the error text goes to the debug output.
        reply(undefined, ResultCode.failure);
      }
    });
  }
}
