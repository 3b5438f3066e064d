/** The pop-ups about the learner's place in the course. */
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { VTDialog } from '@/infra/widget/dialog/vt_dialog';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { UpgradeLevel, UpgradeUnitMilestone } from '@/modules/upgrade/summaries';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import {
  type AdvancePopUp,
  type Button,
  ButtonType,
  type LevelChangeAckPopUp,
  PopUpType,
  type RecommendPrepareLessonPopUp,
  ReqOfEffectTestResult,
} from '@/protocol/common';
import { type BuildContext, PageRoute } from '@/toolkit';
import { learnMapEvents } from '../learn_notification';
import {
  LessonTapInfo,
  learnMapLevelUpdateNotifier,
  learnNodeTapNotifier,
  learnScrollPrepareLesson,
} from '../learn_notifier';
import { getFirstPrepareLessonNodeId } from '../map/map_geometry';
import { showPopUpDialog } from './pop_up_dialog';

const SUMMARY_PAGES: Partial<Record<PopUpType, typeof UpgradeLevel>> = {
  [PopUpType.PopUpTypeTypeUnit]: UpgradeUnitMilestone,
  [PopUpType.PopUpTypeTypeMileStone]: UpgradeUnitMilestone,
  [PopUpType.PopUpTypeTypeLevel]: UpgradeLevel,
};

/**
 * Opens the summary of a finished unit, milestone or level. The avatar's walk waits for this pop-up, so it is released
 * however the page ends, and at once if there is no page.
 */
export function showAdvancePop(context: BuildContext, popUp: AdvancePopUp): void {
  const releaseWalk = () => learnMapLevelUpdateNotifier.value++;
  const Page = SUMMARY_PAGES[popUp.finishInfo.popUpType];
  if (!Page) {
    releaseWalk();
    return;
  }
  Account.instance.fetchUserInfo().catch(debugPrint);
  void context.navigator?.push(new PageRoute(() => <Page popUp={popUp} />, undefined, true)).then(releaseWalk);
}

const labelOf = ({ text, buttonType }: Button) => text || (buttonType === ButtonType.ButtonConfirm ? '确定' : '取消');

const updateLevel = waitingTap(async (testId: bigint, { buttonType: userOption }: Button, onChanged: () => void) => {
  const response = await askServer((api) => api.EffectTestResult(ReqOfEffectTestResult.from({ testId, userOption })));
  if (response?.errNo !== 0) {
    ToastUtil.showShortToast('操作失败');
    return;
  }
  onChanged();
  Account.instance.fetchUserInfo().catch(debugPrint);
});

/** Asks whether to take the level of a test. Shows nothing unless the server sent two buttons. */
export async function showLevelChangeDialog(
  context: BuildContext,
  { desc, testId, button: [left, right] }: LevelChangeAckPopUp,
  onChanged: () => void,
): Promise<void> {
  if (!left || !right) return;
  await showPopUpDialog(
    context,
    <VTDialog
      title={desc}
      negative={labelOf(left)}
      negativeCallBack={() => void updateLevel(testId, left, onChanged)}
      positive={labelOf(right)}
      positiveCallBack={() => void updateLevel(testId, right, onChanged)}
    />,
  );
}

/** Recommends the preparation lessons; accepting selects the first one on the map. Resolves when the dialog closes. */
export function showPrepareLesson(
  context: BuildContext,
  { title, content }: RecommendPrepareLessonPopUp,
): Promise<void> {
  const log = (event: string, content: string) =>
    void TallyoUtil.onEventV3(event, { target_type: 'popup', content, position: 'home' });
  const accept = () => {
    selectPrepareLesson();
    log('click', 'study_pre_course');
  };
  log('show', 'pre_course');
  return showPopUpDialog(
    context,
    <VTDialog
      title={title}
      content={content}
      negative="暂时不学"
      negativeCallBack={() => log('click', 'study_pre_later')}
      positive="学习预备课"
      positiveCallBack={accept}
    />,
  );
}

function selectPrepareLesson(): void {
  const found = getFirstPrepareLessonNodeId();
  if (!found) return;
  const [nodeId, index] = found;
  learnNodeTapNotifier.value = new LessonTapInfo(nodeId, false);
  learnMapEvents.scrollPrepareLessonIndex = index;
  learnScrollPrepareLesson.value++;
}
