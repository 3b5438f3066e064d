import { VideoPreloader } from '@/packages/vt_video_player';
import { debugPrint } from '@/platform';
import type { BubbleGroup } from '@/protocol/common';

const PRELOAD_BYTES = 1024 * 1024;
const requested = new Set<string>();

/** Preloading for the activities that come next in a lesson. */
export class VideoPreload {
  /** Asks the host for the start of a video, once per process. */
  static load(vid: string): void {
    if (requested.has(vid)) return;
    requested.add(vid);
    debugPrint(`preload:${vid}`);
    VideoPreloader.instance.preloadByVideoIdAndUrls(vid, undefined, false, { preloadSize: PRELOAD_BYTES });
  }

  /** Appends the pictures of all grammar bubbles to `imageUris`. */
  static fetchGrammarImgUri(bubbleGroups: readonly BubbleGroup[] | undefined, imageUris: string[]): void {
    const contents = (bubbleGroups ?? []).flatMap(({ msgs }) => msgs).flatMap(({ grammar }) => grammar.content);
    imageUris.push(...contents.map(({ imageUri }) => imageUri).filter(Boolean));
  }
}
