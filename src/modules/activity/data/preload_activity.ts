import { debugPrint } from '@/platform';
import { type Activity, ActivityType } from '@/protocol/common';
import { coverUrlOf } from '../video/common_video_util';
import { VideoPreload } from '../video/video_preload';
import { GrammarCell } from '../widget/cards/grammar_cell';

/** The video and the pictures that an activity shows. */
function mediaOf(activity: Activity): { vid?: string; images: string[] } {
  const images: string[] = [];
  switch (activity.type) {
    case ActivityType.ACTIVITY_TYPE_SCENE_VIDEO:
      return { vid: activity.sceneVideoActivity.video.vid, images };
    case ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO: {
      const { video, bubbleGroups } = activity.presentVideoActivity.teachSegment;
      images.push(coverUrlOf(video));
      VideoPreload.fetchGrammarImgUri(bubbleGroups, images);
      return { vid: video.vid, images };
    }
    case ActivityType.ACTIVITY_TYPE_PRESENT_NOTES:
      VideoPreload.fetchGrammarImgUri(activity.presentNotesActivity.noteEntries, images);
      return { images };
    case ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE: {
      const video = activity.oralDialogueActivity.dialogueVideo;
      return { vid: video.vid, images: [coverUrlOf(video)] };
    }
    default:
      return { images };
  }
}

/** Starts loading an activity's media, so that they are there when it is shown. */
export function preloadActivity(activity: Activity): void {
  const { vid, images } = mediaOf(activity);
  debugPrint(`preload image : [${images.join(', ')}]`);
  GrammarCell.preloadImage(images);
  if (vid !== undefined) VideoPreload.load(vid);
}
