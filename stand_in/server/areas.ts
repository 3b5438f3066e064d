/**
 * Each area of the sample server is a folder whose `index.ts` exports `answers` and, if testers can steer it, `orders`.
 * They are found here, so adding an area edits no list.
 */
import type { OrderHandlers } from './control';
import type { Answers } from './operations';

const areas = Object.values(
  import.meta.glob<{ answers?: Answers; orders?: OrderHandlers }>('./*/index.ts', { eager: true }),
);

function merge<T extends object>(tables: (T | undefined)[]): T {
  const entries = tables.flatMap((table) => Object.entries(table ?? {}));
  const repeated = entries.find(([name], at) => entries.findIndex(([other]) => other === name) < at);
  if (repeated) throw new Error(`Two areas of the sample server handle ${repeated[0]}`);
  return Object.fromEntries(entries) as T;
}

export const answers = merge(areas.map((area) => area.answers));
export const orderHandlers = merge(areas.map((area) => area.orders));
