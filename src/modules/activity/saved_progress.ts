/** What the lesson pages need to start or resume a run. */
export type { LessonRun } from './data/activity_model';
export { AnswerDataManager } from './data/answer_data_manager';
export { resendReports } from './data/progress_outbox';
export { StudyType } from './data/resume_point';
