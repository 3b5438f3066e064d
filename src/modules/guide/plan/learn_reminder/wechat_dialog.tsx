import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { POOR_NETWORK_TIP } from '@/constants/tips';
import { VTAppBarBackButton, VTLifecycleState } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { showDialog } from '@/infra/widget/dialog/dialog';
import { DialogBody } from '@/infra/widget/dialog/dialog_body';
import { VTImage } from '@/infra/widget/image/vt_image';
import { GradientText } from '@/infra/widget/text/gradient_text';
import { latinBold, regular, styleIn } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { clipboard, debugPrint } from '@/platform';
import type { RespOfGetPlanStudyHint } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Expanded,
  Flexible,
  type LinearGradient,
  Opacity,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  Text,
  view,
} from '@/toolkit';
import { fetchStudyHint, REMINDER_DIVIDER } from './study_hint';

/** Time to read the toast before WeChat opens. */
const WECHAT_DELAY_MS = 2000;
const BINDING_FAILED = '微信绑定失败，请重试';
const BUTTON_COLOR = 0xff02a675;

const headingStyle = styleIn(TextFont.PingFangSCLight, 16);
const stepStyle = regular(13);
const codeStyle = latinBold(14);
const numberStyle = new VTTextStyle({ fontSize: 24, font: TextFont.AvenirNextBold });
const numberGradient: LinearGradient = { colors: [0xff00e6a9, 0x0000e6a9], begin: 'topCenter', end: 'bottomCenter' };

type ServiceAccount = Pick<RespOfGetPlanStudyHint, 'wxAccountQrcode' | 'wxAccountName' | 'wxValidateCode'>;

/** Resolves when the dialog is closed. The caller asks the server whether the binding succeeded. */
export async function showWxLinkingDialog(context: BuildContext, account: ServiceAccount): Promise<void> {
  await showDialog(context, () => <WxLinkingPage account={account} />, { barrierDismissible: false });
}

/**
 * Binds WeChat for reminders: the learner follows the service account and sends it a code. On their return from WeChat
 * a toast says whether it worked.
 */
class WxLinkingPageState extends VTLifecycleState<{ account: ServiceAccount }> {
  private _openedWeChat = false;

  override onResume() {
    debugPrint('回到微信绑定弹窗了！');
    if (!this._openedWeChat) return;
    this._openedWeChat = false;
    void this._checkBinding();
  }

  private async _checkBinding(): Promise<void> {
    const stored = await fetchStudyHint();
    if (stored) ToastUtil.showShortToast(stored.isBindWx ? '微信绑定成功' : BINDING_FAILED);
    else ToastUtil.showShortToast(POOR_NETWORK_TIP);
  }

  private readonly _saveQrCode = waitingTap(async () => {
    const url = this.widget.account.wxAccountQrcode;
    if (!url) return;
    debugPrint('尝试存储二维码到图库！！！！！！！！！！');
    // The suffix makes the image service deliver the unchanged picture as a JPEG.
    const jpegUrl = `${url}~tplv-noop.jpg`;
    try {
      const isSaved = await CommonPlugin.savePhotoGallery(jpegUrl);
      debugPrint(`存储二维码返回结果：${isSaved}`);
      debugPrint(isSaved ? '存储二维码成功' : '存储二维码失败（未报错）');
      ToastUtil.showShortToast(isSaved ? '保存成功' : '保存失败');
    } catch (error) {
      debugPrint(`存储二维码失败（报错），err ${error}`);
      ToastUtil.showShortToast('保存失败');
    }
  });

  private readonly _copyCode = waitingTap(async () => {
    try {
      await clipboard.setText(this.widget.account.wxValidateCode);
      ToastUtil.showShortToast('验证码复制成功');
      debugPrint('复制验证码');
    } catch (error) {
      debugPrint(`复制失败 ${error}`);
      ToastUtil.showShortToast('验证码复制失败');
    }
    debugPrint('复制成功');
    // Not owned by the dialog: WeChat also opens if the learner has closed it meanwhile.
    await new Promise((resolve) => setTimeout(resolve, WECHAT_DELAY_MS));
    await this._openWeChat();
  });

  private async _openWeChat(): Promise<void> {
    debugPrint('尝试打开微信');
    this._openedWeChat = true;
    try {
      await CommonPlugin.openWeChat();
    } catch (error) {
      debugPrint(`无法调起微信，${error}`);
      ToastUtil.showShortToast(BINDING_FAILED);
      this._openedWeChat = false;
    }
  }

  build() {
    const { wxAccountQrcode, wxAccountName, wxValidateCode } = this.widget.account;
    return (
      <Column main="center" gap={32}>
        <Flexible>
          <Box width={295} radius={16} color={Palette.white} padding={{ top: 36 }}>
            <Column mainSize="min">
              <DialogBody>
                <Column mainSize="min">
                  <Picture src="assets/images/launch/launch_logo.png" width={127} height={19} />
                  <Padding padding={16}>
                    <Text style={headingStyle} textAlign="center">{`微信搜索并关注「${wxAccountName}」`}</Text>
                  </Padding>
                  <Box width={147} height={147} border={{ color: 0x81bbf8e8 }}>
                    <VTImage url={wxAccountQrcode} width={145} height={145} fit="fill" />
                  </Box>
                </Column>
              </DialogBody>
              <Step number="01" top={24} button="保存" onTap={this._saveQrCode}>
                <Text style={stepStyle} maxLines={2}>
                  保存二维码，微信扫一扫关注
                </Text>
              </Step>
              <Box width={247} height={1} color={REMINDER_DIVIDER} />
              <Step number="02" top={6} button="复制" onTap={this._copyCode}>
                <Text style={stepStyle}>向服务号发送验证码</Text>
                <Text style={codeStyle}>{wxValidateCode}</Text>
              </Step>
            </Column>
          </Box>
        </Flexible>
        <VTAppBarBackButton.closeIcon color={Palette.background} onLeadingTab={() => this.context.route?.close()} />
      </Column>
    );
  }
}

interface StepProps {
  number: string;
  /** Of the number; the row overlaps it. */
  top: number;
  button: string;
  onTap(): void;
  children: ReactNode;
}

function Step({ number, top, button, onTap, children }: StepProps) {
  return (
    <SizedBox width={247} height={88}>
      <Stack>
        <Positioned left={0} top={top}>
          <Opacity opacity={0.5}>
            <GradientText data={number} gradient={numberGradient} style={numberStyle} />
          </Opacity>
        </Positioned>
        <Positioned left={0} right={0} top={top + 12}>
          <Row gap={14}>
            <Expanded>
              <Column mainSize="min" cross="start">
                {children}
              </Column>
            </Expanded>
            <VTButton.custom
              text={button}
              width={63.5}
              height={32}
              fontSize={14}
              textFont={TextFont.PingFangSCMedium}
              textColor={BUTTON_COLOR}
              backgroundColor={Palette.white}
              borderColor={BUTTON_COLOR}
              borderWidth={1}
              onTap={onTap}
            />
          </Row>
        </Positioned>
      </Stack>
    </SizedBox>
  );
}

const WxLinkingPage = view(WxLinkingPageState);
