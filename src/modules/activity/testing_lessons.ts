/** Made-up lessons for tests, and a server that accepts whatever the player sends. */
import type { FakeHost } from '@/platform/testing';
import { type FakeServer, fakeServer } from '@/protocol/client/testing';
import {
  Activity,
  ActivityType,
  AdaptiveExercises,
  type AdaptiveModel,
  ExerciseActivity,
  ExerciseTypeV2,
  ExerciseV2,
  IMLessonType,
  LessonID,
  LessonModuleType,
  RespOfCompleteLesson,
  RespOfReportLessonStudyDuration,
  RespOfReportStudyProgress,
  RespOfReportUserSpecialEvent,
  RespOfSubmitUserAnswerV2,
  UserLessonDetail,
  UserLessonModule,
} from '@/protocol/common';

/** An exercise without content. An id that begins with "oral" gives a read-after exercise, any other a text choice. */
export function exerciseOf(id: string): Activity {
  const exerciseType = id.startsWith('oral')
    ? ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER
    : ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE;
  const exerciseActivity = ExerciseActivity.from({ exercise: ExerciseV2.from({ exerciseType }) });
  return Activity.from({ id, type: ActivityType.ACTIVITY_TYPE_EXERCISE, exerciseActivity, predictCostMs: 30_000 });
}

/** A dialogue module, which ends without a sheet. A string stands for `exerciseOf` that id. */
export function moduleOf(
  activities: readonly (Activity | string)[],
  fields: Parameters<typeof UserLessonModule.from<UserLessonModule>>[0] = {},
): UserLessonModule {
  return UserLessonModule.from({
    type: LessonModuleType.LESSON_MODULE_TYPE_DIALOGUE,
    activities: activities.map((activity) => (typeof activity === 'string' ? exerciseOf(activity) : activity)),
    ...fields,
  });
}

export function lessonOf(modules: UserLessonModule[], type = IMLessonType.LESSON_TYPE_MAIN): UserLessonDetail {
  for (const [index, module] of modules.entries()) module.moduleId = BigInt(index + 1);
  return UserLessonDetail.from({ id: LessonID.from({ id: 'L1', type }), title: '问候', studyProgressId: 7n, modules });
}

/** An answer's response that inserts `exerciseOf` these ids. */
export function adaptiveResponse(model: AdaptiveModel, ...ids: string[]): RespOfSubmitUserAnswerV2 {
  const adaptiveExercises = AdaptiveExercises.from({ model, backupExercises: ids.map(exerciseOf) });
  return RespOfSubmitUserAnswerV2.from({ adaptiveExercises });
}

export function lessonServer(host: FakeHost): FakeServer {
  return fakeServer(host, {
    SubmitUserAnswerV2: () => new RespOfSubmitUserAnswerV2(),
    ReportStudyProgress: () => new RespOfReportStudyProgress(),
    ReportLessonStudyDuration: () => new RespOfReportLessonStudyDuration(),
    ReportUserSpecialEvent: () => new RespOfReportUserSpecialEvent(),
    CompleteLesson: () => new RespOfCompleteLesson(),
  });
}
