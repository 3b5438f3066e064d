// Gives the generated classes what they are made of. A run of the app uses few of them, so each gets its schema, its
// empty message and its fields' unset values on first use: for all at once they would slow the start.
import { Field, type FieldType, type MessageType, Schema } from './schema';

type Definition = [name: string, fields: [tag: number, name: string, type: FieldType][]];

const definitions = new Map<unknown, Definition>();

/** Called once for each message class, after all classes that its fields name. */
export function defineMessage(type: MessageType, ...definition: Definition): void {
  definitions.set(type, definition);
}

/** What the base class of all messages answers for a class that is not prepared yet. */
export const unprepared: PropertyDescriptorMap & ThisType<MessageType> = {
  isPrepared: { value: false },
  schema: {
    get() {
      prepare(this);
      return this.schema;
    },
  },
  empty: {
    get() {
      prepare(this);
      return this.empty;
    },
  },
};

export function prepare(type: MessageType): void {
  const [name, fields] = definitions.get(type)!;
  const schema = new Schema(
    name,
    fields.map((field) => new Field(...field)),
  );
  // From here on messages of this type can be made, also by the types of its own fields that hold it in turn.
  Object.defineProperties(type, { isPrepared: { value: true }, schema: { value: schema } });
  Object.defineProperty(type, 'empty', { value: frozen(new type()) });
  for (const { name, shape, value } of schema.fields) {
    if (value.message) value.unset = value.message.empty;
    if (shape === 'single') type.prototype[name] = value.unset;
  }
}

function frozen<M extends object>(message: M): M {
  for (const held of Object.values(message)) {
    if (held instanceof Map) held.set = held.delete = held.clear = refuseChange;
    Object.freeze(held);
  }
  return Object.freeze(message);
}

function refuseChange(): never {
  throw new TypeError('This map belongs to an unset field and is read-only');
}
