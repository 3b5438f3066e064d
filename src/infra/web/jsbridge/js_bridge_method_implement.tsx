import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { RouterUtil } from '@/infra/router/router_util';
import { ShareType } from '@/infra/share/share_type';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { showDialog } from '@/infra/widget/dialog/dialog';
import { VTDialog } from '@/infra/widget/dialog/vt_dialog';
import { WebImagePreview } from '@/infra/widget/image/web_image_preview';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import { isRouteResult } from '@/packages/vt_smart_router';
import { Value } from '@/packages/vt_value';
import { type BridgeMap, ResultCode } from '@/packages/web_view';
import { clipboard, debugPrint, Fields, launcher, unwatched } from '@/platform';
import type { BuildContext } from '@/toolkit';
import { openBySchema } from '../webview/open_by_schema';
import type { WebAppBarState } from '../webview/web_app_bar';
import { ExamCheckValueNotifier, ExamModel } from './exam_check_value';
import { FetchWeb } from './fetch_web';
import { JsLoginManager } from './js_login_manager';
import { textForm } from './text_form';
import { shareWebLink, showWebShareSheet } from './web_share';

/** The web view page, as the bridge methods act on it. */
export interface BridgePage {
  readonly context: BuildContext;
  /** Null while the page is loading or the bar is hidden; what a page sends for the bar then is dropped. */
  readonly appBar: WebAppBarState | null;
  setStatusBarDarkMode(isDark: boolean): void;
  updateWhenDomReady(): void;
  /** Hides the app bar for true, shows it for false or nothing, and ignores any other value. */
  toggleNavBar(hide: unknown): void;
  /** While false, system back does nothing. */
  setSwipeEnabled(enabled: boolean): void;
  /** While true, back is sent to the page as "view.onClickBackEvent". */
  setupBackPressByJS(value: boolean): void;
  /** Closes the page's route with a result. Returns false if it can't or may not. */
  closeByJS(result: unknown): boolean;
}

export interface FeedJSBridgeReturnResult {
  code: ResultCode;
  data?: BridgeMap;
}

type Result = FeedJSBridgeReturnResult;

const DONE: Result = { code: ResultCode.success };
const DECLINED: Result = { code: ResultCode.failure };
const doneWith = (data: BridgeMap): Result => ({ code: ResultCode.success, data });

const SHARE_TYPES = new Map([
  ['weixin', ShareType.WX_FRIEND],
  ['weixin_moments', ShareType.WX_MOMENTS],
]);

/**
 * The JS bridge's methods for one web view page; `JsBridgeMethods` has their names. Each takes the call's parameters,
 * and throws if one has the wrong type.
 */
export class JsBridgeMethodImplement {
  constructor(private readonly _page: BridgePage) {}

  /** A closed page's script runs on while the page slides out. Replacing "its" route then would replace another. */
  private get _isClosed(): boolean {
    return !this._page.context.route?.isActive;
  }

  viewClose(params: BridgeMap): Result {
    return this._page.closeByJS(params) ? DONE : DECLINED;
  }

  /**
   * Resolves at once for a web page; for any other route, when the opened page closes. Opens nothing over a page that
   * the learner has opened since.
   */
  async viewOpen(params: BridgeMap): Promise<Result> {
    const { context } = this._page;
    const fields = new Fields(params);
    const closeCurrent = fields.bool('close_current') ?? false;
    const url = fields.text('url');
    if (!url || context.route?.isUnderPage || (closeCurrent && this._isClosed)) return DECLINED;
    if (url.includes('//webview')) return openBySchema(context, url, { closeCurrent }) ? DONE : DECLINED;
    const navigatorType = closeCurrent ? 'pushReplacement' : 'push';
    const result = await RouterUtil().navigator(context, url, { params, navigatorType });
    return isRouteResult(result) ? DECLINED : DONE;
  }

  viewSetTitle(params: BridgeMap): Result {
    const title = new Fields(params).text('title') ?? '';
    this._page.appBar?.updateAppBarTitle(title);
    return DONE;
  }

  viewSetupBackPress(): Result {
    this._page.setupBackPressByJS(true);
    return DONE;
  }

  viewSetBackButtonStyle(params: BridgeMap): Result {
    const color = new Fields(params).text('color') ?? 'black';
    this._page.appBar?.updateBackButtonColor(color);
    return DONE;
  }

  viewSetStatusBarStyle(params: BridgeMap): Result {
    const color = new Fields(params).text('color');
    if (color !== undefined) this._page.setStatusBarDarkMode(color !== 'black');
    return DONE;
  }

  viewChangeNavBarByScroll(params: BridgeMap): Result {
    const height = new Fields(params).int('height');
    this._page.appBar?.updateAppBarByScroll(height);
    return DONE;
  }

  appShowAppBar(params: BridgeMap): Result {
    void Mirel.info('JsBridgeMethodImplement', textForm({ show: params.show }));
    this._page.appBar?.appShowAppBar(params.show);
    return DONE;
  }

  toggleNavBar(params: BridgeMap): Result {
    this._page.toggleNavBar(params.hide);
    return DONE;
  }

  safePadding(): Result {
    const { context } = this._page;
    return doneWith({ top: UIUtil.getNotchTopPadding(context), bottom: UIUtil.getNotchBottomPadding(context) });
  }

  setSwipeDisabled(): Result {
    this._page.setSwipeEnabled(false);
    return DONE;
  }

  setSwipeEnabled(): Result {
    this._page.setSwipeEnabled(true);
    return DONE;
  }

  appSendLogV3(params: BridgeMap): Result {
    const fields = new Fields(params);
    const event = fields.text('event');
    if (!event) return DECLINED;
    void TallyoUtil.onEventV3(event, fields.record('params'));
    return DONE;
  }

  appDomReady(): Result {
    this._page.updateWhenDomReady();
    return DONE;
  }

  /** Resolves when a button is tapped, and never if the dialog is closed in another way. */
  appAlert(params: BridgeMap): Promise<Result> {
    const fields = new Fields(params);
    const [title, message, negative, positive] = ['title', 'message', 'cancel_text', 'confirm_text'].map(
      (key) => fields.text(key)?.trim() || undefined,
    );
    const hasButtons = Boolean(negative || positive);
    return new Promise((resolve) => {
      const dialog = () => (
        <VTDialog
          title={title ?? message ?? ''}
          content={title && message}
          negative={negative}
          positive={hasButtons ? positive : '确定'}
          negativeCallBack={() => resolve(doneWith({ code: 0 }))}
          positiveCallBack={() => resolve(doneWith({ code: 1 }))}
        />
      );
      void showDialog(this._page.context, dialog, { barrierDismissible: !hasButtons });
    });
  }

  appToast(params: BridgeMap): Result {
    const text = new Fields(params).text('text');
    if (text) ToastUtil.showShortToast(text);
    return DONE;
  }

  appSetShareInfo(params: BridgeMap): Result {
    debugPrint(`webview shareParams: ${textForm(params)}`);
    this._page.appBar?.updateShowShareButton(params);
    return DONE;
  }

  appShowSharePanel(params: BridgeMap): Result {
    showWebShareSheet(this._page.context, params);
    return DONE;
  }

  appShare(params: BridgeMap): Result {
    const shareType = SHARE_TYPES.get(new Fields(params).text('platform') ?? '');
    if (shareType === undefined) return DECLINED;
    shareWebLink(shareType, params);
    return DONE;
  }

  /** Pages know this name and the next, but the app supports neither. */
  appCheckLoginStatus(): Result {
    return DECLINED;
  }

  appUpdate(): Result {
    return DECLINED;
  }

  async appLogin(params: BridgeMap): Promise<Result> {
    return doneWith(await JsLoginManager.login(params, this._page.context));
  }

  async fetch(params: BridgeMap): Promise<Result> {
    return doneWith(await FetchWeb.fetch(params));
  }

  joinCamp(params: BridgeMap): Result {
    if (this._isClosed) return DECLINED;
    const fields = new Fields(params);
    const logEnterFrom = fields.text('log_enter_from') ?? 'camp_intro';
    void unwatched(fields.bool('status') ? this._pushWeChat() : this._pushHomePage(logEnterFrom));
    return DONE;
  }

  nickName(): Result {
    return doneWith({ nickName: Account.instance.name ?? null });
  }

  async openApp(params: BridgeMap): Promise<Result> {
    const url = new Value(params).at('url').string;
    return url && (await launcher.canLaunch(url)) && (await launcher.launch(url)) ? DONE : DECLINED;
  }

  async wxMiniApp(params: BridgeMap): Promise<Result> {
    const isOpened = await CommonPlugin.openWeChatMiniApp(params);
    if (isOpened === false) ToastUtil.showShortToast('未安装微信，无法分享');
    return isOpened ? DONE : DECLINED;
  }

  send({ value }: BridgeMap): Result {
    ExamCheckValueNotifier.value = new ExamModel(textForm(value));
    return value == null ? DECLINED : DONE;
  }

  setClipboardData(params: BridgeMap): Result {
    const content = new Fields(params).text('content');
    if (content === undefined) return DECLINED;
    void unwatched(clipboard.setText(content));
    return DONE;
  }

  gallery(params: BridgeMap): Result {
    const value = new Value(params);
    const url: unknown = value.at('images').listValue[value.at('index').intValue];
    if (typeof url !== 'string' || !url) return DECLINED;
    void WebImagePreview.preview(this._page.context, url);
    return DONE;
  }

  private _pushWeChat(): Promise<unknown> {
    const params = { new_landing: true };
    return RouterUtil().navigator(this._page.context, '//join_wechat', { params, navigatorType: 'pushReplacement' });
  }

  /** Skips onboarding: a server that still reports this step would lead back here. */
  private _pushHomePage(logEnterFrom: string): Promise<unknown> {
    return RouterUtil().goHome(this._page.context, {
      log_enter_from: logEnterFrom,
      force: true,
      skip_onboarding: true,
    });
  }
}
