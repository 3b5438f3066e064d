import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { ToastUtil } from '@/infra/widget/toast/toast_util';

/** Lets a page run one server action at a time. */
export class BusyGuard {
  private _isBusy = false;

  get isBusy(): boolean {
    return this._isBusy;
  }

  /** Runs `action` and shows that it runs, or shows a toast if another is still running. */
  async run(action: () => Promise<unknown>): Promise<void> {
    if (this._isBusy) return void ToastUtil.showShortToast('loading ...');
    this._isBusy = true;
    try {
      await waitingTap(action)();
    } finally {
      this._isBusy = false;
    }
  }
}
