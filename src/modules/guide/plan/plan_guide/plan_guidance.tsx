/** The page that shows where the learning plan stands. */
import type { ReactNode } from 'react';
import { PageStatus, VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { ReqOfStudyPlanMission, RespOfStudyPlanMission } from '@/protocol/common';
import { view } from '@/toolkit';
import { PlanGoalGuidance } from './goal_guidance';
import { trimMission } from './mission';

export interface PlanGuidanceProps {
  enterFrom: string;
  /** Makes the back button return to the home page. */
  backHome?: boolean;
}

class PlanGuidanceState extends VTNetPageMixin(VTLifecycleState<PlanGuidanceProps>) {
  private _data = RespOfStudyPlanMission.empty;

  override initState() {
    super.initState();
    void TallyoUtil.onEventV3('enter_page', { content: 'mine_mission', enter_from: this.widget.enterFrom });
    void this.loadData();
  }

  /** The plan may have changed on the page that has closed. */
  override onResume(fromApp: boolean) {
    if (!fromApp && this.pageStatus === PageStatus.normal) void this.loadData({ netCheck: false, showLoading: false });
  }

  override async request() {
    const response = await askServer((api) => api.StudyPlanMission(new ReqOfStudyPlanMission()));
    return () => {
      // After a failed reload the plan stays.
      if (this.pageStatus === PageStatus.normal && response?.errNo !== 0) return;
      if (this.serverErrorInterceptor(response)) return;
      trimMission(response);
      this._data = response;
      this.setNormalState();
    };
  }

  override buildAppBar(): ReactNode {
    return this.pageStatus !== PageStatus.normal && <VTAppBar />;
  }

  buildDataWidget(): ReactNode {
    return <PlanGoalGuidance data={this._data} backHome={this.widget.backHome} />;
  }
}

export const PlanGuidance = view(PlanGuidanceState);
