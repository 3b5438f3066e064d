/** Status bar style, orientation and keep-awake. Setting the same status bar or keep-awake value again is a no-op. */
import { keepAwake, orientation, statusBar, unwatched } from '@/platform';

export class ScreenUtil {
  static currentStatusBarDarkMode?: boolean;
  static lastKeepOnState = false;

  /**
   * Only the page framework calls this: a page extends `VTStatusBarModeState`.
   * @param dark true if the page under the status bar is dark and needs light icons
   */
  static setStatusBarDarkMode(dark: boolean): void {
    if (dark === ScreenUtil.currentStatusBarDarkMode) return;
    ScreenUtil.currentStatusBarDarkMode = dark;
    void unwatched(statusBar.setIcons(dark ? 'light' : 'dark'));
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
