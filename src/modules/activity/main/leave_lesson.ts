/** The dialogs with which a lesson ends early, and the way out of the player. */
import { confirm } from '@/infra/widget/dialog/confirm';
import type { BuildContext, ModalRoute } from '@/toolkit';
import type { ActivityModel } from '../data/activity_model';

export const COMPLETION_FAILED = '数据更新失败，请重试';

const LESSON_DETAIL_ROUTE = 'qvschema3024://lesson_detail';

export function askToStay(context: BuildContext, model: ActivityModel): Promise<boolean | undefined> {
  const title = `一次学完效果更好哦！当前已学习${model.calActivityPercent()}%，预计还有${model.calRemainMinutes()}分钟完成本课。`;
  return confirm(context, { title, negative: '下次再学', positive: '继续学习', refuseBack: true });
}

export async function askToRetryCompletion(context: BuildContext): Promise<boolean> {
  return (
    (await confirm(context, { title: COMPLETION_FAILED, negative: '退出', positive: '重试', refuseBack: true })) ===
    true
  );
}

/** Closes the dialogs and sheets that lie on `page`. Another page above it stays, with its own. */
export function closeDialogsOn(page: ModalRoute | null): void {
  const routes = page?.isActive ? page.navigator!.routes : [];
  const above = routes.slice(routes.indexOf(page!) + 1);
  const next = above.findIndex(({ opaque }) => opaque);
  for (const dialog of above.slice(0, next < 0 ? undefined : next).reverse()) dialog.close();
}

/** Closes the lesson detail if it lies right below the player. */
export function closeLessonDetailBelow(player: ModalRoute | null | undefined): void {
  const below = player?.below;
  if (below?.settings.name === LESSON_DETAIL_ROUTE) below.close();
}
