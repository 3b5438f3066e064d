/** The sample lessons and everything that the app asks about them. The content is in `scripts/`. */
import { type IMLessonType, LessonID } from '@/protocol/common';
import type { OrderHandlers } from '../control';
import { HttpError } from '../http';
import type { Answers } from '../operations';
import type { User } from '../world';
import { activitiesOf } from './builders';
import { cms } from './cms';
import { feedback } from './feedback';
import { type ActivityKind, kindOf } from './kinds';
import { material } from './material';
import { playing } from './playing';
import { lessonFor, startRun } from './record';

export interface LessonsOrder {
  /** Makes the current lesson continue at its first activity of this kind, or at the one with this number, from 1. */
  jumpTo: ActivityKind | number;
  /** Another lesson than the current one. */
  lessonId?: { id: string; type: IMLessonType };
}

export function steerLessons(user: User, { jumpTo, lessonId }: LessonsOrder): void {
  const lesson = lessonFor(user, LessonID.from(lessonId ?? {}));
  if (!lesson) throw new HttpError(400, `There is no lesson ${lessonId?.id}`);
  const index = activitiesOf(lesson.script).findIndex((one, at) => jumpTo === kindOf(one) || jumpTo === at + 1);
  if (index < 0) throw new HttpError(400, `"${lesson.title}" has no activity ${jumpTo}`);
  startRun(user, lesson).skipTo(index);
}

declare module '../control' {
  interface AreaOrders {
    lessons: LessonsOrder;
  }
}

export const orders: OrderHandlers = { lessons: steerLessons };

export const answers: Answers = { ...playing, ...material, ...cms, ...feedback };
