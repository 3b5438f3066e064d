/** The first-launch dialog that explains how personal information is used and asks for consent. */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { VTRouter } from '@/infra/router/vt_router';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { UIUtil } from '@/infra/util/ui_util';
import { privacyShowDialog } from '@/infra/widget/dialog/privacy_show_dialog';
import { regular } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { exitApp, unwatched } from '@/platform';
import {
  BackScope,
  Box,
  type BuildContext,
  Center,
  Column,
  Expanded,
  Padding,
  Picture,
  RichText,
  Row,
  ScrollView,
  SizedBox,
  Stack,
  State,
  Text,
  TextSpan,
  view,
} from '@/toolkit';

export interface PersonalInformationDialogProps {
  /** Also shows a button to refuse. */
  showCancel: boolean;
}

class PersonalInformationDialogState extends State<PersonalInformationDialogProps> {
  static readonly regularLine = new VTTextStyle({
    font: TextFont.PingFangSCRegular,
    fontSize: 12,
    lineHeight: 22,
    color: 0xff0090c9,
  });
  private static readonly _regularStyle = regular(12, Palette.textSecondary);

  /** True after the first refusal. */
  private _showRetain = false;

  build(context: BuildContext) {
    return (
      <BackScope onBack={() => false}>
        <Stack fit="expand">
          <LaunchScreen bottom={UIUtil.getNotchBottomPadding(context)} />
          <Box color={0x99000000} />
          <Center>
            <Box color={Palette.white} radius={16} clip>
              {this._showRetain ? this._buildRetainView() : this._buildProtocolView()}
            </Box>
          </Center>
        </Stack>
      </BackScope>
    );
  }

  private _buildProtocolView(): ReactNode {
    return (
      <SizedBox width={295}>
        <Column mainSize="min" cross="stretch">
          {this._buildProtocolTitle()}
          {this._buildProtocolContent()}
          {this._buildProtocolButtons()}
        </Column>
      </SizedBox>
    );
  }

  private _buildProtocolTitle(): ReactNode {
    const font = TextFont.PingFangSCSemibold;
    return (
      <Padding padding={{ top: 20, bottom: 16 }}>
        <Text
          style={new VTTextStyle({ font, fontSize: 20, lineHeight: 28, color: Palette.text })}
          textAlign="center"
          maxLines={1}
        >
          个人信息保护指引
        </Text>
      </Padding>
    );
  }

  private _buildProtocolContent(): ReactNode {
    void TallyoUtil.onEventV3('show', { target_type: 'popup', content: 'conceal_popup', position: 'home' });
    const style = PersonalInformationDialogState._regularStyle;
    const links = [
      '您可以查看完整版',
      this._link('《用户协议》', () => VTRouter.userProtocol(this.context)),
      '和',
      this._link('《隐私协议》', () => VTRouter.privacyProtocol(this.context)),
      '以便了解我们收集、使用、共享、存储信息的情况，以及对信息的保护措施。',
    ];
    return (
      <SizedBox height={120}>
        <ScrollView padding={{ horizontal: 20 }}>
          <Column gap={8} cross="start">
            <Text style={style}>
              我们会遵循隐私政策收集、使用信息，但不会仅因同意本隐私政策而采取强制捆绑的方式收集信息;
            </Text>
            <RichText text={new TextSpan({ style, children: links })} />
            <Text style={style}>
              点击“我知道了”，表明您已阅读并同意相关协议和政策条款，我们将尽全力保护您的合法权益并继续为您提供优质的产品和服务。
            </Text>
          </Column>
        </ScrollView>
      </SizedBox>
    );
  }

  private _buildProtocolButtons(): ReactNode {
    if (!this.widget.showCancel) {
      return (
        <Padding padding={20}>
          <VTButton.green text="我知道了" onTap={() => this._accept('known_it')} />
        </Padding>
      );
    }
    return (
      <Padding padding={20}>
        <TwoButtons
          left={<VTButton.greenBorder text="不同意" onTap={() => this._refuse()} />}
          right={<VTButton.green text="同意" onTap={() => this._accept('accept')} />}
        />
      </Padding>
    );
  }

  private _buildRetainView(): ReactNode {
    return (
      <Box width={300} height={220} padding={{ horizontal: 20, vertical: 24 }}>
        <Column cross="stretch">
          {this._buildRetainTitle()}
          <SizedBox height={8} />
          {this._buildRetainContent()}
          <SizedBox height={24} />
          {this._buildRetainButtons()}
        </Column>
      </Box>
    );
  }

  private _buildRetainTitle(): ReactNode {
    const font = TextFont.PingFangSCSemibold;
    return (
      <Text
        style={new VTTextStyle({ font, fontSize: 16, lineHeight: 24, color: Palette.text })}
        textAlign="center"
        maxLines={2}
      >
        你需要同意本隐私权政策才能继续使用【晴砚英语启航版】
      </Text>
    );
  }

  private _buildRetainContent(): ReactNode {
    const font = TextFont.PingFangSCRegular;
    return (
      <Text style={new VTTextStyle({ font, fontSize: 14, lineHeight: 22, color: Palette.textSecondary })}>
        若你不同意本隐私权政策，很遗憾我们将无法为你提供服务
      </Text>
    );
  }

  private _buildRetainButtons(): ReactNode {
    return (
      <TwoButtons
        left={<VTButton.greenBorder text="仍不同意" onTap={() => void exitApp()} />}
        right={<VTButton.green text="查看协议" onTap={() => this.setState(() => (this._showRetain = false))} />}
      />
    );
  }

  private _link(text: string, onTap: () => void): TextSpan {
    return new TextSpan({ text, style: PersonalInformationDialogState.regularLine, recognizer: { onTap } });
  }

  private _accept(button: string): void {
    this._sendClick(button);
    this.context.route?.close();
    void unwatched(SpUtil.getInstance().then((preferences) => preferences.putBool(SpKeys.privacyDialog, true)));
  }

  private _refuse(): void {
    this._sendClick('reject');
    this.setState(() => (this._showRetain = true));
  }

  private _sendClick(content: string): void {
    void TallyoUtil.onEventV3('click', { target_type: 'button', content, position: 'conceal_pop' });
  }
}

export const PersonalInformationDialog = Object.assign(view(PersonalInformationDialogState), {
  /** Resolves once the user has consented. */
  async showOnContext(context: BuildContext, { showCancel = true } = {}): Promise<void> {
    const builder = () => <PersonalInformationDialog showCancel={showCancel} />;
    await privacyShowDialog({ context, builder, barrierDismissible: false });
  },
});

/** Looks like the host's launch screen, so that the dialog seems to be part of the start. */
function LaunchScreen({ bottom }: { bottom: number }) {
  return (
    <Box color={Palette.white}>
      <Column>
        <Expanded>
          <Center>
            <Box maxWidth={375} width={Infinity} height={Infinity}>
              <Picture src="assets/images/launch/launch_screen.png" />
            </Box>
          </Center>
        </Expanded>
        <Box height={56} alignment="center">
          <Picture src="assets/images/launch/launch_logo.png" width={161} height={24} />
        </Box>
        <SizedBox height={bottom} />
      </Column>
    </Box>
  );
}

function TwoButtons({ left, right }: { left: ReactNode; right: ReactNode }) {
  return (
    <Row gap={16}>
      <Expanded>{left}</Expanded>
      <Expanded>{right}</Expanded>
    </Row>
  );
}
