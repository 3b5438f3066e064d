/** Shows a server pop-up by its type. Loaded on first use, as most starts have none. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { showClockInDialog } from '@/modules/learn/notification/learn_excess/clock_in_dialog';
import { type HomePopUp, HomePopUpType, StudyPlanPopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { LearnDataHelper } from '../learn_inherited';
import { showAdvancePop, showLevelChangeDialog, showPrepareLesson } from './course_pop_ups';
import { showCampGoalPopUpNotice } from './invitations/camp_goal_pop_up';
import { showPopDialogNotification } from './invitations/pop_notification';
import { showTeamClockInPopUpNotice } from './invitations/team_clock_in_pop';
import { showClockInAndExcessPopupNotice, showSelfExcessPopupViewNotice } from './learn_excess/excess_pop_ups';
import { showCompanionStimulationDialog, showLaunchCompanionPopUpDialog } from './learn_partner/companion_pop_ups';
import { noticeLog } from './notice_data';
import { showStudyReportPopUpNotice } from './reports/study_report_pop';

const REPORT_CONTENTS: Record<StudyPlanPopUpType, string | undefined> = {
  [StudyPlanPopUpType.STUDY_PLAN_LEARN_REPORT]: 'study_plan2',
  [StudyPlanPopUpType.STUDY_PLAN_ARCHIVE_REPORT]: 'study_plan1',
};

/** Resolves when the pop-up has closed; for a level-up page, when it has opened. */
export async function showHomePopUp(context: BuildContext, popUp: HomePopUp): Promise<void> {
  const closed = open(context, popUp);
  // One that shows nothing must not cost the return from another page its refresh.
  const isOpen = !context.route?.isCurrent;
  if (isOpen && popUp.popType !== HomePopUpType.StudyPlan) LearnDataHelper.skipResumeRefresh(context);
  await closed;
}

function open(context: BuildContext, popUp: HomePopUp): Promise<void> | void {
  const { popType, popKey } = popUp;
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
      return showLaunchCompanionPopUpDialog(context, popUp.launchCompanion);
    case HomePopUpType.HomeCompanionStimulation:
      popEventTrack('been_surpass', 'friends');
      return showCompanionStimulationDialog(context, popUp.companionStimulation);
    case HomePopUpType.HomeCompanionSelfExcess:
      popEventTrack('surpass_friends');
      return showSelfExcessPopupViewNotice(context, popUp.companionSelfExcess);
    case HomePopUpType.CombinedClockInAndExcess:
      popEventTrack('surpass_clock');
      return showClockInAndExcessPopupNotice(context, popUp.combinedClockinAndExcess);
    case HomePopUpType.CampGoal:
      popEventTrack('camp_target');
      return showCampGoalPopUpNotice(context, popUp.campGoal, popKey);
    case HomePopUpType.StudyPlan:
      popEventTrack(REPORT_CONTENTS[popUp.studyPlan.popType] ?? '');
      return showStudyReportPopUpNotice(context, popUp.studyPlan, popKey);
    case HomePopUpType.StudyTeam:
      popEventTrack('team_clock_popup');
      return showTeamClockInPopUpNotice(context, popUp.studyTeam, popKey);
  }
}

function popEventTrack(content: string, targetType = 'popup'): void {
  void TallyoUtil.onEventV3('show', { target_type: targetType, content, page_name: 'home' });
}
