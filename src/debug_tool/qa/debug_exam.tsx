/** Runs test questions in the test page's debug mode. */
import type { ReactNode } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { levelUpTest, placementTest } from '@/modules/exam/exam_config';
import { ExamMain } from '@/modules/exam/exam_main';
import { type Activity, AdvanceTestPartType, IMLessonType, LessonID, ReqOfGetTestExercises } from '@/protocol/common';
import { TEST_WEB_ORIGIN } from '../sample_addresses';

/** The values are the server's `testType`. */
export enum TestType {
  placement = 1,
  levelUp = 2,
}

export const TEST_TITLES: Record<TestType, string> = {
  [TestType.placement]: '定级测试',
  [TestType.levelUp]: '进阶测试',
};

const CAMP_URL =
  `qvschema3024://webview?url=${encodeURIComponent(`${TEST_WEB_ORIGIN}/m/join-campus?lazy_ready=true&day1=0`)}` +
  '&status_bar_color=white&bounce_disable=1&status_bar_fade_animation=1&immersive_status_bar=1' +
  '&background_color=0xff2e334c&back_btn_color=white&status_bar_dark_mode=0&enable_title_bar=false';

/** Resolves with a milestone's test questions; with none after a failure. */
export async function testActivities(milestoneId: bigint, testType: TestType): Promise<Activity[]> {
  const request = ReqOfGetTestExercises.from({ testType, milestoneId });
  return (await askServer((api) => api.GetTestExercises(request)))?.activities ?? [];
}

export function debugExam(testType: TestType, activities: readonly Activity[]): ReactNode {
  const lessonId = LessonID.from({ id: '0', type: IMLessonType.LESSON_TYPE_LEVEL_TEST });
  const run = { lessonId, totalCount: activities.length, isDebug: true, activities };
  const config =
    testType === TestType.placement
      ? placementTest({ ...run, campUrl: CAMP_URL, enterFrom: 'mine_tab', scene: '' })
      : levelUpTest({ ...run, type: AdvanceTestPartType.PartTypeAllTest, enterFrom: CAMP_URL });
  return <ExamMain {...config} />;
}
