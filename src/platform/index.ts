/** Everything that reaches the device or the host. */
export {
  EventChannel,
  MethodChannel,
  MissingHandlerError,
  PlatformError,
  type Subscription,
} from './channel';
export { clipboard } from './clipboard';
export { connectHost } from './connect';
export { type Connection, connectivity } from './connectivity';
export { debugPrint, debugPrinter } from './debug_print';
export { type DevicePlatform, device, exitApp } from './device';
export { Fields, type HostMap, isMap } from './fields';
export { directories, imagePicker, type PickOptions, saveTemporaryFile } from './files';
export { launcher } from './launcher';
export { type LifecycleState, lifecycle, systemBack } from './lifecycle';
export { platformViews, type ViewPlacement, type ViewRect } from './platform_views';
export { Preferences } from './preferences';
export { redact } from './redact';
export { replyOf } from './reply';
export { reportUncaught } from './report';
export { type Insets, insets, keepAwake, orientation, statusBar } from './screen';
export { textures } from './textures';
export { askHost, withTimeLimit } from './time_limit';
export { unwatched } from './unwatched';
export { real } from './values';
export { vibration } from './vibration';
