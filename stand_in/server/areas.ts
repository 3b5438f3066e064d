/**
 * Each area of the sample server is a folder whose `index.ts` exports `answers` and, if testers can steer it, `orders`.
 * They are found here, so adding an area edits no list.
 */
import { mergeAreas } from '@/infra/util/merge_areas';
import type { OrderHandlers } from './control';
import type { Answers } from './operations';

const areas = Object.values(
  import.meta.glob<{ answers?: Answers; orders?: OrderHandlers }>('./*/index.ts', { eager: true }),
);

export const answers = mergeAreas(areas.map((area) => area.answers));
export const orderHandlers = mergeAreas(areas.map((area) => area.orders));
