/** Routes that the host opens in the app: tapped notifications and links from other apps. */
import type { World } from '../world';
import { DEVICE_ID } from './common';

const ROUTER = 'com.quorvel.tarn/router';

/** Returns a function that opens a route. Routes are queued until the app subscribes. */
export function startRouter(world: World): (url: string) => void {
  world.whenFollowed(ROUTER, () => world.app.emit(ROUTER, { deviceId: DEVICE_ID }));
  return (url) => world.whenFollowed(ROUTER, () => world.app.emit(ROUTER, url));
}
