/** Whether the app is in the foreground, and the device's back button or gesture. */
import type { Subscription } from '../link/channel';
import { HostValue } from './host_value';
import { platformEvents } from './platform_channel';

export type LifecycleState = 'resumed' | 'inactive' | 'paused' | 'detached';

class Lifecycle extends HostValue<LifecycleState> {
  get state(): LifecycleState {
    return this.current;
  }
}

export const lifecycle = new Lifecycle('lifecycle', 'resumed');

/** While there is a listener, the host forwards every "back" to the app. */
export const systemBack = {
  listen(handler: () => void): Subscription {
    return platformEvents('back').listen(() => handler());
  },
};
