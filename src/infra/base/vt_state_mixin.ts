/** For views whose timers, answers and animations may end after them: a late or failing update does no harm. */
import type { StateClass } from './state_class';

export function VTStateMixin<B extends StateClass>(Base: B) {
  abstract class SafeState extends Base {
    override setState(change?: () => void): void {
      try {
        super.setState(change);
      } catch (error) {
        console.log(String(error));
      }
    }
  }
  return SafeState;
}
