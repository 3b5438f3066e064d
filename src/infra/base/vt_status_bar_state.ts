/**
 * States of pages that choose between light and dark icons in the status bar. The choice is made when the page has come
 * and undone when it goes; each step runs after the navigation that caused it.
 */
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { VTLifecycleState } from './vt_lifecycle_state';

function afterwards(task: () => void): void {
  setTimeout(task);
}

/** Gives the status bar back as it was. */
export abstract class VTStatusBarModeState<P extends object = object> extends VTLifecycleState<P> {
  /** Light icons, for a dark page. */
  statusBarDarkMode = true;
  private _previousStatusBarDarkMode = true;
  private _isPushed = false;

  /** Before the page has come this only says what to begin with, so that the earlier choice can still be remembered. */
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

/** Dark icons while the page is there, light ones after it. */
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
