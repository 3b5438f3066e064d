/** The mine tab's entries, the pages behind them, and the app's settings on the server. */
import {
  CRMMemberGroupStatus,
  Entrance,
  GroupMentorType,
  IMLessonType,
  LessonID,
  PreviewLesson,
  RespOfGetMyTabInfo,
  RespOfInitSettings,
  StudyGroupEntrance,
  UserLessonPreview,
} from '@/protocol/common';
import { profile } from '../account';
import { pageRoute, pageUrl } from '../addresses';
import type { OrderHandlers } from '../control';
import { progress } from '../course/progress';
import type { Answers } from '../operations';
import { planSchema } from '../plan/plan';
import type { User } from '../world';
import { companionAnswers } from './companions';
import { steerWallet, type WalletOrder, walletAnswers } from './wallet';

/**
 * Merges the wallet's order type into the shared interface, next to the entries that other areas
 * add.
 */
declare module '../control' {
  interface AreaOrders {
    wallet: WalletOrder;
  }
}

/**
 * The key has to match the one declared in `AreaOrders` above.
 */
export const orders: OrderHandlers = { wallet: steerWallet };

/**
 * The spreads come first, so an operation defined below would replace one of the same name from
 * the companions or the wallet.
 */
export const answers: Answers = {
  ...companionAnswers,
  ...walletAnswers,

  InitSettings: () => RespOfInitSettings.from({ errNo: 0, appPass: false, appFeedbackUrl: pageUrl('service') }),

  // Preview lessons are filled in for new accounts too; for them only `isPreviewUser` turns false.
  GetMyTabInfo: (_, user) =>
    RespOfGetMyTabInfo.from({
      errNo: 0,
      userInfo: profile(user),
      hasWxGroup: true,
      showCampEntry: true,
      scholarshipSchema: pageRoute('scholarship', { title: '我的奖学金' }),
      studyPlanSchema: planSchema(user),
      internalMessageSchema: pageRoute('messages', { title: '消息中心' }),
      studyTeamEntrance: Entrance.from({
        descText: '三人成团，一起打卡',
        schemaUrl: pageRoute('study-team', { title: '组队打卡' }),
      }),
      studyGroupEntrance: StudyGroupEntrance.from({
        wxGroupSchema: pageRoute('add-group', { title: '学习群' }),
        mentorType: GroupMentorType.MENTOR_TYPE_CAMP,
        groupStatus: CRMMemberGroupStatus.MEMBER_GROUP_STATUS_INIT,
      }),
      userLessonPreview: UserLessonPreview.from({
        isPreviewUser: !user.account.isNew,
        previewLessons: previewLessons(user),
      }),
    }),
};

/** The lessons after the learner's current one. */
function previewLessons(user: User): PreviewLesson[] {
  // `at` is the index of the current stop within `stops`.
  const { stops, at } = progress(user);
  // Starts one past the current stop. A stop without a lesson yields an empty array, which
  // `flatMap` drops.
  const lessons = stops.slice(at + 1).flatMap(({ lesson }) => lesson ?? []);
  // Cut after the lessonless stops are gone, so they do not use up any of the four places. Near
  // the end of the course the list is shorter, and at the last stop it is empty.
  return lessons.slice(0, 4).map(({ id, english, chinese }) =>
    PreviewLesson.from({
      lessonId: LessonID.from({ id: String(id), type: IMLessonType.LESSON_TYPE_MAIN }),
      title: `${english} ${chinese}`,
    }),
  );
}
