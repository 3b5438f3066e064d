import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { hasNetwork } from '@/infra/util/net_util';
import { Util } from '@/infra/util/util';
import { uuid } from '@/infra/util/uuid';
import { debugPrint } from '@/platform';
import { uploadImage } from '@/protocol/client';
import { FeedbackSource } from '@/protocol/common';

export interface PickedImage {
  readonly path: string;
}

export interface Feedback {
  feedbackOptionId: string;
  userComment: string;
  /** A phone number or an e-mail address, as typed. */
  email: string;
  pictures: readonly PickedImage[];
}

/**
 * Uploads the pictures, then delivers the feedback as an analytics event; the server has no operation for it. Resolves
 * with false, having sent no event, when the device is offline or an upload fails.
 */
export async function sendFeedback({ feedbackOptionId, userComment, email, pictures }: Feedback): Promise<boolean> {
  const images = await uploadAll(pictures);
  if (!images || !(await hasNetwork())) return false;
  const appFeedback = { feedbackOptionId, userComment, email, images };
  const content = JSON.stringify({ feedbackType: FeedbackSource.FEEDBACK_APP, requestId: uuid(), appFeedback });
  void TallyoUtil.onEventV3('click', { target: 'feedback', content });
  return true;
}

async function uploadAll(pictures: readonly PickedImage[]): Promise<string[] | undefined> {
  if (pictures.length > 0 && !(await hasNetwork())) return undefined;
  const urls: string[] = [];
  for (const picture of pictures) {
    const response = await uploadImage(picture).catch((error) => void debugPrint(error));
    if (response?.errNo !== 0) return undefined;
    urls.push(Util.formatAvatarUrl(response.url));
  }
  return urls;
}
