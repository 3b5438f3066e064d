/** The learner's study record: totals, the plan or camp goal, the check-in calendar, and a card to share. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { ShareUtil } from '@/infra/share/share_util';
import { DateUtils } from '@/infra/util/date_utils';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { CampGoalCard } from '@/infra/widget/study/camp_goal_card';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Picture, ScrollView, SizedBox, Text, view } from '@/toolkit';
import { AttendanceCard, AttendanceProgressCard, TotalsCard } from './attendance_cards';
import { AttendanceModel, CalendarUtils } from './attendance_model';
import { CalendarView } from './calendar/calendar_view';

const titleStyle = medium(16, Palette.black);

class AttendancePageState extends VTNetPageMixin(VTLifecycleState<{ enterFrom: string }>) {
  private _model = new AttendanceModel();

  override initState() {
    super.initState();
    void this.loadData();
    void TallyoUtil.onEventV3('enter_page', { content: 'calendar', enter_from: this.widget.enterFrom });
  }

  override onResume() {
    void this.loadData({ showLoading: false });
  }

  override async request() {
    // A model marks, and ends with, the day on which it was made. The old one stays until the new one has loaded.
    const isSameDay = DateUtils.isSameDay(this._model.today, CalendarUtils.now());
    const model = isSameDay ? this._model : new AttendanceModel();
    const takeResponse = await model.fetch(model.today, { onlyCalendar: false });
    return () => {
      if (takeResponse()) this._model = model;
      if (this._model.pageModel) this.setNormalState();
      else this.setEmptyState();
    };
  }

  override buildAppBar() {
    const share = (
      <VTGestureDetector behavior="opaque" semanticsLabel="分享" onTap={() => void this._share()}>
        <Box padding={{ horizontal: 16, vertical: 10 }}>
          <Picture src="assets/images/ic_share.png" width={24} height={24} />
        </Box>
      </VTGestureDetector>
    );
    return (
      <VTAppBar
        shadowed
        title={<Text style={titleStyle}>学习打卡</Text>}
        rightAction={this._model.pageModel && share}
      />
    );
  }

  buildDataWidget() {
    const { pageModel } = this._model;
    return (
      <ScrollView alwaysScrollable padding={{ top: 16, bottom: 16 + UIUtil.getNotchBottomPadding(this.context) }}>
        <Column mainSize="min" cross="stretch">
          {pageModel && <TotalsCard totals={pageModel} />}
          {this._buildProgress()}
          <AttendanceCard>
            <CalendarView key={this._model.today.getTime()} data={this._model} />
          </AttendanceCard>
        </Column>
      </ScrollView>
    );
  }

  private _buildProgress(): ReactNode {
    const { studyPlanMission, campGoal } = this._model;
    if (studyPlanMission) {
      return (
        <Box padding={{ vertical: 16 }}>
          <AttendanceProgressCard studyPlanMission={studyPlanMission} />
        </Box>
      );
    }
    return campGoal?.lessonCount ? (
      <Box padding={16}>
        <CampGoalCard campGoalProgress={campGoal} />
      </Box>
    ) : (
      <SizedBox height={16} />
    );
  }

  private async _share(): Promise<void> {
    if (this.logoutInterceptor()) return;
    void TallyoUtil.onEventV3('click', { target_type: 'button', position: 'calendar', content: 'clock' });
    const overlay = await ShareUtil.doCutShare(this.context, 'calendar');
    // The overlay belongs to no route, so it would outlive this page.
    this.own(() => overlay?.tryRemoveEntry());
  }
}

export const AttendancePage = view(AttendancePageState);
