/**
 * The page on top decides the colour of the status bar's icons, whatever led to it: a push, a pop or a removal below.
 * Icons are dark unless the page contains a `VTStatusBarModeState`. Dialogs and sheets leave them as they are.
 */
import { navigatorKey } from '@/global';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import type { NavigatorObserver } from '@/toolkit';
import { VTLifecycleState } from './vt_lifecycle_state';

const states = new Set<VTStatusBarModeState>();

/** A dark page, or a part of one. It can turn light with `setStatusBarDarkMode`. */
export abstract class VTStatusBarModeState<P extends object = object> extends VTLifecycleState<P> {
  /** True for a dark page, which needs light icons. */
  statusBarDarkMode = true;

  override initState(): void {
    super.initState();
    states.add(this);
    this.own(() => {
      states.delete(this);
      updateStatusBar();
    });
    // Deferred: the subclass may still choose its mode.
    this.after(0, updateStatusBar);
  }

  /** Whether the icons are light now. Override it for a time in which something light covers a dark page. */
  get hasLightIcons(): boolean {
    return this.statusBarDarkMode;
  }

  setStatusBarDarkMode(isDark: boolean): void {
    this.statusBarDarkMode = isDark;
    updateStatusBar();
  }
}

/** An observer of the root navigator. */
export const statusBarObserver: NavigatorObserver = {
  didBuild: updateStatusBar,
  didPop: updateStatusBar,
  didRemove: updateStatusBar,
};

function updateStatusBar(): void {
  const isDark = (route: unknown) => [...states].some((state) => state.hasLightIcons && state.context.route === route);
  const page = navigatorKey.currentState?.routes.findLast((route) => route.opaque || isDark(route));
  // A page that has not been built yet has had no chance to choose.
  if (page?.pageContext) ScreenUtil.setStatusBarDarkMode(isDark(page));
}
