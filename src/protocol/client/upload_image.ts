/** Uploads a learner's image, such as an avatar. */
import { Part } from '@/packages/vt_network';
import { RespOfUploadImage } from '@/protocol/common';
import { mivoClient } from './config';

/** Resolves with the response, whatever its `errNo`, or with `undefined` if the request failed. */
export async function uploadImage(file: { path: string }): Promise<RespOfUploadImage | undefined> {
  const client = await mivoClient();
  if (!client) throw new Error('There is no connection to the server yet');
  const fileName = file.path.slice(file.path.lastIndexOf('/') + 1);
  const part = Part.file({ key: 'upfile', data: file, fileName, mimeType: 'application/octet-stream' });
  return client.invokeMultiPart('/ryn/app/v1/upload_image', [part], (bytes) => RespOfUploadImage.decode(bytes));
}
