export { DecodeError } from './decode';
export { Message } from './message';
export { enumMembers, enumValue, type Field, type MessageType, schemaOf } from './schema';
