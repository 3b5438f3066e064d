/** The server's operations as typed methods: `(await apiClient())?.GetLessonDetail(request)`. */
import type { MivoClient } from '@/packages/qv_network';
import * as messages from '@/protocol/common';
import { type OperationName, operations, type RequestOf, type ResponseOf } from './operations';

/** Each yields the server's answer, whatever its `errNo` says, or nothing when the exchange failed. */
export type RynClientApi = {
  readonly [Name in OperationName]: (request: RequestOf<Name>) => Promise<ResponseOf<Name> | undefined>;
};

interface Operation {
  get?: string;
  post?: string;
  messages?: string;
  query?: (request: any) => Record<string, string>;
}

export function createRynClientApi(client: MivoClient): RynClientApi {
  const methods = Object.entries<Operation>(operations).map(([name, operation]) => [
    name,
    call(client, name, operation),
  ]);
  return Object.fromEntries(methods);
}

function call(client: MivoClient, name: string, { get, post, messages: stem = name, query }: Operation) {
  const response = (messages as any)[`RespOf${stem}`];
  const parse = (bytes: Uint8Array) => response.decode(bytes);
  return (request: any) =>
    post
      ? client.invoke('RynClientApi', name, post, 'POST', {}, request, parse)
      : client.invoke('RynClientApi', name, get!, 'GET', query?.(request) ?? {}, undefined, parse);
}
