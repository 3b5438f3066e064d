import { TextFont } from '@/constants/fonts';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { cardTextStyle, PictureDialogCard } from '@/infra/widget/picture_dialog_card';
import type { StudyTeamPopUp } from '@/protocol/common';
import { State, Text, view } from '@/toolkit';
import { handlePopUp, whileOpen } from '../pop_up_dialog';

export interface TeamClockInPopProps {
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
        footer={<Text style={cardTextStyle}>{bottomText}</Text>}
        closeIcon="assets/images/others/close_white.png"
        onTapClose={whileOpen(this.context, () => this._onTapClose())}
      />
    );
  }

  private _onTapButton(): void {
    void TallyoUtil.onEventV3('click', { target_type: 'popup', content: 'join_team_clock', page_name: 'home' });
    void RouterUtil().navigator(this.context, this.widget.popUp.button.schema, { navigatorType: 'pushReplacement' });
  }

  private _onTapClose(): void {
    void TallyoUtil.onEventV3('close', { target_type: 'popup', content: 'team_clock_popup', page_name: 'home' });
    this.context.route?.close();
  }
}

export const TeamClockInPop = view(TeamClockInPopState);
