import { VideoPlayerController } from '@/packages/vt_video_player';
import { unwatched } from '@/platform';
import { MediaStatus, mediaNotifier } from './media_notifier';

/** Stops every other medium and plays a packaged sound once. Resolves when it has started. */
export function soundEffectPlay(assetPath: string): Promise<void> {
  const controller = VideoPlayerController.asset(assetPath);
  const release = () => void controller.dispose();
  void unwatched(controller.initialize());
  controller.addStatusListener({ onCompleted: release, onFailed: release });
  mediaNotifier.announce(MediaStatus.Play);
  return unwatched(controller.play());
}
