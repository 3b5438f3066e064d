/** The server's operations as typed methods: `askServer((api) => api.GetLessonDetail(request))`. */
import type { MivoClient } from '@/packages/qv_network';
import { Message, schemaOf } from '@/protocol/message';
import { type Operation, type OperationName, operationList, type RequestOf, type ResponseOf } from './operations';

/** Each method resolves with the response, whatever its `errNo`, or with `undefined` if the request failed. */
export type RynClientApi = {
  readonly [Name in OperationName]: (request: RequestOf<Name>) => Promise<ResponseOf<Name> | undefined>;
};

export function createRynClientApi(client: MivoClient): RynClientApi {
  const methods = operationList.map((operation) => [operation.name, call(client, operation)]);
  return Object.fromEntries(methods);
}

function call(client: MivoClient, { name, method, path, response }: Operation) {
  const parse = (bytes: Uint8Array) => Message.decode.call(response, bytes);
  return (request: Message) =>
    client.invoke(
      'RynClientApi',
      name,
      path,
      method,
      method === 'GET' ? queryOf(request) : {},
      method === 'POST' ? request : undefined,
      parse,
    );
}

/** A GET request has no body: its fields are the query, with enum members by name. */
function queryOf(request: Message): Record<string, string> {
  const values: Record<string, any> = request;
  const fields = schemaOf(request).fields.map(({ name, value }) => [
    name,
    String(value.enum ? value.enum[values[name]] : values[name]),
  ]);
  return Object.fromEntries(fields);
}
