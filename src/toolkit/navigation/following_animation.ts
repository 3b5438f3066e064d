/** The transition of the route above, as seen by the route below. It is 0 while nothing covers that route. */
import type { AnimationController } from '../animation/controller';
import { ChangeNotifier } from '../core/notifiers';

interface RouteAbove {
  readonly animation: AnimationController;
  readonly opaque: boolean;
  readonly movesBelowBy: number;
}

export class FollowingAnimation extends ChangeNotifier {
  private above: RouteAbove | null = null;

  /** How far the route above has pushed this one aside, from 0 to 1. */
  get value(): number {
    return this.above?.movesBelowBy ?? 0;
  }

  get isMoving(): boolean {
    return this.above?.animation.isAnimating ?? false;
  }

  /** True when this page is completely hidden. */
  get covered(): boolean {
    return !!this.above?.opaque && this.above.animation.isCompleted;
  }

  follow(above: RouteAbove | null): void {
    if (above === this.above) return;
    this.above?.animation.removeListener(this.notify);
    this.above = above;
    above?.animation.addListener(this.notify);
    this.notifyListeners();
  }

  override dispose(): void {
    this.above?.animation.removeListener(this.notify);
    super.dispose();
  }

  private readonly notify = () => this.notifyListeners();
}
