/** Images that users upload, kept in memory. */
import { randomUUID } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { RespOfUploadImage } from '@/protocol/common';
import { uploadUrl } from './addresses';
import { HttpError, readBody } from './http';

const MOST = 100;
const PICTURE_TYPES = ['image/png', 'image/jpeg', 'image/gif', 'image/webp'];

interface Upload {
  type: string;
  bytes: Uint8Array;
}

const uploads = new Map<string, Upload>();

/**
 * Returns undefined for an id that was never given out or whose image has been dropped to make
 * room.
 */
export function findUpload(id: string): Upload | undefined {
  return uploads.get(id);
}

export async function storeUpload(request: IncomingMessage): Promise<RespOfUploadImage> {
  const file = await sentFile(request);
  const id = randomUUID();
  // Another type isn't refused: a file sent as text/html is kept as application/octet-stream.
  const type = PICTURE_TYPES.includes(file.type) ? file.type : 'application/octet-stream';
  uploads.set(id, { type, bytes: new Uint8Array(await file.arrayBuffer()) });
  // A Map iterates in order of insertion, so the first key is the oldest upload. Each call adds
  // one entry, so removing one is enough: the 101st upload drops the first.
  if (uploads.size > MOST) uploads.delete(uploads.keys().next().value!);
  return RespOfUploadImage.from({ errNo: 0, uri: id, url: uploadUrl(id) });
}

async function sentFile(request: IncomingMessage): Promise<File> {
  const body = await readBody(request);
  // Response is used here for its form parser, which needs the request's own Content-Type because
  // that holds the multipart boundary.
  const form = new Response(body, { headers: { 'Content-Type': request.headers['content-type'] ?? '' } }).formData();
  const file = await form.then(
    (parts) => parts.get('upfile'),
    () => null,
  );
  if (!(file instanceof File)) throw new HttpError(400, 'An upload needs a multipart body with the file "upfile"');
  return file;
}
