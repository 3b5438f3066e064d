/** Everything that reaches the device or the host. */

export { connectHost } from './connect';
export { debugPrint, debugPrinter } from './debug_print';
export { clipboard } from './device/clipboard';
export { type Connection, connectivity } from './device/connectivity';
export { type DevicePlatform, device, exitApp } from './device/device';
export { directories, imagePicker, type PickOptions, saveTemporaryFile } from './device/files';
export { launcher } from './device/launcher';
export { type LifecycleState, lifecycle, systemBack } from './device/lifecycle';
export { platformViews, type ViewPlacement, type ViewRect } from './device/platform_views';
export { Preferences } from './device/preferences';
export { type Insets, insets, keepAwake, orientation, statusBar } from './device/screen';
export { textures } from './device/textures';
export { vibration } from './device/vibration';
export { Fields, type HostMap, isMap } from './fields';
export { logHostFailure } from './host_failure';
export {
  EventChannel,
  MethodChannel,
  MissingHandlerError,
  PlatformError,
  type Subscription,
} from './link/channel';
export { real } from './link/values';
export { redact, redactAll } from './redact';
export { replyOf } from './reply';
export { reportUncaught } from './report';
export { askHost, TimeLimitError, withTimeLimit } from './time_limit';
export { unwatched } from './unwatched';
