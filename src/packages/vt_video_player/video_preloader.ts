import { unwatched } from '@/platform';
import { videoEvents, videoPlayerChannel } from './channel';

/** Asks the host to fetch the start of a video before any player for it exists. */
export class VideoPreloader {
  private static _instance?: VideoPreloader;

  static get instance(): VideoPreloader {
    VideoPreloader._instance ??= new VideoPreloader();
    return VideoPreloader._instance;
  }

  readonly resultCallbacks: ((videoId: string, success: boolean) => void)[] = [];

  private constructor() {
    videoEvents('Preload').listen(({ vid, event }) => {
      for (const callback of this.resultCallbacks) callback(vid, event === 'preloadSuccess');
    });
  }

  preloadByVideoIdAndUrls(
    videoId: string,
    urls: string[] | undefined,
    isSystemPlayer: boolean,
    { resolution = 2, preloadSize = 500_000 } = {},
  ): void {
    const args = { videoId, urls, isSystemPlayer, resolution, preloadSize };
    void unwatched(videoPlayerChannel().invoke('preloadByVideoIdAndUrls', args));
  }
}
