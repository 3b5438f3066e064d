/** Adds a phone number to an account, after a WeChat or Apple sign-in or from the profile page. */
import { Palette } from '@/constants/palette';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Center, MediaInfo, Padding, Row, SizedBox, Text, view } from '@/toolkit';
import { BACK_ICON, CLOSE_ICON, IconButton } from '../form/buttons';
import { logEvent } from '../login_events';
import { closeAfterLogin } from '../open_login_pages';
import { BindingPhoneController } from './binding_phone_controller';
import { type BindingPhoneProps, BindingPhoneType, isWechat } from './binding_phone_type';
import { PhoneCodePageState } from './phone_code_page';

class BindingPhoneState extends PhoneCodePageState<BindingPhoneProps> {
  protected readonly controller: BindingPhoneController = new BindingPhoneController(this);
  private readonly _leave = () => this.controller.leave();

  private get _isSignIn(): boolean {
    return this.widget.type !== BindingPhoneType.bindingPhone;
  }

  override initState() {
    super.initState();
    const enterFrom = isWechat(this.widget.type) ? 'wechat_bind_phone' : 'apple_bind_phone';
    if (!this._isSignIn) return;
    closeAfterLogin(this);
    logEvent('enter_page', { content: 'bind_phone', enter_from: enterFrom });
  }

  override buildAppBar() {
    return (
      <Padding padding={{ left: 4, top: MediaInfo.of(this.context).padding.top, right: 4 }}>
        <Row main="spaceBetween">
          <IconButton icon={BACK_ICON} label="返回" onTap={this._leave} />
          {this._isSignIn && <IconButton icon={CLOSE_ICON} label="关闭" onTap={this._leave} />}
        </Row>
      </Padding>
    );
  }

  protected buildHeading() {
    return (
      <>
        <Text style={medium(24)}>绑定手机号</Text>
        <SizedBox height={8} />
        <Text style={regular(14, Palette.textHint)}>为了保护您的账号安全，请你绑定手机号～</Text>
      </>
    );
  }

  protected override buildFooter() {
    if (!isWechat(this.widget.type)) return null;
    return (
      <Center>
        <VTGestureDetector behavior="opaque" onTap={this._leave}>
          <Box width={44} height={44} margin={{ top: 8 }} alignment="center">
            <Text style={regular(14, Palette.textHint)}>跳过</Text>
          </Box>
        </VTGestureDetector>
      </Center>
    );
  }
}

export const BindingPhonePage = view(BindingPhoneState);
