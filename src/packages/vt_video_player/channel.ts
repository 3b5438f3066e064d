import { EventChannel, MethodChannel, unwatched } from '@/platform';

export const VIDEO_PLAYER_CHANNEL = 'plugins.vantoria.io/videoPlayer';

let channel: MethodChannel | undefined;

/** The host's player plugin, which is initialised on first use. */
export function videoPlayerChannel(): MethodChannel {
  if (!channel) {
    channel = new MethodChannel(VIDEO_PLAYER_CHANNEL);
    void unwatched(channel.invoke('init'));
  }
  return channel;
}

/** The events of one player, or those of the preloader. */
export function videoEvents(source: number | 'Preload'): EventChannel {
  return new EventChannel(`${VIDEO_PLAYER_CHANNEL}/videoEvents${source}`);
}
