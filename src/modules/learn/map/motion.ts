/** Groups the animations and timers of one movement: they share a tick listener and are disposed together. */
import { AnimationController, type AnimationOptions, Owner, reportError } from '@/toolkit';

export class Motion {
  private readonly _owner = new Owner();

  constructor(private readonly _onTick: () => void) {}

  dispose(): void {
    this._owner.releaseAll((error) => reportError(error, 'ending a movement on the map'));
  }

  controller(options: AnimationOptions): AnimationController {
    const made = this._owner.own(new AnimationController(options));
    made.addListener(this._onTick);
    return made;
  }

  after(delayMs: number, action: () => void): void {
    this._owner.after(delayMs, action);
  }
}
