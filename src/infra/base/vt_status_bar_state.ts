/**
 * Page states that choose light or dark status bar icons. The mode is applied on push and undone on pop, each time
 * deferred until the navigation has finished.
 */
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { VTLifecycleState } from './vt_lifecycle_state';

/** Not `State.after()`: restoring the mode must outlive the popped page. */
function afterwards(task: () => void): void {
  setTimeout(task);
}

/** Restores the previous status bar mode when popped. */
export abstract class VTStatusBarModeState<P extends object = object> extends VTLifecycleState<P> {
  /** True for a dark page, which needs light icons. */
  statusBarDarkMode = true;
  private _previousStatusBarDarkMode = true;
  private _isPushed = false;

  /** Before the push this only sets the initial mode, so that `didPush` can still save the previous one. */
  setStatusBarDarkMode(isDark: boolean): void {
    this.statusBarDarkMode = isDark;
    if (this._isPushed) afterwards(() => ScreenUtil.setStatusBarDarkMode(this.statusBarDarkMode));
  }

  override didPush(): void {
    super.didPush();
    this._isPushed = true;
    afterwards(() => {
      this._previousStatusBarDarkMode = ScreenUtil.currentStatusBarDarkMode ?? true;
      ScreenUtil.setStatusBarDarkMode(this.statusBarDarkMode);
    });
  }

  override didPop(): void {
    super.didPop();
    afterwards(() => ScreenUtil.setStatusBarDarkMode(this._previousStatusBarDarkMode));
  }
}

/** Sets dark icons on push and light icons on pop. */
export abstract class VTDarkModeStatusBarState<P extends object = object> extends VTLifecycleState<P> {
  override didPush(): void {
    super.didPush();
    afterwards(() => ScreenUtil.setStatusBarDarkMode(false));
  }

  override didPop(): void {
    super.didPop();
    afterwards(() => ScreenUtil.setStatusBarDarkMode(true));
  }
}
