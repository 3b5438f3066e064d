/** Mixin that logs errors thrown by `setState` instead of propagating them, for views with late async updates. */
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
