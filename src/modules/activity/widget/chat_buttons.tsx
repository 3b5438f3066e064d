/** The buttons in and under a lesson's chat. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, type BuildContext, isDoubleTap, Padding, Row, State, Text, view } from '@/toolkit';

/** The height of an `ActivityBottomButton` with its margins. */
export function activityBottomButtonH(context?: BuildContext | null): number {
  return 80 + UIUtil.getNotchBottomPadding(context);
}

export interface ActivityBottomButtonProps {
  buttonText: string;
  onTap(): void;
  /** Default true. */
  fadeIn?: boolean;
}

/** A page's full-width button. It takes one tap, and another only after its owner has rendered it again. */
class ActivityBottomButtonState extends State<ActivityBottomButtonProps> {
  /** It can appear where the learner has just tapped, and must not take the second tap of a double tap. */
  private readonly _shownMs = Date.now();
  private _tapped = false;

  override didUpdateWidget() {
    this._tapped = false;
  }

  build(context: BuildContext) {
    const { buttonText, fadeIn = true } = this.widget;
    const button = (
      <Padding padding={{ horizontal: 16, top: 16, bottom: 16 + UIUtil.getNotchBottomPadding(context) }}>
        <VTButton.green text={buttonText} width={UIUtil.getScreenSizeWidth() - 32} onTap={this._onTap} />
      </Padding>
    );
    return fadeIn ? <AlphaAnimationWidget show>{button}</AlphaAnimationWidget> : button;
  }

  private readonly _onTap = () => {
    if (this._tapped || isDoubleTap(this._shownMs)) return;
    this._tapped = true;
    this.widget.onTap();
  };
}

export const ActivityBottomButton = view(ActivityBottomButtonState);

export interface MessageButtonProps {
  title: string;
  enable?: boolean;
  callback?(): void;
}

export function MessageButton({ title, enable = true, callback }: MessageButtonProps) {
  return <VTButton.green text={title} enable={enable} onTap={() => callback?.()} />;
}

const linkStyle = regular(12, Palette.textSecondary);

/** The small link that opens an exercise's tip. */
export function MessageExplainCell({ text, callback }: { text: string; callback?(): void }) {
  return (
    <VTGestureDetector behavior="opaque" onTap={callback}>
      <Padding padding={{ horizontal: 20, top: 16, bottom: 12 }}>
        <Row main="center" gap={2}>
          <Text style={linkStyle}>{text}</Text>
          <VTImage.asset url="assets/images/message/message_arrow_up.png" width={16} height={16} />
        </Row>
      </Padding>
    </VTGestureDetector>
  );
}

const actionStyle = regular(16, Palette.white);

/** The look of a green button that stands in the chat like a bubble. */
export function ChatAction({ icon, text }: { icon: string; text: string }) {
  return (
    <Box padding={16} radius={12} gradient={{ colors: [Palette.greenStart, Palette.greenEnd] }}>
      <Row mainSize="min" gap={8}>
        <VTImage.asset url={icon} width={24} height={24} />
        <Text style={actionStyle}>{text}</Text>
      </Row>
    </Box>
  );
}

/** The button in a teaching video's key points that plays the video again. */
export function Replay({ onTap }: { onTap(): void }) {
  return (
    <Padding padding={{ top: 12 }}>
      <VTGestureDetector onTap={onTap}>
        <ChatAction icon="assets/images/lesson/ic_replay.png" text="重新播放视频" />
      </VTGestureDetector>
    </Padding>
  );
}
