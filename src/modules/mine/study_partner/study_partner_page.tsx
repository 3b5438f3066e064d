/** Switches the study partners on the learning map on or off, and explains them with the server's texts. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTNetPageMixin } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { sendWork } from '@/infra/util/send_work';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { type CompanionIntroBlock, ReqOfCompanionIntro, ReqOfStudyCompanionSwitch } from '@/protocol/common';
import { Box, Column, Row, ScrollView, State, Switch, Text, view } from '@/toolkit';

const CHOICE = '是否打开学习同伴';
const regular = TextFont.PingFangSCRegular;
const choiceStyle = new VTTextStyle({ font: regular, fontSize: 16, lineHeight: 24, color: Palette.text });
const titleStyle = new VTTextStyle({
  font: TextFont.PingFangSCMedium,
  fontSize: 15,
  lineHeight: 22,
  color: Palette.text,
});
const textStyle = new VTTextStyle({ font: regular, fontSize: 12, lineHeight: 20, color: Palette.textSecondary });

class StudyPartnerPageState extends VTNetPageMixin(State) {
  private _introBlocks: readonly CompanionIntroBlock[] = [];
  /** Undefined until the intro has loaded. */
  private _isOpen?: boolean;

  override initState() {
    super.initState();
    void this.loadData();
  }

  override async request() {
    const response = await askServer((api) => api.CompanionIntro(new ReqOfCompanionIntro()));
    return () => {
      if (this.serverErrorInterceptor(response)) return;
      this._introBlocks = response.introBlocks;
      this._isOpen = response.isOpen;
      this.setNormalState();
    };
  }

  override buildAppBar() {
    const leave = () => {
      void this._sendSwitchStatus();
      leavePage(this.context);
    };
    return <VTAppBar titleText="学习同伴" backClosure={leave} />;
  }

  buildDataWidget() {
    return (
      <Box width={Infinity} color={Palette.background}>
        <ScrollView padding={{ top: 18, bottom: 48 }}>
          <Column mainSize="min" cross="stretch" gap={24}>
            <Box height={48} padding={{ horizontal: 16 }} color={Palette.white}>
              <Row main="spaceBetween">
                <Text style={choiceStyle}>{CHOICE}</Text>
                <Switch
                  value={this._isOpen === true}
                  activeColor={Palette.green}
                  semanticsLabel={CHOICE}
                  onChanged={() => void this._onSwitchTap()}
                />
              </Row>
            </Box>
            {this._introBlocks.map(({ title, text }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the blocks never change
              <Box key={index} padding={{ horizontal: 16 }}>
                <Column mainSize="min" cross="start" gap={8}>
                  <Text style={titleStyle}>{title}</Text>
                  <Text style={textStyle}>{text}</Text>
                </Column>
              </Box>
            ))}
          </Column>
        </ScrollView>
      </Box>
    );
  }

  private readonly _onSwitchTap = waitingTap(async () => {
    if (this.logoutInterceptor()) return;
    this.setState(() => (this._isOpen = !this._isOpen));
    if (!this._isOpen)
      void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'close_friends', position: 'friends' });
    await this._sendSwitchStatus();
  });

  private async _sendSwitchStatus(): Promise<void> {
    const open = this._isOpen;
    if (open === undefined) ToastUtil.showShortToast('网络出错');
    else await sendWork(this.learner, (api) => api.StudyCompanionSwitch(ReqOfStudyCompanionSwitch.from({ open })));
  }
}

export const StudyPartnerPage = view(StudyPartnerPageState);
