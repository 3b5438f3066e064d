import { Palette } from '@/constants/palette';
import { $zh, S } from '@/generated/i18n';
import { leavePage } from '@/infra/router/leave_page';
import { Setting } from '@/infra/util/setting';
import { latinBold, regular } from '@/infra/widget/text/text_styles';
import { type BuildContext, Column, Picture, SizedBox, Spacer, State, Text, view } from '@/toolkit';
import { SheetAgreementLine } from '../form/agreement_line';
import { LoginButton } from '../form/buttons';
import { logEvent, logSheetEvent, SHEET_PARAMS } from '../login_events';
import type { LoginPageProps } from '../login_pages';
import { closeAfterLogin } from '../open_login_pages';
import { SheetPanel } from '../sheet/sheet_panel';
import { ThirdLoginIcons } from '../third_party/third_login_icons';
import { loadThirdLoginOptions, NO_THIRD_LOGIN } from '../third_party/third_login_options';
import { OneTapLogin } from './one_tap_login';

const POSITION = 'oneclick_login_page';

class QuickLoginBTestState extends State<LoginPageProps> {
  private readonly _login = new OneTapLogin(this, {
    resultParams: SHEET_PARAMS,
    onSuccess: () => leavePage(this.context),
  });
  private _acceptContact = true;
  private _hasToggled = false;
  private _showAgreementHint = false;
  private _thirdLoginOptions = NO_THIRD_LOGIN;

  override initState() {
    closeAfterLogin(this);
    void loadThirdLoginOptions().then((options) => this.setState(() => (this._thirdLoginOptions = options)));
    void Setting.autoAgreeUserProtocol().then((on) => {
      if (!this._hasToggled) this.setState(() => (this._acceptContact = on));
    });
    logSheetEvent('enter_page', { content: POSITION, enter_from: this.widget.bundle.getString('loginFrom') });
    this._login.loadCarrierInfo(this.widget.bundle);
  }

  build(context: BuildContext) {
    const { carrier, phoneNumber } = this._login;
    return (
      <SheetPanel bottom={26} onClose={() => leavePage(context)}>
        <Column>
          <Picture src="assets/images/login/app_login_icon.png" width={89} height={89} />
          <Spacer flex={51} />
          <Text style={latinBold(32)}>{phoneNumber}</Text>
          <SizedBox height={8} />
          <Text style={regular(14, Palette.textHint)}>{`认证服务由${carrier.name}提供`}</Text>
          <Spacer flex={60} />
          <LoginButton text={(S.of(context) ?? $zh).quickLogin} diagonal onTap={() => this._logIn()} />
          <Spacer flex={149} />
          <ThirdLoginIcons
            isQuickLogin
            options={this._thirdLoginOptions}
            onTap={(logIn) => (this._acceptContact ? void logIn(context) : this._showHint())}
          />
          <Spacer flex={51} />
          <SheetAgreementLine
            accepted={this._acceptContact}
            onToggle={() => this._toggle()}
            carrier={carrier}
            showHint={this._showAgreementHint}
          />
        </Column>
      </SheetPanel>
    );
  }

  private _logIn(): void {
    if (this._login.isRequesting) return;
    logSheetEvent('click', { content: 'oneclick_login', position: POSITION });
    if (this._acceptContact) return void this._login.start();
    this._showHint();
    logEvent('show', { content: 'lack_author', position: POSITION });
  }

  private _toggle(): void {
    if (this._login.isRequesting) return;
    this._hasToggled = true;
    this.setState(() => {
      this._acceptContact = !this._acceptContact;
      this._showAgreementHint = false;
    });
    if (!this._acceptContact) logSheetEvent('click', { content: 'authorize_cancel', position: POSITION });
  }

  private _showHint(): void {
    this.setState(() => (this._showAgreementHint = true));
  }
}

export const QuickLoginBTestPage = view(QuickLoginBTestState);
