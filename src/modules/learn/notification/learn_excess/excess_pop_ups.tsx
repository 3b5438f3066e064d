/** The pop-ups after a lesson: the day's check-in, companions overtaken, or both. */
import { TextFont } from '@/constants/fonts';
import { ShareUtil } from '@/infra/share/share_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTButton } from '@/infra/widget/vt_button';
import type { ClockInPopUp, CombinedClockInAndExcessPopUp, CompanionSelfExcessPopUp } from '@/protocol/common';
import { Box, type BuildContext, Column, Picture, Positioned, State, useBuildContext, view } from '@/toolkit';
import { AvatarWidget, PARTNER_ORANGE } from '../learn_partner/partner_common';
import { showPopUpDialog, whileOpen } from '../pop_up_dialog';
import { DiologAnimation, ExcessBackground, PartnerBackground } from './excess_frame';

/**
 * Spread into ExcessBackground by the two pop-ups that hold a single card. Their card spans 90 to
 * 206 of the 310 height, which leaves the lower part for the button.
 */
const SINGLE = { image: 'assets/images/partner/partner_alert_come.png', height: 310 };
/**
 * Without "as const" the textAlign value would widen to string when this object is spread into the
 * text's props.
 */
const LARGE_TEXT = { color: PARTNER_ORANGE, size: 16, font: TextFont.AvenirNextDemiBold, textAlign: 'center' } as const;
const SMALL_TEXT = { color: PARTNER_ORANGE, size: 14, font: TextFont.PingFangSCSemibold };
/**
 * Both delays count from the moment the combined pop-up mounts, so the second card follows the
 * first by 360 - 240 = 120 ms.
 */
const EXCESS_CARD_DELAY_MS = 240;
const CLOCK_CARD_DELAY_MS = 360;

/**
 * An empty text is returned as it is, so no pair of dashes is drawn around nothing.
 */
const framed = (text: string) => text && `— ${text} —`;

function logClick(content: string): void {
  void TallyoUtil.onEventV3('click', { target_type: 'button', content, position: 'home' });
}

/**
 * Closes the dialog's route before it starts the share, and doesn't wait for the share to end.
 * Callers wrap it in whileOpen.
 */
function share(context: BuildContext): void {
  context.route?.close();
  void ShareUtil.doCutShare(context, 'popup');
}

/**
 * Title and subtitle are one text joined by a line break, and maxLines is 2, so each has one line:
 * a title that wraps takes the subtitle's place. The title "Day 3" is drawn as "— Day 3 —" above
 * the subtitle.
 */
export function ClockInPopupView({ popUp: { title, subTitle } }: { popUp: ClockInPopUp }) {
  const context = useBuildContext();
  return (
    <ExcessBackground {...SINGLE} flrName="tanchuang-done">
      <Positioned left={20} top={90}>
        <PartnerBackground height={116} inset={8}>
          <Box alignment="center" padding={{ horizontal: 12 }}>
            <PartnerText {...LARGE_TEXT} text={`${framed(title)}\n${subTitle}`} maxLines={2} leading={0.2} />
          </Box>
        </PartnerBackground>
      </Positioned>
      <Positioned left={20} bottom={24}>
        <VTButton.yellow text="立即分享" width={255} onTap={whileOpen(context, () => share(context))} />
      </Positioned>
    </ExcessBackground>
  );
}

export function showSelfExcessPopupViewNotice(context: BuildContext, popUp: CompanionSelfExcessPopUp): Promise<void> {
  return showPopUpDialog(context, <SelfExcessPopupView popUp={popUp} />);
}

/**
 * Differs from ClockInPopupView in its card, which puts the overtaken companions' avatars under
 * the text. Insets of 32 and 28 leave 56 of the card's 116 for the column, and spaceBetween pushes
 * the text to the top of that space and the 24 high avatars to the bottom.
 */
function SelfExcessPopupView({ popUp: { text, companions } }: { popUp: CompanionSelfExcessPopUp }) {
  const context = useBuildContext();
  const goOn = () => {
    logClick('go_study');
    context.route?.close();
  };
  return (
    <ExcessBackground {...SINGLE} flrName="tanchuang-beyond">
      <Positioned left={20} top={90}>
        <PartnerBackground height={116} inset={8}>
          <Positioned left={12} right={12} top={32} bottom={28}>
            <Column main="spaceBetween">
              <PartnerText {...LARGE_TEXT} text={framed(text)} />
              <AvatarWidget companions={companions} />
            </Column>
          </Positioned>
        </PartnerBackground>
      </Positioned>
      <Positioned left={20} bottom={24}>
        <VTButton.yellow text="继续学习" width={255} onTap={whileOpen(context, goOn)} />
      </Positioned>
    </ExcessBackground>
  );
}

/** Its two cards spring in one after the other. */
class ClockInAndExcessPopupViewState extends State<{ popUp: CombinedClockInAndExcessPopUp }> {
  /**
   * Counts the cards that are mounted: 0 at first, 1 after 240 ms, 2 after 360 ms. The count
   * decides which card comes next, not the timer that fired, so the excess card would come first
   * even if the two delays were swapped.
   */
  private _shownCards = 0;

  override initState() {
    // Both timers start at once; the second delay isn't added to the first.
    for (const delay of [EXCESS_CARD_DELAY_MS, CLOCK_CARD_DELAY_MS]) {
      this.after(delay, () => this.setState(() => this._shownCards++));
    }
  }

  /**
   * A card is left out of the tree until its turn, not just hidden, because DiologAnimation starts
   * its spring in initState. If it were mounted earlier, the animation would be over before the
   * card is due.
   */
  build() {
    return (
      <ExcessBackground image="assets/images/partner/partner_alert_share.png" height={334} flrName="tanchuang-star">
        <Positioned left={20} top={82}>
          {this._shownCards >= 1 && <DiologAnimation>{this._excessCard()}</DiologAnimation>}
        </Positioned>
        <Positioned left={20} bottom={24}>
          {this._shownCards >= 2 && <DiologAnimation>{this._clockInCard()}</DiologAnimation>}
        </Positioned>
      </ExcessBackground>
    );
  }

  /**
   * The 72 wide picture fills the card's height at the left, so the text and the avatars both
   * start at 72. The avatars take 36 to 60 of the height, below the text that starts at 12.
   */
  private _excessCard() {
    const { text, companions } = this.widget.popUp.excess;
    return (
      <PartnerBackground height={72} inset={4}>
        <Positioned left={0} top={0}>
          <Picture src="assets/images/partner/excess_up.png" width={72} height={72} />
        </Positioned>
        <Positioned left={72} right={8} top={12}>
          <PartnerText {...SMALL_TEXT} text={text} />
        </Positioned>
        <Positioned left={72} top={36}>
          <AvatarWidget companions={companions} />
        </Positioned>
      </PartnerBackground>
    );
  }

  /**
   * With a height of 140 and 24 below it, this card spans 170 to 310 of the pop-up's 334. The
   * excess card ends at 82 + 72 = 154, which leaves a gap of 16; a change to either height has to
   * keep them apart.
   */
  private _clockInCard() {
    const { title, subTitle } = this.widget.popUp.clockIn;
    // The tap is reported before share closes the route that this view belongs to.
    const onShare = whileOpen(this.context, () => {
      logClick('share');
      share(this.context);
    });
    return (
      <PartnerBackground height={140} inset={4}>
        <Positioned left={0} top={0}>
          <Picture src="assets/images/partner/excess_done.png" width={72} height={72} />
        </Positioned>
        <Positioned left={72} right={8} top={14}>
          <PartnerText {...SMALL_TEXT} text={`${title}\n${subTitle}`} maxLines={2} leading={0.3} />
        </Positioned>
        <Positioned left={11} bottom={15}>
          <VTButton.yellow text="立即分享" width={233} onTap={onShare} />
        </Positioned>
      </PartnerBackground>
    );
  }
}

const ClockInAndExcessPopupView = view(ClockInAndExcessPopupViewState);

export function showClockInAndExcessPopupNotice(
  context: BuildContext,
  popUp: CombinedClockInAndExcessPopUp,
): Promise<void> {
  return showPopUpDialog(context, <ClockInAndExcessPopupView popUp={popUp} />);
}
