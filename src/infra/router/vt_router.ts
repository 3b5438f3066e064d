/** Opens web pages inside the app. */
import type { BuildContext } from '@/toolkit';
import { VTCommonUrl } from '../util/url/vt_common_url';
import { RouterUtil } from './router_util';

export interface WebViewOptions {
  url: string;
  title?: string;
  /** This and the following flags are strings; "1" means on. */
  immersiveStatusBar?: string;
  hideBackButton?: string;
  disableBounce?: string;
}

export const VTRouter = {
  enterWebView(context: BuildContext, options: WebViewOptions): void {
    const { url, title = null, immersiveStatusBar = null, hideBackButton = null, disableBounce = null } = options;
    const params = {
      url,
      title,
      immersive_status_bar: immersiveStatusBar,
      hide_back_btn: hideBackButton,
      bounce_disable: disableBounce,
    };
    void RouterUtil().navigator(context, '//webview', { params });
  },

  privacyProtocol(context: BuildContext): void {
    VTRouter.enterWebView(context, { url: VTCommonUrl.privacyProtocol, title: '隐私协议' });
  },

  userProtocol(context: BuildContext): void {
    VTRouter.enterWebView(context, { url: VTCommonUrl.userProtocol, title: '用户协议' });
  },
};
