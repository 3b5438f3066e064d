/** Asks for the characters in a captcha image. Its route resolves with them, or with nothing if cancelled. */

import { Palette } from '@/constants/palette';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { type VTDialogProps, VTDialogState } from '@/infra/widget/dialog/vt_dialog';
import { latin } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import { Box, Column, Padding, Picture, TextEditingController, TextField, view } from '@/toolkit';

const TITLE = '请输入图片中的字符';

interface CaptchaProps {
  /** An encoded image, as the account SDK delivered it. */
  captchaImageData: Uint8Array;
}

/**
 * Shows the image through an object URL and swaps it when tapped. The confirm button and the
 * keyboard's submit key both end in `positiveButtonPressed`, but the key first asks for text if
 * the field is empty.
 */
class CaptchaImageDialogState extends VTDialogState<VTDialogProps & CaptchaProps> {
  private readonly _text = this.own(new TextEditingController());
  private _imageUrl = '';

  override initState() {
    // Set without `setState`, as nothing has been built yet; a refresh needs it.
    this._setImage(this.widget.captchaImageData);
  }

  protected override content() {
    return (
      <Padding padding={{ left: 20, top: 16, right: 20 }}>
        <Column mainSize="min">
          <VTGestureDetector semanticsLabel="换一张" onTap={this._refreshCaptcha}>
            <Picture src={this._imageUrl} scale={1} />
          </VTGestureDetector>
          <Box width={Infinity} margin={{ top: 8 }} padding={8} border={{ bottom: { color: Palette.dividerCool } }}>
            <TextField
              controller={this._text}
              style={latin(16)}
              textAlign="center"
              autofocus
              autocorrect={false}
              onSubmitted={(text) => (text ? this.positiveButtonPressed() : ToastUtil.showShortToast(TITLE))}
            />
          </Box>
        </Column>
      </Padding>
    );
  }

  protected override positiveButtonPressed(): void {
    this.context.route?.close(this._text.text);
  }

  private readonly _refreshCaptcha = waitingTap(async () => {
    // A rejection is logged and then treated like an unsuccessful answer or one without an image:
    // the old picture stays and the toast asks for another try.
    const result = await Account.instance.refreshCaptcha(0).catch(debugPrint);
    const image = result?.success && result.captchaImageData;
    if (image) this.setState(() => this._setImage(image));
    else ToastUtil.showShortToast('请重试刷新');
  });

  /**
   * An object URL keeps its bytes in memory until it is revoked, so each one is registered with
   * `own` for its release.
   */
  private _setImage(bytes: Uint8Array): void {
    const url = URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>]));
    // Captures the local `url`, not `_imageUrl`: after a refresh the field holds a newer URL, and
    // the earlier ones would never be revoked.
    this.own(() => URL.revokeObjectURL(url));
    this._imageUrl = url;
  }
}

const Dialog = view(CaptchaImageDialogState);

export function CaptchaImageDialog({ captchaImageData }: CaptchaProps) {
  return <Dialog title={TITLE} negative="取消" positive="确定" captchaImageData={captchaImageData} />;
}
