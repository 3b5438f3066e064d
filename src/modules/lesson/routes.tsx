import type { RouteTable } from '@/infra/router/route_table';
import { LessonID } from '@/protocol/common';
import { lazyPage } from '@/toolkit';
import { parseLessonType } from './lesson_entry';

const LessonDetail = lazyPage(async () => (await import('./detail/lesson_detail')).LessonDetail);

export const routes: RouteTable = {
  '//lesson_detail': (bundle) => {
    const id = bundle.getString('lesson_id');
    const lessonId = LessonID.from({ id, type: parseLessonType(bundle.getString('lesson_type')) });
    return <LessonDetail lessonId={lessonId} enterFrom={bundle.getString('log_enter_from')} />;
  },
};
