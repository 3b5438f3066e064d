/** Measures and reports study time, for the level tests and the handout. */
export { reportTestStudyDuration } from './data/activity_requests';
export { studyTimeReports } from './data/held_reports';
export { ActivityStudyTime } from './main/activity_study_time';
export type { StudyStopwatch } from './main/study_stopwatch';
