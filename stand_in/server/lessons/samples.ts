/** The sample learner's current lesson for tests that need no server. Every call returns a copy of its own. */
import { Activity, UserLessonDetail } from '@/protocol/common';
import { findLesson, sampleCourse } from '../course/course';
import { activitiesOf, questionsOf } from './builders';
import { playable } from './catalog';
import { lessonContent } from './detail';
import { type ActivityKind, kindOf } from './kinds';

const lesson = playable(findLesson(sampleCourse, 210200202n)!);

export const sampleLesson = () => UserLessonDetail.decode(lessonContent(lesson).encode());

export function sampleActivity(kind: ActivityKind): Activity {
  const found = [...activitiesOf(lesson.script), ...questionsOf(lesson.script)].find((one) => kindOf(one) === kind);
  return Activity.decode(found!.encode());
}
