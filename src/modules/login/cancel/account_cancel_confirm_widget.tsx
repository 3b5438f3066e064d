/*
 * Warns about what a cancellation deletes and lets the user go on only with the agreement ticked.
 * `showCancalConfirm` chooses the text and passes `next` to the dialog as its positive callback.
 * The tick lives in the dialog's state, so it starts empty whenever the dialog opens. Nothing is
 * deleted here: the callers start the cancellation inside `next`.
 */
import { Palette } from '@/constants/palette';
import { VTRouter } from '@/infra/router/vt_router';
import { type VTDialogProps, VTDialogState } from '@/infra/widget/dialog/vt_dialog';
import { regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { BackScope, Box, type BuildContext, Column, Padding, Row, showStandardDialog, Text, view } from '@/toolkit';
import { LINK_BLUE } from '../form/login_look';
import { ChoiceMark } from './account_card';

/**
 * For deleting the logged-in account. The bracketed names are shown as they stand; nothing is
 * filled in.
 */
const CANCEL_CURRENT =
  '继续操作将永久删除并退登[当前账号]，当前帐号绑定的微信号将会从 [当前账号] 释放，并绑定在 [冲突账号] 上。请确保你在注销前已经充分了解注销后的影响。';
const CANCEL_OTHER =
  '继续操作将永久删除 [冲突账号]，同时自动登录 [当前帐号]。当前手机号将绑定至 [当前账号]。请确保你在注销前已经充分了解注销后的影响。';

/** The last warning before an account is cancelled. `next` runs when the user accepts the agreement and goes on. */
export function showCancalConfirm(context: BuildContext, current: boolean, next: () => void): void {
  const dialog = (
    <BackScope onBack={() => false}>
      <AccountCancelConfirmWidget
        title="重要提示"
        content={current ? CANCEL_CURRENT : CANCEL_OTHER}
        negative="取消"
        positive="下一步"
        positiveCallBack={next}
      />
    </BackScope>
  );
  // Taps on the barrier are refused here and the back key by the `BackScope` above, so the user
  // has to answer with a button.
  void showStandardDialog(context, () => dialog, { barrierDismissible: false });
}

class AccountCancelConfirmWidgetState extends VTDialogState<VTDialogProps> {
  private _selected = false;

  /**
   * The tick reacts on an area of 44 by 44 around a mark of 16 by 16. The link to the agreement
   * has its own detector, so opening it leaves the tick as it is.
   */
  protected override content() {
    const toggle = () => this.setState(() => (this._selected = !this._selected));
    return (
      <Column mainSize="min" cross="stretch">
        <Padding padding={{ left: 20, top: 16, right: 20, bottom: 4 }}>
          <Text style={regular(14, Palette.textSecondary)}>{this.widget.content}</Text>
        </Padding>
        <Row>
          <VTGestureDetector behavior="opaque" semanticsLabel="同意用户协议" onTap={toggle}>
            <Box width={44} height={44} padding={{ left: 20 }} alignment="centerLeft">
              <ChoiceMark selected={this._selected} />
            </Box>
          </VTGestureDetector>
          <Text style={regular(12, Palette.textSecondary)}>我已阅读并同意</Text>
          <VTGestureDetector onTap={() => VTRouter.userProtocol(this.context)}>
            <Text style={regular(12, LINK_BLUE)}>《用户协议》</Text>
          </VTGestureDetector>
        </Row>
      </Column>
    );
  }

  /**
   * Without the tick the base handling, which `next` depends on, is not reached and the user gets
   * a toast instead.
   */
  protected override positiveButtonPressed(): void {
    if (this._selected) super.positiveButtonPressed();
    else ToastUtil.showShortToast('请勾选用户协议');
  }
}

const AccountCancelConfirmWidget = view(AccountCancelConfirmWidgetState);
