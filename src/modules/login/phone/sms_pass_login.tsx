/** The full-screen SMS-code and password login. Its route resolves with true after a login by phone number. */
import { BasePageState } from '@/infra/base';
import { medium } from '@/infra/widget/text/text_styles';
import { BackScope, FittedBox, Flexible, Picture, Row, SizedBox, Stack, Text, view } from '@/toolkit';
import { AgreementHint, AgreementLine } from '../form/agreement_line';
import { FormPage } from '../form/form_page';
import { logEvent } from '../login_events';
import type { LoginPageProps } from '../login_pages';
import { ThirdLoginButtons } from '../third_party/third_login_buttons';
import { PhoneLoginMixin } from './phone_login_mixin';

const POSITION = 'standard_login_page';

class SMSPassLoginState extends PhoneLoginMixin(BasePageState<LoginPageProps>) {
  override resizeToAvoidBottomInset = false;
  readonly resultParams = {};

  override initState() {
    super.initState();
    logEvent('show', { target_type: 'login', content: 'standard_login', enter_from: this.enterFrom });
    logEvent('enter_page', { content: POSITION, enter_from: this.enterFrom });
  }

  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    const thirdLogin = (
      <ThirdLoginButtons
        options={this.thirdLoginOptions}
        onTap={(logIn) => (this.loginModel.acceptContact ? void logIn(this.context) : this.onAgreementMissing())}
      />
    );
    return this.withUnfocus(
      <BackScope onBack={() => false}>
        <FormPage presented={this.bundle.getInt('present') === 1} footer={thirdLogin}>
          <Row gap={8}>
            <Picture src="assets/images/app_icon.png" width={24} height={24} />
            <Flexible>
              <FittedBox fit="scaleDown">
                <Text style={medium(24)}>欢迎使用晴砚英语启航版</Text>
              </FittedBox>
            </Flexible>
          </Row>
          <Gap height={40} />
          {this.buildInputs()}
          <Stack>
            <AgreementLine accepted={this.loginModel.acceptContact} onToggle={this.toggleAgreement} />
            {this.showAgreementHint && <AgreementHint side="below" frameLeft={-8} arrowLeft={3} />}
          </Stack>
          <Gap height={48} />
          {this.buildButtons()}
        </FormPage>
      </BackScope>,
    );
  }

  onAgreementChanged(accepted: boolean): void {
    if (accepted) logEvent('click', { content: 'authorize', position: POSITION });
  }

  onAgreementMissing(): void {
    this.setState(() => (this.showAgreementHint = true));
    logEvent('show', { content: 'lack_author', position: POSITION });
  }

  onLoginStarted(): void {
    logEvent('click', { target_type: 'login', content: 'standard_login', enter_from: this.enterFrom });
  }
}

/** Shrinks where the form would not fit, as in the login sheet on a small phone. */
function Gap({ height }: { height: number }) {
  return (
    <Flexible>
      <SizedBox height={height} />
    </Flexible>
  );
}

export const SMSPassLoginPage = view(SMSPassLoginState);
