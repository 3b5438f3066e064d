export { DecodeError } from './decode';
export { type FieldName, Message, type SingleFieldName } from './message';
export { enumMembers, enumValue, type Field, type MessageType, type Schema, schemaOf } from './schema';
