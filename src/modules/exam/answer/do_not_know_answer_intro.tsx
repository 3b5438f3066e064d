import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { privacyShowDialog } from '@/infra/widget/dialog/privacy_show_dialog';
import { IntroBubble, IntroPointer } from '@/infra/widget/intro_bubble';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  type BuildContext,
  Column,
  type GlobalKey,
  MediaInfo,
  Positioned,
  SizedBox,
  Stack,
  State,
  view,
} from '@/toolkit';
import { refuseAnswerWidget } from './refuse_answer';

const SHOW_DELAY_MS = 200;
const LIFETIME_MS = 2000;
const BUTTON_INSET = 30;

/** The level test's tip over its "don't know" button. It closes at the first tap, or by itself. */
class DoNotKnowAnswerIntroState extends State<{ bottom: number }> {
  override initState() {
    this.after(LIFETIME_MS, this._close);
  }

  build() {
    const { bottom } = this.widget;
    return (
      <VTGestureDetector onTap={this._close}>
        <Stack>
          <Box color={Palette.scrim} />
          <Positioned left={0} right={0} bottom={bottom + 50} height={100}>
            <Column main="center">
              <IntroBubble>
                <Column mainSize="min" cross="start" gap={4}>
                  <PartnerText text="在无法判断答案时选择“不清楚答案”，会提升" color={Palette.white} size={13} />
                  <PartnerText text="测试结果的准确性哦～" color={Palette.white} size={13} />
                </Column>
              </IntroBubble>
              <IntroPointer length={24} />
              <SizedBox height={12} />
            </Column>
          </Positioned>
          <Positioned left={BUTTON_INSET} right={BUTTON_INSET} bottom={bottom}>
            {refuseAnswerWidget(this._close)}
          </Positioned>
        </Stack>
      </VTGestureDetector>
    );
  }

  private readonly _close = () => this.context.route?.close();
}

const Intro = view(DoNotKnowAnswerIntroState);

export const DoNotKnowAnswerIntro = {
  /**
   * Shows the tip shortly, unless the question is gone by then.
   * @param key marks a box that ends with the real button
   */
  showAnswerIntroDialog(key: GlobalKey, context: BuildContext): void {
    context.state?.after(SHOW_DELAY_MS, () => {
      const { box } = key;
      if (!box || !context.route?.isCurrent) return;
      // On a short screen the real button can be scrolled out of view.
      const lowest = UIUtil.getNotchBottomPadding(context);
      const bottom = Math.max(lowest, MediaInfo.read(context).size.height - box.top - box.height);
      void privacyShowDialog({ context, builder: () => <Intro bottom={bottom} />, barrierDismissible: false });
    });
  },
};
