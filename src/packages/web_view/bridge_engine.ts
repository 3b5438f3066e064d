import { isMap, logHostFailure, PlatformError, reportUncaught } from '@/platform';
import { parseJsonObject } from '../vt_value';
import { deliveryScript } from './delivery_script';
import type { JavascriptChannel, WebViewController } from './web_view_controller';

export type BridgeMap = Record<string, unknown>;

export enum ResultCode {
  success = 1,
  /** The method failed or declined. */
  failure = 0,
  /** There is no such method, or the page may not call it. */
  refused = -2,
}

/** Serves one method. It may call `reply` at once, later, or never. */
export type BridgeHandler = (params: BridgeMap, reply: (data: BridgeMap | undefined, code: ResultCode) => void) => void;

export interface Authorizer {
  /** Whether the page at `url` may call this method or receive this event. */
  bridgeIsPermitted(name: string, url: string): boolean;
}

/**
 * The JS bridge of one web view: it dispatches the page's calls to the registered handlers, and sends replies and
 * events into the page. A page that the authorizer doesn't permit receives nothing but refusals.
 */
export class JavascriptBridgeEngine {
  /** Set by the `WebView` once the host has created it. */
  webViewController?: Pick<WebViewController, 'evaluateJavascript'>;
  /** As the host last reported it. Never use a message's `currentURL` for this: the page writes that itself. */
  pageUrl = '';
  readonly bridgeChannel: JavascriptChannel = {
    name: 'callMethodParams',
    onMessageReceived: (message) => this._dispatch(message),
  };
  private readonly _registeredBridges = new Map<string, BridgeHandler>();

  constructor(private _authorizer: Authorizer | undefined) {}

  /** Replaces an earlier handler of the same name. */
  registerBridge(name: string, handler: BridgeHandler): void {
    this._registeredBridges.set(name, handler);
  }

  /**
   * Throws if there is no web view. `errorHandler` is called if the page is not permitted to receive the event, has no
   * listener for it, or the host fails to deliver it; without one, the last two are only logged.
   */
  fireEvent(name: string, data?: BridgeMap, { errorHandler }: { errorHandler?(error: unknown): void } = {}): void {
    if (!this.webViewController) throw new Error(`No web view to receive ${name}`);
    if (!this.isPermitted(name)) {
      errorHandler?.(new Error(`The page may not receive ${name}`));
      return;
    }
    const __params = { code: ResultCode.success, data: data ?? {} };
    this._deliver({ __callback_id: name, __event_id: name, __msg_type: 'event', __params }, errorHandler);
  }

  /** Whether the page that the host last reported may call this method or receive this event. */
  isPermitted(name: string): boolean {
    return this._authorizer?.bridgeIsPermitted(name, this.pageUrl) ?? false;
  }

  dispose(): void {
    this.webViewController = undefined;
    this._authorizer = undefined;
  }

  private _dispatch(text: string): void {
    const message = parseJsonObject(text);
    const params = message?.__params;
    const name = isMap(params) ? (params.bridgeName ?? '') : undefined;
    if (!isMap(params) || typeof name !== 'string') {
      // Only a trusted page's mistake is worth a report: any other page could flood the crash reporter.
      if (this.isPermitted('')) reportUncaught(new TypeError('The web page sent a malformed bridge message'));
      return;
    }
    const handler = this.isPermitted(name) ? this._registeredBridges.get(name) : undefined;
    if (!handler) {
      this._deliver({ ...message, __params: { code: ResultCode.refused } }, () => {});
      return;
    }
    handler(params, (data, code) => {
      // Checked again: the page may have navigated away while the handler ran.
      if (this.isPermitted(name)) this._deliver({ ...message, __params: { code, data } });
    });
  }

  /** Delivery fails in normal use, when the page closes or navigates first. */
  private _deliver(message: object, onError: (error: unknown) => void = logHostFailure): void {
    const delivery = this.webViewController?.evaluateJavascript(deliveryScript(message));
    delivery?.then(checkTaken).catch(onError);
  }
}

/** Rejects the delivery script's result if no bridge object of the page took the message. */
function checkTaken(result: string | undefined): void {
  if (result && /no function|cb404|ev404/.test(result)) throw new PlatformError('not_taken', result);
}
