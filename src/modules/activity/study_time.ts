/** Measures and reports study time, for the level tests. */
export { reportTestStudyDuration } from './data/activity_requests';
export { ActivityStudyTime } from './main/activity_study_time';
export type { StudyStopwatch } from './main/study_stopwatch';
