/** Remembers the last shown notice of each kind, and reports what the user did with notices. */
import { SpKeys } from '@/constants/sp_keys';
import { isInView } from '@/infra/base';
import { unixSeconds } from '@/infra/util/date_utils';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { OwnedText } from '@/infra/util/owned_text';
import { OnScreen, type State } from '@/toolkit';

/** Each kind's preference key. */
export const NoticeType = { im: SpKeys.imNotice, top: SpKeys.topNotice, pop: SpKeys.popNotice } as const;
export type NoticeType = (typeof NoticeType)[keyof typeof NoticeType];

const lastShown = (type: NoticeType) => new OwnedText(type, type + SpKeys.noticeUserSuffix);

export function saveShowNotice(id: bigint, type: NoticeType): Promise<void> {
  return lastShown(type).write(String(id));
}

/** An expired notice counts as shown. */
export async function isNoticeHasShow(id: bigint, type: NoticeType, expiredTimeUtc: number): Promise<boolean> {
  return expiredTimeUtc < Date.now() / 1000 || (await lastShown(type).read()) === String(id);
}

export function msUntilExpiry({ expiredTimeUtc }: { expiredTimeUtc: number }): number {
  return (expiredTimeUtc - unixSeconds()) * 1000;
}

/**
 * Calls `show` after the delay, which starts over while the learner can't see the view: the server doesn't repeat a
 * notice that has been shown. Drops a notice that expires meanwhile. Returns a function that cancels the call.
 */
export function showAfter(
  delayMs: number,
  view: State,
  notice: { expiredTimeUtc: number },
  show: () => void,
): () => void {
  let cancel: () => void;
  const isSeen = () => isInView(view.context) && OnScreen.read(view.context) !== false;
  const wait = () => {
    cancel = view.after(delayMs, () => {
      if (!isSeen()) wait();
      else if (msUntilExpiry(notice) > 0) show();
    });
  };
  wait();
  return () => cancel();
}

export function noticeLog(
  event: 'show' | 'close' | 'click',
  targetType: 'popup' | 'top_notice' | 'teacher_message',
  { templateCode, id }: { templateCode: string; id: bigint },
): void {
  const params = { target_type: targetType, template_id: templateCode, increase_id: String(id), position: 'study' };
  void TallyoUtil.onEventV3(event, params);
}
