/** Everything that reaches the device or the host. */
export {
  EventChannel,
  MethodChannel,
  type MethodHandler,
  MissingHandlerError,
  PlatformError,
  type Subscription,
} from './channel';
export { clipboard } from './clipboard';
export { connectHost } from './connect';
export { type Connection, connectivity } from './connectivity';
export { type DevicePlatform, device, exitApp } from './device';
export { directories, imagePicker, type PickOptions } from './files';
export { launcher } from './launcher';
export { type LifecycleState, lifecycle, systemBack } from './lifecycle';
export { Preferences } from './preferences';
export { type Insets, insets, keepAwake, orientation, statusBar } from './screen';
export { textures } from './textures';
export { real } from './values';
export { vibration } from './vibration';
