/**
 * Dispatches the app's operations. Each handler maps a request and a user to a response and lives in its area's folder;
 * this file decodes, logs and encodes the messages and applies testers' overrides.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type OperationName, operationList, type RequestOf, type ResponseOf } from '@/protocol/client/operations';
import { Message, type MessageType, schemaOf } from '@/protocol/message';
import { ACCOUNT_HEADER, readAccount } from '../contract';
import { answers } from './areas';
import type { Answering } from './control';
import { HttpError, readBody, send } from './http';
import type { User, World } from './world';

/**
 * Handlers are optional, so each area can export just its own; an operation that nobody handles is
 * caught when it is asked for.
 */
export type Answers = {
  [Name in OperationName]?: (request: RequestOf<Name>, user: User) => ResponseOf<Name>;
};

const byPath = new Map(operationList.map((operation) => [operation.path, operation]));

export async function answerOperation(
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
  world: World,
): Promise<void> {
  const operation = byPath.get(url.pathname);
  if (!operation) throw new HttpError(404, `No operation has the path ${url.pathname}`);
  if (request.method !== operation.method) throw new HttpError(405, `${operation.name} is a ${operation.method}`);
  // `decode` is called with the request class as `this`, which tells it what type to build.
  const asked =
    operation.method === 'POST'
      ? Message.decode.call(operation.request, await readBody(request))
      : fromQuery(operation.request, url.searchParams);
  const user = world.user(readAccount(request.headers[ACCOUNT_HEADER] as string | undefined));
  world.latest = user;
  // Recorded before the answer is made, so requests that end in an ordered failure or a missing
  // handler are listed too.
  world.received.push({ operation: operation.name, userId: user.account.id, request: plain(asked) });

  // The handler is passed as a callback, so an override that replaces the whole response also
  // keeps the handler from changing any state.
  await answerAs(world.answeringFor(operation.name), response, operation.response, () => {
    // The lookup yields a union of handler types that no single request fits, hence the cast to
    // the general signature.
    const answer = answers[operation.name] as ((request: Message, user: User) => Message) | undefined;
    if (!answer) throw new HttpError(501, `The sample server has no answer for ${operation.name}`);
    return answer(asked, user);
  });
}

/** Sends the normal response, or a tester's override. */
export async function answerAs(
  { delayMs, status, errNo, errTips, fields, leavesOut }: Partial<Answering>,
  response: ServerResponse,
  type: MessageType,
  usual: () => Message,
): Promise<void> {
  // The wait comes first, so it also delays an ordered failure, and the handler runs only after
  // it.
  if (delayMs) await new Promise((resolve) => setTimeout(resolve, delayMs));
  if (status) throw new HttpError(status, 'A tester ordered this failure');
  // An ordered error number starts from a blank response, and `fields` is then ignored. Zero or no
  // number takes the usual response and sets the ordered fields on it.
  const complete = errNo
    ? setFields(new type(), { errNo, ...(errTips && { errTips }) })
    : setFields(usual(), fields ?? {});
  // Compared with undefined because 0 is a valid seed.
  const answer = leavesOut === undefined ? complete : incomplete(complete, leavesOut);
  send(response, 'application/x-protobuf', answer.encode());
}

/** Returns a copy without one of its fields, at any depth. Each choice uses up a part of `seed`. */
function incomplete(message: Message, seed: number): Message {
  // The handler may have returned objects that it still keeps as state, so the removal works on a
  // copy.
  const copy = message.copy();
  // The seed is read digit by digit. With seed 5 and three set fields, 5 % 3 picks the third and
  // leaves 1; if that field holds messages, 1 % 2 means going inside, and the remaining 0 picks
  // first entries from there on.
  removeField(copy, (count) => {
    const chosen = seed % count;
    seed = Math.floor(seed / count);
    return chosen;
  });
  return copy;
}

function removeField(message: Message, choose: (count: number) => number): void {
  // `errNo` is exempt, so the response still reports its result. Unset fields are no candidates,
  // as removing them would change nothing.
  const fields = schemaOf(message).fields.filter(({ name }) => name !== 'errNo' && Object.hasOwn(message, name));
  if (fields.length === 0) return;
  const { name, shape, value } = fields[choose(fields.length)]!;
  const held = Reflect.get(message, name);
  // Lists and maps both have `values()`, so one expression collects the nested messages of either.
  const inner: Message[] = value.kind !== 'message' ? [] : shape === 'single' ? [held] : [...held.values()];
  // The choice between going deeper and removing the field itself is drawn only when there is
  // something nested; otherwise no part of the seed is spent. A nested message with no set fields
  // is left as it is.
  if (inner.length > 0 && choose(2) > 0) removeField(inner[choose(inner.length)]!, choose);
  else if (shape === 'list') held.length = 0;
  else if (shape === 'map') held.clear();
  else Reflect.deleteProperty(message, name);
}

function setFields<M extends Message>(message: M, values: Record<string, string | number | boolean>): M {
  const schema = schemaOf(message);
  for (const [name, value] of Object.entries(values)) {
    const field = schema.fields.find((one) => one.name === name);
    // A misspelt field name in an order fails loudly instead of being ignored.
    if (!field) throw new HttpError(400, `${schema.name} has no field ${name}`);
    // Orders carry plain numbers or strings, but 64-bit fields hold a bigint.
    message.setByTag(field.tag, field.value.kind === 'int64' ? BigInt(value) : value);
  }
  return message;
}

/** A GET request carries its fields in the query string. */
function fromQuery(type: MessageType, query: URLSearchParams): Message {
  const request = new type();
  for (const { name, tag, value } of type.schema.fields) {
    const text = query.get(name);
    // Enums arrive by name and are turned into their numbers, with 0 for an unknown name. A
    // parameter that is absent leaves its field unset.
    if (text !== null) request.setByTag(tag, value.enum ? ((value.enum[text] as number) ?? 0) : text);
  }
  return request;
}

/** Converts a message to a plain object of its set fields, for tests. */
function plain(message: Message): Record<string, unknown> {
  // `JSON.stringify` throws on a bigint and writes a Map as an empty object, so both are converted
  // first.
  const simple = (_: string, value: unknown) =>
    typeof value === 'bigint' ? String(value) : value instanceof Map ? Object.fromEntries(value) : value;
  return JSON.parse(JSON.stringify(message, simple));
}
