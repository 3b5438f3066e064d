import type { RouteTable } from '@/infra/router/route_table';
import { LessonID } from '@/protocol/common';
import { lazyPage } from '@/toolkit';
import { parseLessonType } from './lesson_entry';

const LessonDetail = lazyPage(async () => (await import('./detail/lesson_detail')).LessonDetail);
const LessonProfile = lazyPage(async () => (await import('./profile/lesson_profile')).LessonProfile);

export const routes: RouteTable = {
  '//lesson_detail': (bundle) => {
    const id = bundle.getString('lesson_id');
    const lessonId = LessonID.from({ id, type: parseLessonType(bundle.getString('lesson_type')) });
    return <LessonDetail lessonId={lessonId} enterFrom={bundle.getString('log_enter_from')} />;
  },
  '//lesson_profile': (bundle) => {
    // The app passes the message itself; a URL can only carry the id.
    const given = bundle.get('lesson_id');
    const lessonId = given instanceof LessonID ? given : LessonID.from({ id: typeof given === 'string' ? given : '' });
    return <LessonProfile lessonId={lessonId} enterFrom={bundle.getString('log_enter_from')} />;
  },
};
