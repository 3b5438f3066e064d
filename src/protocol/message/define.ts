// Initializes the generated classes. A session uses few of them, so each gets its schema, empty instance and default
// values on first use: doing it eagerly would slow start-up.
import { Field, type FieldType, type MessageType, Schema } from './schema';

type Definition = [name: string, fields: [tag: number, name: string, type: FieldType][]];

const definitions = new Map<unknown, Definition>();

/** Called once per message class, after the classes that its fields refer to. */
export function defineMessage(type: MessageType, ...definition: Definition): void {
  definitions.set(type, definition);
}

/** The base class's accessors for a class that is not initialized yet. */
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
  // From here on the type can be instantiated, including by field types that refer back to it.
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
