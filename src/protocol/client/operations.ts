/** The server's operations, which the services in proto/ declare. */
import { operations } from '@/protocol/common/operations';
import type { MessageType } from '@/protocol/message';

type Operations = typeof operations;

export type OperationName = keyof Operations;
/**
 * InstanceType turns the message class stored in the table into the type of its instances.
 */
export type RequestOf<Name extends OperationName> = InstanceType<Operations[Name]['request']>;
export type ResponseOf<Name extends OperationName> = InstanceType<Operations[Name]['response']>;

export interface Operation {
  name: OperationName;
  method: 'GET' | 'POST';
  path: string;
  request: MessageType;
  response: MessageType;
}

/**
 * Object.entries types its keys as plain strings, hence the cast; the spread copies the method,
 * path and both message classes from the table.
 */
export const operationList = Object.entries(operations).map(
  ([name, operation]): Operation => ({ name: name as OperationName, ...operation }),
);
