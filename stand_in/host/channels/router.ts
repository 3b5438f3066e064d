/** Pages that the host opens in the app: tapped notifications, links from other apps. */
import type { World } from '../world';
import { DEVICE_ID } from './common';

const ROUTER = 'com.quorvel.tarn/router';

/** Returns what opens a page; one that is asked for before the app listens opens as soon as it does. */
export function startRouter(world: World): (url: string) => void {
  world.whenFollowed(ROUTER, () => world.app.emit(ROUTER, { deviceId: DEVICE_ID }));
  return (url) => world.whenFollowed(ROUTER, () => world.app.emit(ROUTER, url));
}
