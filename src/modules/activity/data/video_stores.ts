/** What lesson videos keep in the preferences, so that they resume where the learner left them. */
import { SpKeys } from '@/constants/sp_keys';
import { OwnedText } from '@/infra/util/owned_text';
import { SpUtil } from '@/infra/util/sp_util';
import type { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';

const SAVE_INTERVAL_MS = 2000;

const pausePoint = new OwnedText(SpKeys.videoPauseData, SpKeys.videoPauseUser);
const presentVideo = new OwnedText(SpKeys.presentVideoData, SpKeys.presentVideoUser);

/** Shared by all videos, as there is only one stored position. */
let lastSaveTime = 0;

/** Throttled: a call within two seconds of the last stored one is dropped. */
export async function saveVideoPausePosition(vid: string, positionMs: number, learner?: Learner): Promise<void> {
  const now = Date.now();
  // The last time lies in the future if the device's clock was set back.
  if (Math.abs(now - lastSaveTime) < SAVE_INTERVAL_MS) return;
  lastSaveTime = now;
  await pausePoint.write(`${vid}@${Math.trunc(positionMs)}`, learner);
}

/** Resolves with 0 unless this video was the last one to save its position, and the learner the one who watched it. */
export async function getVideoPausePositionInMilliSecond(vid: string, learner?: Learner): Promise<number> {
  const [savedVid, position = ''] = (await pausePoint.read(learner))?.split('@') ?? [];
  if (savedVid !== vid || !/^[+-]?\d+$/.test(position)) return 0;
  debugPrint(`VideoPause2:${position}`);
  return Number(position);
}

export function clearVideoPausePosition(): Promise<void> {
  return pausePoint.write('');
}

/** Records that the control bar has been shown once as a hint. */
export async function saveCommonVideoBar(): Promise<void> {
  await (await SpUtil.getInstance()).putString(SpKeys.videoBarHidden, 'hidden');
}

export async function getCommonVideoBar(): Promise<string | undefined> {
  return (await SpUtil.getInstance()).getString(SpKeys.videoBarHidden);
}

/** Records that this teaching video was left for its message list. */
export function saveSuspendPresentVideo(vid: string, learner?: Learner): Promise<void> {
  debugPrint(`saveSuspendPresentVideo:${vid}`);
  return presentVideo.write(vid, learner);
}

export async function getSuspendPresentVideo(vid: string, learner?: Learner): Promise<boolean> {
  debugPrint(`getSuspendPresentVideo:${vid}`);
  return (await presentVideo.read(learner)) === vid;
}

export function clearSuspendPresentVideo(): Promise<void> {
  return presentVideo.write('');
}
