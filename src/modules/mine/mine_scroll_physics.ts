/** Limits the overscroll of the mine tab's list to how far its header can grow. */
import { BouncingScrollPhysics, type ScrollMetrics } from '@/toolkit';

export class MineScrollPhysics extends BouncingScrollPhysics {
  static readonly kMaxScrollOffset = 76;

  override applyPhysicsToUserOffset(position: ScrollMetrics, offset: number): number {
    const past = position.minExtent - position.pixels;
    return past > MineScrollPhysics.kMaxScrollOffset ? 0 : super.applyPhysicsToUserOffset(position, offset);
  }

  override createBallisticSimulation(position: ScrollMetrics, velocity: number) {
    const isSlow = Math.abs(velocity) < this.tolerance.velocity;
    return isSlow && !position.outOfRange ? null : super.createBallisticSimulation(position, velocity * 0.91);
  }
}
