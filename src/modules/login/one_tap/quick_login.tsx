/** The full-screen one-tap login. It closes itself once the user is logged in, here or on a page above it. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { $zh, S } from '@/generated/i18n';
import { BasePageState } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { latin, medium } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { Account } from '@/packages/account';
import { BackScope, Box, Column, Picture, Positioned, SizedBox, Spacer, Stack, Text, view } from '@/toolkit';
import { AgreementLine } from '../form/agreement_line';
import { IconButton, LoginButton } from '../form/buttons';
import { logEvent } from '../login_events';
import type { LoginPageProps } from '../login_pages';
import { closeAfterLogin } from '../open_login_pages';
import { OneTapLogin } from './one_tap_login';
import { TipAvatarItem } from './tip_avatar_item';

const POSITION = 'oneclick_login_page';
const CLOSE_AFTER_LOGIN_MS = 1600;
const CLOSE_AFTER_RESUME_MS = 333;
const LOGIN_AREA_HEIGHT = 305;
const GREETING = ['Hello', "I'm your English teacher", 'Come with me'];

class QuickLoginState extends BasePageState<LoginPageProps> {
  override resizeToAvoidBottomInset = false;
  private readonly _login = new OneTapLogin(this, {
    resultParams: {},
    onSuccess: () => this._closeAfter(CLOSE_AFTER_LOGIN_MS),
  });
  private _acceptContact = false;
  private _isLoginSuccess = false;
  private readonly _session = Account.instance.session;

  private get _loginParams() {
    return { target_type: 'login', content: 'oneclick_login', enter_from: this.widget.bundle.getString('loginFrom') };
  }

  override initState() {
    super.initState();
    closeAfterLogin(this);
    logEvent('show', this._loginParams);
    logEvent('enter_page', { content: POSITION, enter_from: this._loginParams.enter_from });
    if (this._login.loadCarrierInfo(this.widget.bundle)) logEvent('show', this._loginParams);
  }

  override onResume() {
    const { isLogin, session } = Account.instance;
    // After a refused logout the previous user is still there.
    if (isLogin && session !== this._session) this._closeAfter(CLOSE_AFTER_RESUME_MS);
  }

  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    const top = UIUtil.getNotchTopPadding(this.context);
    const bottom = UIUtil.getNotchBottomPadding(this.context);
    return (
      <BackScope onBack={() => false}>
        <Stack fit="expand" clip>
          <Picture src="assets/images/login/login_back.png" fit="fitWidth" alignment="topCenter" />
          <Positioned left={6} top={top}>
            <IconButton icon="assets/images/appbar/back_close.png" label="关闭" onTap={() => this._close()} />
          </Positioned>
          <Positioned right={24} top={top + 7}>
            <Picture src="assets/images/app_icon.png" width={30} height={30} />
          </Positioned>
          <Positioned left={0} right={0} bottom={0} height={bottom + LOGIN_AREA_HEIGHT + 120}>
            <Box
              gradient={{
                colors: [0x00101218, 0xf2101218, 0xff101218],
                stops: [0, 0.35, 1],
                begin: 'topCenter',
                end: 'bottomCenter',
              }}
            />
          </Positioned>
          <Positioned left={32} bottom={bottom + LOGIN_AREA_HEIGHT + 32}>
            <Column mainSize="min" cross="start" gap={8}>
              {GREETING.map((title) => (
                <TipAvatarItem key={title} imageName="assets/images/login/login_tip_avatar.png" title={title} />
              ))}
            </Column>
          </Positioned>
          <Positioned left={32} right={32} bottom={bottom} height={LOGIN_AREA_HEIGHT}>
            {this._buildLoginArea()}
          </Positioned>
        </Stack>
      </BackScope>
    );
  }

  private _buildLoginArea() {
    const strings = S.of(this.context) ?? $zh;
    const { carrier, phoneNumber } = this._login;
    return (
      <Column cross="stretch">
        <Text style={medium(12, Palette.white)}>{carrier.name + strings.certification}</Text>
        <SizedBox height={46}>
          <Text style={latin(38, Palette.white)}>{phoneNumber}</Text>
        </SizedBox>
        <AgreementLine accepted={this._acceptContact} onToggle={() => this._toggleAgreement()} carrier={carrier} />
        <Spacer />
        <LoginButton text={strings.quickLogin} onTap={() => this._logIn()} />
        <SizedBox height={16} />
        <VTButton.custom
          text={strings.otherLogin}
          textFont={TextFont.PingFangSCMedium}
          textColor={Palette.textHint}
          borderColor={0x4dffffff}
          borderWidth={1}
          onTap={() => this._openOtherLogin()}
        />
        <Spacer />
      </Column>
    );
  }

  private _toggleAgreement(): void {
    this.setState(() => (this._acceptContact = !this._acceptContact));
    if (this._acceptContact) logEvent('click', { content: 'authorize', position: POSITION });
  }

  private _logIn(): void {
    if (this._login.isRequesting) return;
    logEvent('click', this._loginParams);
    logEvent('click', { target_type: 'login', content: 'oneclick_login', position: POSITION });
    if (this._acceptContact) return void this._login.start();
    ToastUtil.showShortToast('尚未同意“用户协议”和“隐私政策”');
    logEvent('show', { content: 'lack_author', position: POSITION });
  }

  private _openOtherLogin(): void {
    if (this._isLoginSuccess) return;
    void RouterUtil().navigator(this.context, '//sms_pass_login');
    logEvent('click', { target_type: 'login', content: 'other_login', position: POSITION });
  }

  private _close(): void {
    if (!this._isLoginSuccess) leavePage(this.context);
  }

  private _closeAfter(delayMs: number): void {
    this._isLoginSuccess = true;
    this.after(delayMs, () => leavePage(this.context));
  }
}

export const QuickLoginPage = view(QuickLoginState);
