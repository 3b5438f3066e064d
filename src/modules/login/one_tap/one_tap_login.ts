import { RouterUtil } from '@/infra/router/router_util';
import { isOnline } from '@/infra/util/net_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountError } from '@/packages/account';
import type { SmartBundle } from '@/packages/vt_smart_router';
import { debugPrint } from '@/platform';
import type { State } from '@/toolkit';
import { reasonOf, refreshUser } from '../account_steps';
import { type EventParams, logLoginResult } from '../login_events';
import { closeLoginPages } from '../open_login_pages';

const FALLBACK_DELAY_MS = 2000;

const CARRIER_NAMES = new Map([
  ['mobile', '中国移动'],
  ['unicom', '中国联通'],
  ['telecom', '中国电信'],
]);

interface OneTapOptions {
  /** Leads the parameters of "login_result". */
  resultParams: EventParams;
  onSuccess(): void;
}

/**
 * The login with the SIM card's number, for the full page and the sheet page. A failed attempt is retried once; after
 * the second failure the SMS login opens above the page.
 */
export class OneTapLogin {
  carrier = { code: '', name: '' };
  /** As the carrier masked it. */
  phoneNumber = '';
  /** Stays true after a success, until the page is gone. */
  isRequesting = false;
  private _cancelFallback?: () => void;

  constructor(
    private readonly _page: State,
    private readonly _options: OneTapOptions,
  ) {}

  /** Takes the carrier info from the route's parameters, or else asks the host. Returns whether the route had it. */
  loadCarrierInfo(bundle: SmartBundle): boolean {
    const [carrier, phoneNumber] = [bundle.getString('carrier'), bundle.getString('phoneNumber')];
    const isGiven = carrier !== '' && phoneNumber !== '';
    if (isGiven) this._setupCarrierInfo(carrier, phoneNumber);
    else void this._askCarrierInfo();
    return isGiven;
  }

  async start(): Promise<void> {
    this.isRequesting = true;
    this._cancelFallback?.();
    if (!(await isOnline())) {
      this.isRequesting = false;
      ToastUtil.showShortToast('没有检测到网络');
      return;
    }
    const failure = await ToastUtil.duringLoading(async () => {
      const first = await this._tryQuickLogin();
      return first?.canRetry ? this._tryQuickLogin() : first;
    });
    if (failure) return this._giveUp(failure.reason);
    this._succeed();
    this._options.onSuccess();
  }

  /** Resolves with the failure, or with `undefined` after a login. */
  private async _tryQuickLogin(): Promise<{ reason: string; canRetry: boolean } | undefined> {
    const finishLate = () => {
      this._succeed();
      closeLoginPages();
    };
    try {
      return (await Account.instance.oneKeyLogin(finishLate)).success ? undefined : { reason: '', canRetry: true };
    } catch (error) {
      // After a time limit the first attempt still runs.
      return { reason: reasonOf(error), canRetry: !(error instanceof AccountError && error.isTimeLimit) };
    }
  }

  private _succeed(): void {
    void refreshUser();
    ToastUtil.showShortToast('登录成功');
    logLoginResult(this._options.resultParams, 'oneclick_login');
  }

  private _giveUp(reason: string): void {
    this.isRequesting = false;
    ToastUtil.showShortToast('登录失败，尝试其它登录方式');
    logLoginResult(this._options.resultParams, 'oneclick_login', reason);
    const { context } = this._page;
    this._cancelFallback = this._page.after(FALLBACK_DELAY_MS, () => {
      if (context.route?.isCurrent) void RouterUtil().navigator(context, '//sms_pass_login');
    });
  }

  private async _askCarrierInfo(): Promise<void> {
    const { carrier, phoneNumber } = (await Account.instance.getCarrierInfo().catch(debugPrint)) ?? {};
    this._page.setState(() => {
      if (carrier != null && phoneNumber != null) this._setupCarrierInfo(String(carrier), String(phoneNumber));
      else ToastUtil.showShortToast('运营商获取失败，请尝试其它登录方式');
    });
  }

  private _setupCarrierInfo(code: string, phoneNumber: string): void {
    this.carrier = { code, name: CARRIER_NAMES.get(code) ?? '' };
    this.phoneNumber = phoneNumber;
  }
}
