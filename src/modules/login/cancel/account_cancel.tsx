/** The notice before cancelling an account with a subscription. Its button works only after a countdown. */
import { Palette } from '@/constants/palette';
import { PageStatus, VTAppBar, VTNetPageMixin } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { countDown } from '@/infra/util/timing/count_down';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { Box, Expanded, RichText, Row, State, Text, TextSpan, view } from '@/toolkit';
import { LINK_BLUE } from '../form/login_look';
import { showCancalConfirm } from './account_cancel_confirm_widget';
import { AccountCard } from './account_card';
import { commitCancel } from './commit_cancel';
import { CONFLICT_TITLE, ConflictFrame } from './conflict_frame';
import type { AcccountConflictModel, ConflictData } from './conflict_model';

/**
 * Seeds both the first label and the countdown, so the button shows the full wait before the first
 * report arrives.
 */
const WAIT_SECONDS = 5;
const CONFIRM = '我已知晓，确定注销';

interface AccountCancelProps {
  model: AcccountConflictModel;
  /** The route of the guide to ending the subscription. */
  guideUrl: string;
  conflictData: ConflictData;
  /** Called after the account has been cancelled and this page has closed. */
  callback(): void;
}

class AccountCancelState extends VTNetPageMixin(State<AccountCancelProps>) {
  /**
   * What the page shows comes in through its props, so there is nothing to load first.
   */
  override pageStatus = PageStatus.normal;
  private _secondsLeft = WAIT_SECONDS;

  override initState() {
    super.initState();
    // Each report stores the remaining seconds and rebuilds the button. The button is enabled at
    // exactly 0, so the countdown has to report that value at its end.
    countDown(this, WAIT_SECONDS, (left) => this.setState(() => (this._secondsLeft = left)));
  }

  override startAnew() {
    // Closes instead of reloading, because the model and the conflict data were handed over by the
    // page that opened this one and cannot be requested from here.
    this.context.route?.close();
  }

  override buildAppBar() {
    return <VTAppBar titleText={CONFLICT_TITLE} shadowed />;
  }

  buildDataWidget() {
    const { model } = this.widget;
    const isReady = this._secondsLeft === 0;
    // With 3 seconds left the label ends in （3s） and the button is disabled; at 0 the suffix
    // disappears and it is enabled. A tap deletes nothing yet: it opens the last warning, and the
    // cancellation starts from there.
    const button = (
      <VTButton.green
        text={isReady ? CONFIRM : `${CONFIRM}（${this._secondsLeft}s）`}
        enable={isReady}
        onTap={() => showCancalConfirm(this.context, model.current, () => void this._commitCancel())}
      />
    );
    return (
      <ConflictFrame bottomBar={button}>
        <Text style={medium(14)}>您选择注销以下账号，请认真核对账户信息，并仔细阅读用户须知。</Text>
        <AccountCard model={model.copyToReadyCancel()} readyCancel />
        <Text style={medium(14)}>用户须知，请仔细阅读</Text>
        <Row cross="start" gap={8}>
          <Box width={4} height={4} margin={{ top: 8 }} shape="circle" color={Palette.green} />
          <Expanded>
            <RichText text={this._notice()} />
          </Expanded>
        </Row>
      </ConflictFrame>
    );
  }

  private _notice(): TextSpan {
    const onTap = () =>
      void RouterUtil().navigator(this.context, this.widget.guideUrl, { params: { title: '取消订阅指引' } });
    // The plain strings take the grey style of the outer span. The link sets its own blue and is
    // the one part that reacts to taps.
    return new TextSpan({
      style: regular(12, Palette.textSecondary),
      children: [
        '该账户订阅了苹果连续包月商品，需用户手动取消，',
        new TextSpan({ text: '点击查看取消订阅指引', style: regular(12, LINK_BLUE), recognizer: { onTap } }),
        '，否则仍会继续扣费，且时长无法增加至合并后账号',
      ],
    });
  }

  private _commitCancel(): Promise<void> {
    const { context } = this;
    const { model, conflictData, callback } = this.widget;
    // Closes this page before reporting, so that the conflict page is no longer covered when its
    // callback marks the account as cancelled.
    const closeAndReport = () => {
      context.route?.close();
      callback();
    };
    // The context is that of this page, so the back guard that `commitCancel` adds sits on this
    // route and not on the one below it.
    return commitCancel({ context, model, conflictData, callback: closeAndReport });
  }
}

export const AccountCancelPage = view(AccountCancelState);
