/** What the cards' buttons and a second tap on a map node do. */
import { RouterUtil } from '@/infra/router/router_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { navigatorToLessonDetail } from '@/modules/lesson/lesson_entry';
import { gotoContinueStudy } from '@/modules/lesson/start_lesson';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import type { BuildContext } from '@/toolkit';
import { LearnInherited } from '../learn_inherited';
import type { LearnInfoLesson } from './card_info';

export const HOME_CARD = 'home_card';

export interface CardViewProps<T> {
  data: T;
  /** The info card's. The view's own ends once another card has faded in, perhaps before the server has answered. */
  context: BuildContext;
}

export function openFromCard(context: BuildContext, url: string, params: Record<string, unknown> = {}): void {
  void RouterUtil().navigator(context, url, { params: { ...params, log_enter_from: HOME_CARD } });
}

export function openGradingTest(context: BuildContext): void {
  openFromCard(context, '//grading_test', { show_close: true });
}

/** Runs `action` for a logged-in user; otherwise only asks for a login. */
export function ifLoggedIn(context: BuildContext, action: () => void): void {
  if (Account.instance.isLogin) action();
  else void LoginService.requestLogin(context, HOME_CARD);
}

/** Continues or opens the lesson, unless the server sent a toast to show instead. */
export function studyLesson(context: BuildContext, lesson: LearnInfoLesson): void {
  const { toast, lessonId } = lesson.card;
  if (toast) ToastUtil.showShortToast(toast);
  else if (lesson.hasUnFinishInfo && Account.instance.isLogin) {
    void gotoContinueStudy(context, lessonId, HOME_CARD, true);
  } else openLessonDetail(context, lesson);
}

export function openLessonDetail(context: BuildContext, lesson: LearnInfoLesson): void {
  if (Account.instance.isLogin) void navigatorToLessonDetail(context, lesson.card.lessonId, HOME_CARD);
  else void loginAndJumpToLessonDetail(context);
}

/** Passes no lesson id: the server picks the lesson of whoever logged in. */
async function loginAndJumpToLessonDetail(context: BuildContext): Promise<void> {
  // A login reloads the map, which unmounts the card.
  const tabContext = LearnInherited.of(context)?.tabContext();
  if (!tabContext) return;
  await LoginService.requestLogin(context, HOME_CARD);
  if (Account.instance.isLogin) openFromCard(tabContext, '//lesson_detail');
}
