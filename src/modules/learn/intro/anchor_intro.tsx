import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { IntroBubble, IntroPointer } from '@/infra/widget/intro_bubble';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Padding, Picture, State, view } from '@/toolkit';
import { learnMapTeacherBubbleNotifier } from '../learn_notifier';

export interface AnchorIntroProps {
  /** From the bottom of the screen to the top of the real button. */
  posy: number;
  /** Called for a tap on the button's copy. */
  callback(): void;
}

const BUTTON_SIZE = 44;

/** The map's back-to-position button. */
export function PosIndicator({ onTap }: { onTap(): void }) {
  return (
    <VTGestureDetector semanticsLabel="回到当前课程" onTap={onTap}>
      <Box width={BUTTON_SIZE} height={BUTTON_SIZE} color={Palette.white} shape="circle" alignment="center">
        <Picture src="assets/images/learn/learn_pos.png" />
      </Box>
    </VTGestureDetector>
  );
}

/** The coach mark for the back-to-position button. A tap anywhere closes its route. */
class AnchorIntroState extends State<AnchorIntroProps> {
  override initState() {
    // A teacher bubble moves the real button.
    this.own(learnMapTeacherBubbleNotifier.listen(() => this._close()));
  }

  build() {
    return (
      <VTGestureDetector behavior="opaque" onTap={() => this._close()}>
        <Box alignment="bottomRight" padding={{ bottom: Math.max(0, this.widget.posy - BUTTON_SIZE) }}>
          <Column mainSize="min" cross="end">
            <Padding padding={{ right: 8, bottom: 6 }}>
              <IntroBubble>
                <PartnerText
                  text="点击可以快速返回当前课程"
                  color={Palette.white}
                  font={TextFont.AvenirNextMedium}
                  size={16}
                />
              </IntroBubble>
            </Padding>
            <Padding padding={{ right: 35, bottom: 7 }}>
              <IntroPointer length={40} />
            </Padding>
            <Padding padding={{ right: 16 }}>
              <PosIndicator onTap={() => this._onTapButton()} />
            </Padding>
          </Column>
        </Box>
      </VTGestureDetector>
    );
  }

  private _onTapButton(): void {
    if (this.context.route?.isActive) this.widget.callback();
    this._close();
  }

  private _close(): void {
    this.context.route?.close();
  }
}

export const AnchorIntro = view(AnchorIntroState);
