/**
 * A fake server for tests. It handles the given operations and records every request:
 *
 *     const server = fakeServer(fakeHost(), { GetUserInfo: () => RespOfGetUserInfo.from({ … }) });
 *     …
 *     expect(server.requestsOf('GetUserInfo')).toHaveLength(1);
 *
 * An operation fails if it has no handler or its handler returns `undefined`.
 */
import type { FakeHost } from '@/platform/testing';
import { Message } from '@/protocol/message';
import { KXNetWorkConfig } from './config';
import { type Operation, type OperationName, operationList, type RequestOf, type ResponseOf } from './operations';

type Answer<Name extends OperationName> = (
  request: RequestOf<Name>,
) => ResponseOf<Name> | undefined | Promise<ResponseOf<Name> | undefined>;
type Answers = { [Name in OperationName]?: Answer<Name> };

export interface FakeServer {
  /** Adds or replaces handlers. */
  answer(answers: Answers): void;
  /** The names of the operations that were called, in order. */
  readonly calls: OperationName[];
  requestsOf<Name extends OperationName>(name: Name): RequestOf<Name>[];
}

export function fakeServer(host: FakeHost, answers: Answers = {}): FakeServer {
  // A copy, because answer() assigns into it and must not change the object that the caller passed
  // in.
  const known: Answers = { ...answers };
  const requests: { name: OperationName; request: Message }[] = [];
  const send = async ({ url, body }: { url: string; body?: Uint8Array }) => {
    const { name, request: type } = operationAt(new URL(url).pathname);
    // A request without a body is decoded from zero bytes; the URL's query is not read.
    const request = Message.decode.call(type, body ?? new Uint8Array());
    // Recorded before the handler runs, so a call that has no handler, or whose handler throws,
    // still appears in calls and requestsOf.
    requests.push({ name, request });
    const response = (await known[name]?.(request as never)) as Message | undefined;
    return response ? { status_code: 200, body: response.encode() } : { status_code: 404 };
  };
  host.answer({ vl_network: { send } });
  // Values that a test has already configured are kept; setUp runs only while one of those that
  // isSetup needs is unset.
  if (!KXNetWorkConfig.shared.isSetup) setUp(KXNetWorkConfig.shared);
  return {
    answer: (more) => void Object.assign(known, more),
    get calls() {
      return requests.map(({ name }) => name);
    },
    // The filter cannot narrow the request type to Name, hence the cast; the list keeps the order
    // of the calls.
    requestsOf: (name) => requests.filter((one) => one.name === name).map((one) => one.request) as never,
  };
}

/**
 * Compares whole paths. An unknown path throws before send has recorded anything.
 */
function operationAt(path: string): Operation {
  const found = operationList.find((operation) => operation.path === path);
  if (!found) throw new Error(`No operation has the path ${path}`);
  return found;
}

/**
 * Fills exactly the fields that isSetup tests. As debugModeGetter gives false, projectModeClient
 * returns undefined and apiClient connects to onLineHost.
 */
function setUp(config: KXNetWorkConfig): void {
  config.debugModeGetter = async () => false;
  config.debugModeServerHostGetter = async () => 'server.test';
  config.userAgentGetter = async () => 'test';
  config.debugModeResponseCallBack = config.onLineResponseCallBack = () => {};
  config.onLineHost = 'server.test';
}
