/** The movement of the page above, seen from the page below. It stands at 0 while no page covers this one. */
import type { AnimationController } from '../animation/controller';
import { ChangeNotifier } from '../core/notifiers';

interface PageAbove {
  readonly animation: AnimationController;
  readonly opaque: boolean;
  readonly movesPageBelow: boolean;
}

export class FollowingAnimation extends ChangeNotifier {
  private above: PageAbove | null = null;

  /** How far the page above has moved this one aside. */
  get value(): number {
    return this.above?.movesPageBelow ? this.above.animation.value : 0;
  }

  get isMoving(): boolean {
    return this.above?.animation.isAnimating ?? false;
  }

  /** Nothing of this page can be seen. */
  get covered(): boolean {
    return !!this.above?.opaque && this.above.animation.isCompleted;
  }

  follow(above: PageAbove | null): void {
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
