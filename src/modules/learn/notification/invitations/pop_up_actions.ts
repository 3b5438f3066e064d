import { POOR_NETWORK_TIP } from '@/constants/tips';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import { debugPrint } from '@/platform';
import { type CommonPopUp, ReqOfGetHomeNotice, type RespOfHandlePopUp } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { learnMapTeacherBubbleNotifier } from '../../learn_notifier';
import { noticeLog } from '../notice_data';
import { handlePopUp } from '../pop_up_dialog';

const LOG_TAG = 'common pop up';

/**
 * The actions of one pushed pop-up: confirming opens its link, after a login if it needs one. Only one confirmation
 * runs at a time, and a dialog that is closing takes no more actions.
 */
export class PopUpAboutNotification {
  constructor(
    readonly data: CommonPopUp,
    private readonly _needLogin: boolean,
  ) {}

  readonly tapConfirm = waitingTap(async (context: BuildContext, schema: string) => {
    if (!context.route?.isActive) return;
    if (this._needLogin) {
      await LoginService.requestLogin(context, 'popup');
      if (!Account.instance.isLogin || !context.route?.isCurrent) return;
    }
    await this.confirmed(context, schema);
  });

  tapClose(context: BuildContext): void {
    if (!context.route?.isActive) return;
    context.route.close();
    this.closed();
  }

  protected async confirmed(context: BuildContext, schema: string): Promise<void> {
    this.pushSchema(context, schema);
  }

  protected closed(): void {}

  protected pushSchema({ overlay, route }: BuildContext, schema: string): void {
    // The link may need a login, which outlasts the dialog and its context.
    void RouterUtil().navigator(overlay?.context ?? null, schema, { params: { log_enter_from: 'popup' } });
    route?.close();
  }
}

/** The actions of a pop-up of the home notice, which also reports the user's choice to the server. */
export class PopUpNotification extends PopUpAboutNotification {
  constructor(
    data: CommonPopUp,
    private readonly _popKey: string,
    needLogin: boolean,
  ) {
    super(data, needLogin);
  }

  /** Leaves the dialog open if the request fails. */
  protected override async confirmed(context: BuildContext, schema: string): Promise<void> {
    const response = await this._handlePopUpAck(true);
    if (!context.route?.isCurrent) return;
    if (!response) return void ToastUtil.showShortToast(POOR_NETWORK_TIP);
    void Mirel.info(LOG_TAG, `RespOfHandlePopUp response error code : ${response.errNo}`);
    if (response.errNo === 0) this.pushSchema(context, schema);
    else {
      context.route.close();
      void this._refuse();
    }
    noticeLog('click', 'popup', this.data);
  }

  protected override closed(): void {
    void this._refuse();
    noticeLog('close', 'popup', this.data);
  }

  /** The server may follow a refusal with a message from the teacher. */
  private async _refuse(): Promise<void> {
    await this._handlePopUpAck(false);
    const response = await askServer((api) => api.GetHomeNotice(new ReqOfGetHomeNotice()));
    if (response?.errNo !== 0) return;
    learnMapTeacherBubbleNotifier.value = response.notice.imNotice;
    debugPrint(`弹窗拉取 IM notice: ${response.notice.imNotice.text}`);
  }

  private async _handlePopUpAck(enter: boolean): Promise<RespOfHandlePopUp | undefined> {
    const response = await handlePopUp(this._popKey, enter);
    void Mirel.info(LOG_TAG, `ReqOfHandlePopUp req popKey: ${this._popKey}, enter: ${enter}`);
    return response;
  }
}
