/**
 * Whether this app version is under store review, which hides some pages. Only iOS asks the server, once per process;
 * the result is cached for offline launches of the same version.
 */
import { SpKeys } from '@/constants/sp_keys';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { askServer } from '@/infra/util/ask_server';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { parseJsonObject, Value } from '@/packages/vt_value';
import { debugPrint, device, withTimeLimit } from '@/platform';
import { ReqOfInitSettings } from '@/protocol/common';

const RETRY_DELAY_MS = 2000;
/** How long a launch waits for the server if an earlier one has stored its answer. */
const STORED_LIMIT_MS = 5000;

export class AppStatus {
  static readonly instance = new AppStatus();

  /** Assumed true until known otherwise. */
  private _review = true;
  private _isFetched = false;

  getLocalAppStatus(): boolean {
    return this._review;
  }

  getLocalAppStatusWithLogin(): boolean {
    return Account.instance.isLogin ?? false;
  }

  /** Resolves with the value stored for the running version, or undefined. */
  async getPersistedReview(): Promise<boolean | undefined> {
    const running = await CommonPlugin.getVersion();
    const stored = (await SpUtil.getInstance()).getString(SpKeys.review);
    const entry = new Value(parseJsonObject(stored));
    const isOfRunning = Boolean(running) && entry.at('version').string === running;
    const review = entry.at('review').raw;
    return isOfRunning && typeof review === 'boolean' ? review : undefined;
  }

  /** Determines the status. Resolves with false if neither the server nor the cache has one. */
  async fetchAppStatus(): Promise<boolean> {
    if (this._isFetched) return true;
    if (!device.isIOS) {
      this._settle(false);
      return true;
    }
    const stored = await this.getPersistedReview();
    if (stored === undefined) {
      await this._fetchWithRetries(4);
    } else {
      await withTimeLimit(this._fetchWithRetries(1), STORED_LIMIT_MS).catch(debugPrint);
      if (!this._isFetched) this._settle(stored);
    }
    return this._isFetched;
  }

  private async _fetchWithRetries(attempts: number): Promise<void> {
    try {
      for (let attempt = 0; attempt < attempts; attempt++) {
        const response = await askServer((api) => api.InitSettings(new ReqOfInitSettings()), { acrossUsers: true });
        if (response?.errNo === 0) return await this._take(response.appPass);
        await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
      }
    } catch (error) {
      debugPrint(error);
    }
  }

  private async _take(review: boolean): Promise<void> {
    // An answer that comes too late for this launch counts from the next one on.
    if (!this._isFetched) this._settle(review);
    debugPrint(`_appStatus: ${review}`);
    const version = (await CommonPlugin.getVersion()) ?? '';
    const sp = await SpUtil.getInstance();
    await sp.putString(SpKeys.review, JSON.stringify({ review, version }));
  }

  private _settle(review: boolean): void {
    this._review = review;
    this._isFetched = true;
  }
}
