import { TextFont } from '@/constants/fonts';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { cardTextStyle, PictureDialogCard } from '@/infra/widget/dialog/picture_dialog_card';
import type { StudyTeamPopUp } from '@/protocol/common';
import { type BuildContext, State, Text, view } from '@/toolkit';
import { handlePopUp, showPopUpDialog, whileOpen } from '../pop_up_dialog';

interface TeamClockInPopProps {
  popUp: StudyTeamPopUp;
  /** Without a key nothing is reported to the server. */
  popKey?: string;
}

/** Invites the learner to a study team. Being shown already counts as entered. */
class TeamClockInPopState extends State<TeamClockInPopProps> {
  override initState() {
    const { popKey } = this.widget;
    if (popKey !== undefined) void handlePopUp(popKey, true);
  }

  build() {
    const { title, subTitle, bottomText, button } = this.widget.popUp;
    return (
      <PictureDialogCard
        picture="assets/images/others/team_clockin_logo.png"
        title={title}
        titleFont={TextFont.PingFangSCMedium}
        text={subTitle}
        button={button.text}
        onTapButton={whileOpen(this.context, () => this._onTapButton())}
        footer={
          <Text style={cardTextStyle} textAlign="center" maxLines={3} overflow="ellipsis">
            {bottomText}
          </Text>
        }
        closeIcon="assets/images/others/close_white.png"
        onTapClose={whileOpen(this.context, () => this._onTapClose())}
      />
    );
  }

  private async _onTapButton(): Promise<void> {
    void TallyoUtil.onEventV3('click', { target_type: 'popup', content: 'join_team_clock', page_name: 'home' });
    await RouterUtil().navigator(this.context, this.widget.popUp.button.schema, { navigatorType: 'pushReplacement' });
  }

  private _onTapClose(): void {
    void TallyoUtil.onEventV3('close', { target_type: 'popup', content: 'team_clock_popup', page_name: 'home' });
    this.context.route?.close();
  }
}

const TeamClockInPop = view(TeamClockInPopState);

export function showTeamClockInPopUpNotice(
  context: BuildContext,
  popUp: StudyTeamPopUp,
  popKey?: string,
): Promise<void> {
  return showPopUpDialog(context, <TeamClockInPop popUp={popUp} popKey={popKey} />);
}
