/** Ends the app after a change of a setting that is read only once per run. */
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { debugPrint, exitApp } from '@/platform';

const EXIT_DELAY_SECONDS = 2;

/**
 * Announces the exit, runs `prepare`, and ends the process two seconds later. The announcement blocks the screen, so it
 * goes if the host fails or refuses. Never rejects.
 */
export async function kill(prepare?: () => Promise<void>): Promise<void> {
  const exit = async () => {
    await prepare?.();
    await new Promise((resolve) => setTimeout(resolve, EXIT_DELAY_SECONDS * 1000));
    await exitApp();
  };
  await ToastUtil.duringLoading(exit, `${EXIT_DELAY_SECONDS}秒后App将自动退出`).catch(showChangeFailed);
}

export function showChangeFailed(error: unknown): void {
  debugPrint(error);
  ToastUtil.showShortToast('操作失败，请稍后重试');
}
