/** What lesson videos keep in the preferences, so that they resume where the learner left them. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { debugPrint } from '@/platform';

const SAVE_INTERVAL_MS = 2000;

/** Shared by all videos, as there is only one stored position. */
let lastSaveTime = 0;

async function read(key: string): Promise<string | undefined> {
  return (await SpUtil.getInstance()).getString(key);
}

async function write(key: string, text: string): Promise<void> {
  await (await SpUtil.getInstance()).putString(key, text);
}

/** Throttled: a call within two seconds of the last stored one is dropped. */
export async function saveVideoPausePosition(vid: string, positionMs: number): Promise<void> {
  const now = Date.now();
  if (now - lastSaveTime < SAVE_INTERVAL_MS) return;
  lastSaveTime = now;
  await write(SpKeys.videoPauseData, `${vid}@${Math.trunc(positionMs)}`);
}

/** Resolves with 0 unless this video was the last one to save its position. */
export async function getVideoPausePositionInMilliSecond(vid: string): Promise<number> {
  const [savedVid, position = ''] = (await read(SpKeys.videoPauseData))?.split('@') ?? [];
  if (savedVid !== vid || !/^[+-]?\d+$/.test(position)) return 0;
  debugPrint(`VideoPause2:${position}`);
  return Number(position);
}

export function clearVideoPausePosition(): Promise<void> {
  return write(SpKeys.videoPauseData, '');
}

/** Records that the control bar has been shown once as a hint. */
export function saveCommonVideoBar(): Promise<void> {
  return write(SpKeys.videoBarHidden, 'hidden');
}

export function getCommonVideoBar(): Promise<string | undefined> {
  return read(SpKeys.videoBarHidden);
}

/** Records that this teaching video was left for its message list. */
export function saveSuspendPresentVideo(vid: string): Promise<void> {
  debugPrint(`saveSuspendPresentVideo:${vid}`);
  return write(SpKeys.presentVideoData, vid);
}

export async function getSuspendPresentVideo(vid: string): Promise<boolean> {
  debugPrint(`getSuspendPresentVideo:${vid}`);
  return (await read(SpKeys.presentVideoData)) === vid;
}

export function clearSuspendPresentVideo(): Promise<void> {
  return write(SpKeys.presentVideoData, '');
}
