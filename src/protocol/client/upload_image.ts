/** Uploads a learner's image, such as an avatar. */

import { Part } from '@/packages/vt_network';
import { withTimeLimit } from '@/platform';
import { RespOfUploadImage } from '@/protocol/common';
import { mivoClient } from './config';

/** Callers show a loading toast meanwhile. */
const UPLOAD_LIMIT_MS = 60_000;

/** Resolves with the response, whatever its `errNo`, or with `undefined` if the request failed. */
export async function uploadImage(file: { path: string }): Promise<RespOfUploadImage | undefined> {
  const client = await mivoClient();
  if (!client) throw new Error('There is no connection to the server yet');
  const fileName = file.path.slice(file.path.lastIndexOf('/') + 1);
  const part = Part.file({ key: 'upfile', data: file, fileName, mimeType: 'application/octet-stream' });
  const upload = client.invokeMultiPart('/ryn/app/v1/upload_image', [part], (bytes) => RespOfUploadImage.decode(bytes));
  return withTimeLimit(upload, UPLOAD_LIMIT_MS).catch(() => undefined);
}
