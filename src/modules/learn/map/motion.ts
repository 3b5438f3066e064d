/** Several animations and timers that make one movement: they tell one listener of their ticks and end together. */
import { AnimationController, type AnimationOptions, Owner, reportError } from '@/toolkit';

export class Motion {
  private readonly owner = new Owner();

  constructor(private readonly onTick: () => void) {}

  dispose(): void {
    this.owner.releaseAll((error) => reportError(error, 'ending a movement on the map'));
  }

  controller(options: AnimationOptions): AnimationController {
    const made = this.owner.own(new AnimationController(options));
    made.addListener(this.onTick);
    return made;
  }

  after(delay: number, action: () => void): void {
    this.owner.own(setTimeout(action, delay));
  }
}
