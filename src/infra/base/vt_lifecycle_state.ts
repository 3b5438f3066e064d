/**
 * State of a view that pauses its work while it isn't visible. `onPause` and `onResume` are called both for app
 * lifecycle changes and when another route covers or uncovers this one. Covered routes get no app lifecycle calls,
 * unless they set `followsAppWhileCovered`.
 */
import { routeObserver } from '@/global';
import { device, type LifecycleState, lifecycle } from '@/platform';
import { type BuildContext, type RouteAware, State } from '@/toolkit';

/** iOS reports "inactive" when a system sheet covers the app, so there it counts as the background. */
export function isAppInFront(state = lifecycle.state): boolean {
  return state === 'resumed' || (state === 'inactive' && !device.isIOS);
}

/** Resolves once the app is in front. */
export async function whenAppInFront(): Promise<void> {
  if (isAppInFront()) return;
  await new Promise<void>((resolve) => {
    const subscription = lifecycle.listen((state) => {
      if (!isAppInFront(state)) return;
      subscription.cancel();
      resolve();
    });
  });
}

/** False while another page, a sheet or a dialog covers the page of `context`, or the app is not in front. */
export function isInView({ route }: BuildContext): boolean {
  return isAppInFront() && (!route || (route.isCurrent && !route.isFinished));
}

export abstract class VTLifecycleState<P extends object = object> extends State<P> implements RouteAware {
  /** The app lifecycle state that this view last received, also while its route was covered. */
  lastLifecycleState?: LifecycleState;
  followsAppWhileCovered = false;

  /** @param _fromApp true if the app returned to the foreground, false if the route was uncovered */
  onResume(_fromApp: boolean): void {}

  /** @param _fromApp true if the app went to the background, false if the route was covered */
  onPause(_fromApp: boolean): void {}

  override initState(): void {
    super.initState();
    this.own(lifecycle.listen((state) => this._didChangeAppLifecycleState(state)));
    this.own(() => routeObserver.unsubscribe(this));
  }

  override didChangeDependencies(): void {
    super.didChangeDependencies();
    const { route } = this.context;
    if (route) routeObserver.subscribe(this, route);
  }

  didPush(): void {}

  didPop(): void {}

  didPushNext(): void {
    this.onPause(false);
  }

  didPopNext(): void {
    this.onResume(false);
  }

  /** iOS only reports "inactive" when a system sheet covers the app, so there it counts as a pause. */
  private _didChangeAppLifecycleState(told: LifecycleState): void {
    const state = device.isIOS && told === 'inactive' ? 'paused' : told;
    if (state === this.lastLifecycleState) return;
    this.lastLifecycleState = state;
    if (!this.followsAppWhileCovered && !this.context.route?.isCurrent) return;
    if (state === 'paused') this.onPause(true);
    else if (state === 'resumed') this.onResume(true);
  }
}
