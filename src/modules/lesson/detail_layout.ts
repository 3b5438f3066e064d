/** The layout of a lesson's detail page, which the level-up test's preview shares. */
export { LessonDetailCardStatus, type LessonDetailModel } from './detail/lesson_detail_model';
export { LessonDetailUI } from './detail/lesson_detail_ui';
