/** Shows a server pop-up by its type. Loaded on first use, as most starts have none. */
import type { ReactNode } from 'react';
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { showClockInDialog } from '@/modules/attendance/clock_in_dialog';
import { type HomePopUp, HomePopUpType, StudyPlanPopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { LearnDataHelper } from '../learn_inherited';
import { showAdvancePop, showLevelChangeDialog, showPrepareLesson } from './course_pop_ups';
import { CampGoalPopUpView } from './invitations/camp_goal_pop_up';
import { showPopDialogNotification } from './invitations/pop_notification';
import { TeamClockInPop } from './invitations/team_clock_in_pop';
import { ClockInAndExcessPopupView, SelfExcessPopupView } from './learn_excess/excess_pop_ups';
import { CompanionStimulationView, LaunchCompanionPopUpView } from './learn_partner/companion_pop_ups';
import { noticeLog } from './notice_data';
import { showPopUpDialog } from './pop_up_dialog';
import { StudyReportPopUp } from './reports/study_report_pop';

const REPORT_CONTENTS: Record<StudyPlanPopUpType, string | undefined> = {
  [StudyPlanPopUpType.STUDY_PLAN_LEARN_REPORT]: 'study_plan2',
  [StudyPlanPopUpType.STUDY_PLAN_ARCHIVE_REPORT]: 'study_plan1',
};

/** Resolves when the pop-up has closed; for the level-up pages and the preparation lesson, when it has opened. */
export async function showHomePopUp(context: BuildContext, popUp: HomePopUp): Promise<void> {
  const { popType, popKey } = popUp;
  if (!(popType in HomePopUpType)) return;
  if (popType !== HomePopUpType.StudyPlan) LearnDataHelper.skipResumeRefresh(context);
  const show = (view: ReactNode) => showPopUpDialog(context, view);
  switch (popType) {
    case HomePopUpType.HomeCommonPop:
      noticeLog('show', 'popup', popUp.popUpNotice);
      return showPopDialogNotification(context, popUp.popUpNotice, popKey, popUp.needLogin);
    case HomePopUpType.HomeAdvancePop:
      return showAdvancePop(context, popUp.advancePop);
    case HomePopUpType.HomeCLockInPop:
      return showClockInDialog(context, popUp.clockPop);
    case HomePopUpType.HomeLevelChangeAckPop:
      return showLevelChangeDialog(context, popUp.levelAckPop, () => LearnDataHelper.fetchData(context));
    case HomePopUpType.HomeRecPrepareLessonPop:
      return showPrepareLesson(context, popUp.recPrepareLesson);
    case HomePopUpType.HomeLaunchCompanion:
      return show(<LaunchCompanionPopUpView popUp={popUp.launchCompanion} />);
    case HomePopUpType.HomeCompanionStimulation:
      popEventTrack('been_surpass', 'friends');
      return show(<CompanionStimulationView stimulation={popUp.companionStimulation} />);
    case HomePopUpType.HomeCompanionSelfExcess:
      popEventTrack('surpass_friends');
      return show(<SelfExcessPopupView popUp={popUp.companionSelfExcess} />);
    case HomePopUpType.CombinedClockInAndExcess:
      popEventTrack('surpass_clock');
      return show(<ClockInAndExcessPopupView popUp={popUp.combinedClockinAndExcess} />);
    case HomePopUpType.CampGoal:
      popEventTrack('camp_target');
      return show(<CampGoalPopUpView popUp={popUp.campGoal} popKey={popKey} />);
    case HomePopUpType.StudyPlan:
      popEventTrack(REPORT_CONTENTS[popUp.studyPlan.popType] ?? '');
      return show(<StudyReportPopUp popUp={popUp.studyPlan} popKey={popKey} />);
    case HomePopUpType.StudyTeam:
      popEventTrack('team_clock_popup');
      return show(<TeamClockInPop popUp={popUp.studyTeam} popKey={popKey} />);
  }
}

function popEventTrack(content: string, targetType = 'popup'): void {
  void TallyoUtil.onEventV3('show', { target_type: targetType, content, page_name: 'home' });
}
