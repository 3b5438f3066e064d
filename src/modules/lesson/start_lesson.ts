/** The ways into the lesson player: from a lesson's detail page, and straight from the learning map. */
import { SpKeys } from '@/constants/sp_keys';
import { isMobileNet } from '@/infra/util/net_util';
import { SpUtil } from '@/infra/util/sp_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { confirm } from '@/infra/widget/dialog/confirm';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { openLessonPlayer, preloadLessonPlayer } from '@/modules/activity/open_player';
import type { LessonRun } from '@/modules/activity/saved_progress';
import { StudyType } from '@/modules/activity/saved_progress';
import { homeTabNotifier, MINE_TAB } from '@/modules/home/home_notifiers';
import { Learner } from '@/packages/account';
import { debugPrint, logHostFailure } from '@/platform';
import type { LessonID, UserLessonDetail } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { isNewLesson, navigatorToLessonDetail } from './lesson_entry';
import { getLessonDetailWithCatch, startNewLesson } from './lesson_requests';

type StudyOptions = Pick<LessonRun, 'enterFrom' | 'studyType' | 'moduleIndex'> & { learner: Learner };

/**
 * Opens the player, after asking once about mobile data. A lesson without a study progress gets one, which is written
 * into `lesson`. Resolves when the player has been pushed or the start has been given up.
 */
export const startLesson = waitingTap(
  async (context: BuildContext, lesson: UserLessonDetail, options: StudyOptions): Promise<void> => {
    if (!(await confirmMobileNet(context))) return;
    if (lesson.studyProgressId <= 0n) {
      const response = await startNewLesson(options.learner, lesson.id);
      if (response?.errNo !== 0) {
        if (response?.errTips) ToastUtil.showShortToast(response.errTips);
        return;
      }
      lesson.studyProgressId = response.studyProgesssId;
    }
    await gotoStudy(context, lesson, options);
  },
);

/**
 * Continues a lesson in the player, or opens its detail page if it has not been started.
 *
 * @param checkHomeTab gives up if the learner has left the learn tab by the time the lesson has loaded
 */
export const gotoContinueStudy = waitingTap(
  async (context: BuildContext, lessonId: LessonID, enterFrom: string, checkHomeTab: boolean): Promise<void> => {
    const learner = new Learner();
    const [response] = await Promise.all([getLessonDetailWithCatch(lessonId), preloadLessonPlayer()]);
    const { navigator } = context;
    if (!response || !navigator) return;
    if (checkHomeTab && (navigator.canPop() || homeTabNotifier.value === MINE_TAB)) return;
    const { lesson } = response;
    if (lesson.studyProgressId > 0n)
      await gotoStudy(context, lesson, { learner, enterFrom, studyType: StudyType.continueStudy });
    else navigatorToLessonDetail(context, lessonId, enterFrom).catch(debugPrint);
  },
);

function gotoStudy(context: BuildContext, data: UserLessonDetail, options: StudyOptions): Promise<void> {
  const { studyProgressId } = data;
  return openLessonPlayer(context, { data, studyProgressId, isNew: isNewLesson(data), ...options });
}

/** Asks at most once per installation. Resolves with whether to go on. */
async function confirmMobileNet(context: BuildContext): Promise<boolean> {
  const sp = await SpUtil.getInstance();
  if (!sp.getBool(SpKeys.mobileNetTip, true) || !(await isMobileNet().catch(logHostFailure))) return true;
  sp.putBool(SpKeys.mobileNetTip, false).catch(debugPrint);
  const title = '当前非 WiFi 环境，确认要用流量播放视频吗？';
  return (await confirm(context, { title, negative: '暂不播放', positive: '确认播放' })) === true;
}
