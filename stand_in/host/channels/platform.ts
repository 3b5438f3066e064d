/** Device features: screen, vibration, links, clipboard, files and host views. */
import { PlatformError } from '@/platform';
import { leaveApp } from '../lifecycle';
import { Stored } from '../stored';
import type { ChannelMethods, World } from '../world';
import { pickPicture } from './picture_picker';
import { openWebView, WEB_VIEW } from './web_view';

export function platformChannel(world: World): ChannelMethods {
  // Counts page loads, so every reload looks like a new process: the first has id 4001, the next
  // 4002.
  const processes = new Stored('processes', 0);
  processes.value += 1;
  processes.save();
  // Open views by id, so that `disposeView` can find the one to close.
  const views = new Map<number, { close(): void }>();

  const { switches, overlay, screen } = world;
  // The app gets the insets once through `getDevice`; later changes have to be pushed to it.
  world.onSwitch('insets', () => world.app.emit('platform/insets', switches.insets));

  return {
    getDevice: () => ({
      platform: switches.platform,
      processId: 4000 + processes.value,
      lifecycle: world.lifecycle,
      insets: switches.insets,
    }),
    getConnection: () => switches.network,

    hasVibrator: () => true,
    hasAmplitudeControl: () => switches.platform === 'android',
    // Some browsers have no `vibrate`; the call then does nothing.
    vibrate: ({ duration }) => void navigator.vibrate?.(duration),
    impact: () => void navigator.vibrate?.(10),

    keepAwake: (on: boolean) => {
      screen.awake = on;
    },
    lockOrientation: (orientation) => {
      screen.orientation = orientation;
    },
    setStatusBarIcons: (icons) => {
      screen.statusBarIcons = icons;
    },

    canLaunch: (url: string) => !url.startsWith('weixin:') || switches.weChatInstalled,
    // Web addresses open in a new tab without access to this page. Other schemes would need
    // another app, so leaving is simulated.
    launch: (url: string) => {
      if (/^https?:/.test(url)) window.open(url, '_blank', 'noopener');
      else leaveApp(world, `Opened outside the app: ${url}`);
      return true;
    },

    setClipboard: async (text: string) => {
      // Best effort: browsers refuse without a user gesture.
      await navigator.clipboard?.writeText(text).catch(() => {});
    },

    pickImage: (options) => pickPicture(switches, options),
    getDirectory: () => (switches.platform === 'ios' ? null : '/data/app/external'),
    // The name follows the '#', as in `pickPicture`, because an object URL carries none.
    saveTemporaryFile: ({ name, data }) => `${URL.createObjectURL(new Blob([data]))}#${name}`,

    // The returned id is what the app passes to `disposeView` later.
    createView: ({ viewType, params }) => {
      if (viewType !== WEB_VIEW) throw new PlatformError('unknown_view', viewType);
      const view = openWebView(world, params);
      views.set(view.id, view);
      return view.id;
    },
    // The iframe is a texture, which the app positions itself.
    placeView: () => null,
    // An unknown id is ignored, so disposing twice does no harm.
    disposeView: (viewId: number) => {
      views.get(viewId)?.close();
      views.delete(viewId);
    },

    exitApp: () => {
      // Reloading runs this function again and thus also raises the process id.
      overlay.showOther('The app has ended.', [{ label: 'Start it again', run: () => location.reload() }]);
    },
  };
}
