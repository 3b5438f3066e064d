/**
 * The state of a page or view that stops its work when the user can't see it. One pair of hooks serves two reasons: the
 * app goes to the background, or another page covers this one. Of covered pages none hears of the app.
 */
import { routeObserver } from '@/global';
import { device, type LifecycleState, lifecycle } from '@/platform';
import { type RouteAware, State } from '@/toolkit';

export abstract class VTLifecycleState<P extends object = object> extends State<P> implements RouteAware {
  /** The app lifecycle state that this view last acted on. */
  lastLifecycleState?: LifecycleState;

  /** @param _fromApp the app came back, not the page */
  onResume(_fromApp: boolean): void {}

  /** @param _fromApp the app went away, not the page */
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

  /** iOS tells only of "inactive" when a system sheet covers the app, so there it counts as a pause. */
  private _didChangeAppLifecycleState(told: LifecycleState): void {
    if (!this.context.route?.isCurrent) return;
    const state = device.isIOS && told === 'inactive' ? 'paused' : told;
    if (state === this.lastLifecycleState) return;
    this.lastLifecycleState = state;
    if (state === 'paused') this.onPause(true);
    else if (state === 'resumed') this.onResume(true);
  }
}
