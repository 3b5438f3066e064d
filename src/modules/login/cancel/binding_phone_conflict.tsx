/**
 * Shows the logged-in account and the one that holds the number. The user cancels one of them, switches to the other
 * account, or goes back to bind another number.
 */
import { VTAppBar, VTNetPageMixin } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { stringifyExactJson } from '@/packages/vt_value';
import { ReqOfGetAccountMergeInfo } from '@/protocol/common';
import { type BuildContext, PageRoute, State, view } from '@/toolkit';
import { logOut, refreshUser } from '../account_steps';
import { AccountCancelPage } from './account_cancel';
import { showCancalConfirm } from './account_cancel_confirm_widget';
import { AccountCard } from './account_card';
import { commitCancel } from './commit_cancel';
import { CanceledBar, ChoosingBar, ConflictHead } from './conflict_bars';
import { CONFLICT_TITLE, ConflictFrame } from './conflict_frame';
import { AcccountConflictModel, type ConflictData, isOtherUser } from './conflict_model';

interface BindingPhoneConflictProps {
  /** With the plus sign. */
  countryCode: string;
  phone: string;
  conflictData: ConflictData;
  /** The account SDK's description of the conflict, which the server needs unchanged. */
  userWorthData: Record<string, unknown>;
}

class BindingPhoneConflictState extends VTNetPageMixin(State<BindingPhoneConflictProps>) {
  /**
   * Empty until the request succeeds, then the current account followed by the other one, which is
   * also the order of the cards.
   */
  private _models: AcccountConflictModel[] = [];
  private _guideUrl = '';
  /**
   * Set once and not reset, since finishing ends by leaving the page.
   */
  private _isFinishing = false;

  /**
   * Derived from the models on each read, so the head, the bottom bar and the back button agree on
   * whether a cancellation has happened.
   */
  private get _canceledModel(): AcccountConflictModel | undefined {
    return this._models.find((model) => model.canceled);
  }

  override initState() {
    super.initState();
    void this.loadData();
  }

  /** The conflict is between two accounts of the previous user. */
  override startAnew() {
    this.context.route?.close();
  }

  /**
   * Waits for the answer first and returns a function that applies it. The number is joined with
   * its plus sign: "+1" and "5550100" give "+15550100". On a server error the function stops
   * before it touches the models.
   */
  override async request() {
    const { countryCode, phone, userWorthData } = this.widget;
    const request = ReqOfGetAccountMergeInfo.from({
      conflictMobile: countryCode + phone,
      passportWorthInfo: stringifyExactJson(userWorthData),
    });
    const response = await askServer((api) => api.GetAccountMergeInfo(request));
    return () => {
      if (this.serverErrorInterceptor(response)) return;
      this._models = [
        new AcccountConflictModel(response.currentAccountInfo, { current: true }),
        new AcccountConflictModel(response.conflictAccountInfo),
      ];
      this._guideUrl = response.schemaForCancelSubscriptionGuide;
      // Comes after the models and the guide route are stored, because the normal state builds the
      // cards from them.
      this.setNormalState();
    };
  }

  /** Only intercepted after a cancellation: simply leaving would keep the cancelled account logged in. */
  override async onBackPressed() {
    void this._handleFinish();
    return false;
  }

  override buildAppBar() {
    // Before a cancellation the arrow simply closes the page; afterwards it takes the same path as
    // the back key.
    const back = () => (this._canceledModel ? void this._handleFinish() : this.context.route?.close());
    return <VTAppBar titleText={CONFLICT_TITLE} shadowed backClosure={back} />;
  }

  buildDataWidget() {
    return (
      <ConflictFrame bottomBar={this._buildBottomBar()}>
        <ConflictHead phone={this.widget.phone} canceledModel={this._canceledModel} />
        {this._models.map((model) => (
          <AccountCard
            key={String(model.current)}
            model={model}
            select={() => this._select(model)}
            switchLogin={() => void this._switchLogin()}
          />
        ))}
      </ConflictFrame>
    );
  }

  private _buildBottomBar() {
    if (this._canceledModel)
      return <CanceledBar model={this._canceledModel} finish={() => void this._handleFinish()} />;
    const selected = this._models.find((model) => model.selected);
    return (
      <ChoosingBar
        hasCancelEnable={this._models.some((model) => model.canCancel)}
        hasSelected={selected !== undefined}
        back={() => this.context.route?.close()}
        cancel={() => selected && this._cancelAccount(selected)}
      />
    );
  }

  /**
   * Sets the flag on all the models, so choosing one card clears the other and at most one stays
   * selected.
   */
  private _select(chosen: AcccountConflictModel): void {
    this.setState(() => {
      for (const model of this._models) model.selected = model === chosen;
    });
  }

  /**
   * An account with a subscription takes the detour over the notice page with its countdown; any
   * other goes straight to the last warning. Both ways end in `commitCancel` with the same
   * callback.
   */
  private _cancelAccount(model: AcccountConflictModel): void {
    const { context } = this;
    const { conflictData } = this.widget;
    const callback = () => {
      // A slow deletion can end after this page has closed. There is no state left to update then,
      // so the login is settled directly, with a logout if the deleted account was the current
      // one.
      if (!context.route?.isActive) return void settleAccount(model.current);
      this.setState(() => {
        // Changes the model in place; the rebuild then shows the stamp and swaps the bottom bar.
        model.canceled = true;
        this.interceptBack = true;
      });
    };
    if (model.data.hasSubscribeOrder) {
      const page = (
        <AccountCancelPage model={model} guideUrl={this._guideUrl} conflictData={conflictData} callback={callback} />
      );
      void context.navigator?.push(new PageRoute(() => page));
    } else {
      showCancalConfirm(context, model.current, () => void commitCancel({ context, model, conflictData, callback }));
    }
  }

  private async _switchLogin(): Promise<void> {
    // Taken before the wait, while this page still has its navigator.
    const root = this._rootContext;
    await ToastUtil.duringLoading(() => settleAccount(true));
    // The page may have closed during the wait; the user is then not pulled away to the login
    // page.
    if (this.context.route?.isActive) goHome(root, '//sms_pass_login');
  }

  private async _handleFinish(): Promise<void> {
    const canceled = this._canceledModel;
    // The bar, the arrow and the back key all lead here, so a second tap during the wait is
    // ignored.
    if (!canceled || this._isFinishing) return;
    this._isFinishing = true;
    const root = this._rootContext;
    // If the other account was deleted, the user stays logged in and lands on the home page. If
    // the current one was deleted, its login is ended and the quick login opens, unless
    // `isOtherUser` reports that the login is no longer the one of this conflict.
    const logsOut = canceled.current && !isOtherUser(this.widget.conflictData);
    await ToastUtil.duringLoading(() => settleAccount(logsOut));
    goHome(root, logsOut ? '//quick_login' : undefined);
  }

  /** Outlives this page, which going home closes. */
  private get _rootContext(): BuildContext | null {
    return this.context.rootNavigator?.overlayContext ?? null;
  }
}

export const BindingPhoneConflictPage = view(BindingPhoneConflictState);

/** After a cancellation, or to switch to the other account. */
async function settleAccount(logsOut: boolean): Promise<void> {
  // The logout has to finish first, so that the refresh works on the state it leaves behind.
  if (logsOut) await logOut();
  await refreshUser();
}

function goHome(root: BuildContext | null, loginRoute?: string): void {
  // Not awaited: during onboarding this pushes a new home page, whose promise resolves only when that page closes.
  void RouterUtil().navigator(root, '//main');
  // Deferred to a later task, so that the login page is opened after the navigation home has been
  // started and not before it.
  if (loginRoute) setTimeout(() => void RouterUtil().navigator(root, loginRoute));
}
