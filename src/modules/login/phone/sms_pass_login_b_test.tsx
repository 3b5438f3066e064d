/** The SMS-code and password login, laid out for the login sheet. */
import { leavePage } from '@/infra/router/leave_page';
import { Setting } from '@/infra/util/setting';
import { medium } from '@/infra/widget/text/text_styles';
import { type BuildContext, Column, MediaInfo, Spacer, Stack, State, Text, unfocus, view } from '@/toolkit';
import { AgreementHint, SheetAgreementLine } from '../form/agreement_line';
import { logSheetEvent, SHEET_PARAMS } from '../login_events';
import type { LoginPageProps } from '../login_pages';
import { SHEET_MARGIN, SheetPanel } from '../sheet/sheet_panel';
import { ThirdLoginIcons } from '../third_party/third_login_icons';
import { PhoneLoginMixin } from './phone_login_mixin';

const POSITION = 'standard_login_page';

class SMSPassLoginBTestState extends PhoneLoginMixin(State<LoginPageProps>) {
  readonly resultParams = SHEET_PARAMS;
  private _hasToggled = false;

  private get _fromQuickLoginPage(): boolean {
    return this.bundle.getBoolean('from_quick_login_page');
  }

  override initState() {
    super.initState();
    this.loginModel.acceptContact = true;
    void Setting.autoAgreeUserProtocol().then((on) => {
      if (!this._hasToggled) this.setState(() => (this.loginModel.acceptContact = on));
    });
    logSheetEvent('enter_page', { content: POSITION, enter_from: this.enterFrom });
  }

  build(context: BuildContext) {
    const back = this._fromQuickLoginPage ? () => leavePage(context) : undefined;
    return this.withUnfocus(
      <SheetPanel bottom={24} onClose={() => this._close()} onBack={back}>
        <Column cross="stretch">
          <Spacer flex={20} />
          <Text style={medium(24)}>手机快捷登录/注册</Text>
          <Spacer flex={50} />
          {this.buildInputs()}
          <Spacer flex={36} />
          {this.buildButtons()}
          <Spacer flex={114} />
          <ThirdLoginIcons
            options={this.thirdLoginOptions}
            onTap={(logIn) => (this.loginModel.acceptContact ? void logIn(context) : this._showHint())}
          />
          <Spacer flex={50} />
          <Stack>
            <SheetAgreementLine accepted={this.loginModel.acceptContact} onToggle={this.toggleAgreement} />
            {this.showAgreementHint && this._buildHint(MediaInfo.of(context).size.width)}
          </Stack>
        </Column>
      </SheetPanel>,
    );
  }

  onAgreementChanged(accepted: boolean): void {
    this._hasToggled = true;
    if (!accepted) logSheetEvent('click', { content: 'authorize_cancel', position: POSITION });
  }

  onAgreementMissing(): void {
    this._showHint();
    // Reports depend on this position, although it names the one-tap page.
    logSheetEvent('show', { content: 'lack_author', position: 'oneclick_login_page' });
  }

  onLoginStarted(): void {
    logSheetEvent('click', { content: 'standard_login', position: POSITION });
  }

  private _buildHint(screenWidth: number) {
    const offset = Math.max(0, screenWidth / 2 - 145);
    const left = offset - SHEET_MARGIN;
    return <AgreementHint side="above" frameLeft={left} arrowLeft={left + (offset === 0 ? 10 : 48)} />;
  }

  /** The keyboard would cover the hint. */
  private _showHint(): void {
    unfocus();
    this.setState(() => (this.showAgreementHint = true));
  }

  /** Takes the one-tap page below along, so that the sheet closes. */
  private _close(): void {
    const oneTapPage = this._fromQuickLoginPage && this.context.route?.below?.pageContext;
    leavePage(this.context);
    if (oneTapPage) leavePage(oneTapPage);
  }
}

export const SMSPassLoginBTestPage = view(SMSPassLoginBTestState);
