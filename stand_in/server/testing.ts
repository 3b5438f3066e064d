/** Calls the sample server's operations without HTTP. */
import { type OperationName, operationList, type RequestOf, type ResponseOf } from '@/protocol/client/operations';
import { Message } from '@/protocol/message';
import { answers } from './areas';
import { World } from './world';

/** A user in a world of their own; by default the learner in the middle of the course. */
export function testLearner({ phone = '13800000001', isNew = false } = {}) {
  const user = new World().user({ id: '7', name: '小明', avatarUrl: '', gender: 0, phone, isNew });

  /** Returns the response as the app would decode it. */
  function ask<Name extends OperationName>(name: Name, fields: Partial<RequestOf<Name>> = {}): ResponseOf<Name> {
    const { request, response } = operationList.find((operation) => operation.name === name)!;
    const answer: Message = answers[name]!(Object.assign(new request(), fields) as never, user);
    return Message.decode.call(response, answer.encode()) as ResponseOf<Name>;
  }

  return { user, ask };
}
