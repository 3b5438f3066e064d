/** The status bar's style, the screen's orientation, and whether it may go to sleep. Repeated wishes cost nothing. */
import { keepAwake, orientation, statusBar } from '@/platform';

export class ScreenUtil {
  static currentStatusBarDarkMode?: boolean;
  static lastKeepOnState = false;

  /** @param dark the page under the status bar is dark, so its icons are light */
  static setStatusBarDarkMode(dark: boolean): void {
    if (dark === ScreenUtil.currentStatusBarDarkMode) return;
    ScreenUtil.currentStatusBarDarkMode = dark;
    void statusBar.setIcons(dark ? 'light' : 'dark');
  }

  static setPortraitOrientation(): void {
    void orientation.lock('portrait');
  }

  static keepOn(on: boolean): void {
    if (on === ScreenUtil.lastKeepOnState) return;
    ScreenUtil.lastKeepOnState = on;
    void keepAwake.set(on);
  }
}
