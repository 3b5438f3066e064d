/** Status bar style, orientation and keep-awake. Setting the same status bar or keep-awake value again is a no-op. */
import { keepAwake, orientation, statusBar, unwatched } from '@/platform';

export class ScreenUtil {
  static currentStatusBarDarkMode?: boolean;
  static lastKeepOnState = false;
  private static _lightIconHolds = 0;

  /** @param dark true if the page under the status bar is dark and needs light icons */
  static setStatusBarDarkMode(dark: boolean): void {
    if (dark === ScreenUtil.currentStatusBarDarkMode) return;
    ScreenUtil.currentStatusBarDarkMode = dark;
    ScreenUtil._applyStatusBarIcons();
  }

  /** Keeps the icons light until the returned disposer is called; then the mode that was last set applies. */
  static holdLightStatusBarIcons(): () => void {
    let isHeld = true;
    ScreenUtil._lightIconHolds++;
    ScreenUtil._applyStatusBarIcons();
    return () => {
      if (!isHeld) return;
      isHeld = false;
      ScreenUtil._lightIconHolds--;
      ScreenUtil._applyStatusBarIcons();
    };
  }

  private static _applyStatusBarIcons(): void {
    const isLight = ScreenUtil._lightIconHolds > 0 || ScreenUtil.currentStatusBarDarkMode;
    void unwatched(statusBar.setIcons(isLight ? 'light' : 'dark'));
  }

  static setPortraitOrientation(): void {
    void unwatched(orientation.lock('portrait'));
  }

  static keepOn(on: boolean): void {
    if (on === ScreenUtil.lastKeepOnState) return;
    ScreenUtil.lastKeepOnState = on;
    void unwatched(keepAwake.set(on));
  }
}
