/** Ends the app after a change of a setting that is read only once per run. */
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { debugPrint, exitApp } from '@/platform';

const EXIT_DELAY_SECONDS = 2;

/**
 * Announces the exit, runs `prepare`, and ends the process two seconds later. The announcement blocks the screen, so a
 * failure of either step replaces it with a short toast. Never rejects.
 */
export async function kill(prepare?: () => Promise<void>): Promise<void> {
  ToastUtil.showLoadingToast(`${EXIT_DELAY_SECONDS}秒后App将自动退出`);
  try {
    await prepare?.();
    await new Promise((resolve) => setTimeout(resolve, EXIT_DELAY_SECONDS * 1000));
    await exitApp();
  } catch (error) {
    ToastUtil.dismissLoadingToast();
    showChangeFailed(error);
  }
}

export function showChangeFailed(error: unknown): void {
  debugPrint(error);
  ToastUtil.showShortToast('操作失败，请稍后重试');
}
