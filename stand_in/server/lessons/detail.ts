/** A lesson as one learner sees it: the script with the learner's progress. */
import {
  IMLessonType,
  ImageStruct,
  KnowledgeSource,
  LessonRecommendMsg,
  LessonSummary,
  LessonTagType,
  SubtitleMode,
  UserKnowledgePoint,
  UserLessonDetail,
  UserLessonModule,
  UserLessonModuleStatus,
} from '@/protocol/common';
import { pictureUrl } from '../addresses';
import { sceneUrl, TEACHER } from '../cast';
import { isLearned, progress } from '../course/progress';
import type { User } from '../world';
import { pointsOf, questionsOf, type ScriptModule } from './builders';
import { image } from './builders/markup';
import { mainScripts, type Playable, playable } from './catalog';
import { masteryOf, openRun } from './record';

const { LESSON_TAG_TYPE_NEW, LESSON_TAG_TYPE_LEARNED, LESSON_TAG_TYPE_REVIEW } = LessonTagType;
const { MODULE_STATUS_COMPLETED, MODULE_STATUS_STUDYING, MODULE_STATUS_UNCOMPLETED } = UserLessonModuleStatus;

const coverOf = ({ script }: Playable) => ImageStruct.from({ url: sceneUrl(script.scene) });

/**
 * Adds up milliseconds and gives seconds: activities of 90000 and 30000 make 120. No modules make
 * 0.
 */
export const expectedSeconds = (modules: ScriptModule[]) =>
  modules.flatMap(({ activities }) => activities).reduce((sum, one) => sum + one.predictCostMs, 0) / 1000;

/** The lesson without anybody's progress. Every module is open. */
export function lessonContent(lesson: Playable): UserLessonDetail {
  const { id, title, isReview, script } = lesson;
  const points = pointsOf(script);
  // A module's id is the lesson's id with the place from 1 added behind it: the first module of
  // lesson 210200202 is 2102002021. An eleventh module would get the id of the next lesson's
  // first.
  const modules = script.modules.map((module, at) => {
    return UserLessonModule.from({
      moduleId: lesson.lesson.id * 10n + BigInt(at + 1),
      type: module.type,
      title: module.title,
      description: module.description,
      knowledgePoints: points,
      iconImageUrl: pictureUrl(module.icon),
      activities: module.activities,
      studyStatus: MODULE_STATUS_UNCOMPLETED,
      predictCostSec: expectedSeconds([module]),
    });
  });
  // biome-ignore lint/suspicious/noTemplateCurlyInString: the app fills these places
  const place = '${}';
  // `holds` fills the places of the template in order, first the number of points, then the number
  // of exercises, so both wordings must keep that order. Adaptive exercises are left out of the
  // count because they come only after a mistake.
  const recommendMsg = LessonRecommendMsg.from({
    template: isReview
      ? `我挑出了${place}个需要巩固的知识点，为你准备了${place}道练习`
      : `掌握${place}个知识点，完成${place}道练习，学会${script.goal}`,
    holds: [
      String(points.length),
      String(questionsOf(script).filter((one) => !one.exerciseActivity.exercise.isAdaptiveExercise).length),
    ],
  });
  return UserLessonDetail.from({
    id,
    title,
    coverImage: coverOf(lesson),
    tagType: isReview ? LESSON_TAG_TYPE_REVIEW : LESSON_TAG_TYPE_NEW,
    recommendMsg,
    modules,
    teacherIcon: image(`${TEACHER}-portrait`),
    subtitleMode: SubtitleMode.SUBTITLE_MODE_BILINGUAL,
    isPreAdvanceTestReview: id.type === IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW,
    milestoneId: lesson.lesson.milestone.id,
  });
}

/** In a new lesson each module unlocks the next; in a learned one all are open. */
export function lessonDetail(user: User, lesson: Playable): UserLessonDetail {
  // `lessonContent` builds a new detail on each call, so the progress of this learner can be
  // written straight into it.
  const detail = lessonContent(lesson);
  const run = openRun(user, lesson.id);
  // A review never counts as learned here, so it keeps its review tag and unlocks module by
  // module.
  const wasLearned = !lesson.isReview && isLearned(progress(user), lesson.lesson);
  // Without an open run this is 0, which leaves just the first module of a new lesson unlocked.
  const current = run?.currentModule ?? 0;
  for (const [at, module] of detail.modules.entries()) {
    module.lastCompletedActivityId = run?.lastCompleted[at] ?? '';
    module.isLocked = !wasLearned && at > current;
    // An open run decides the status even in a learned lesson. With `current` at 1, module 0 is
    // completed, 1 is being studied and 2 stays uncompleted; if the lesson was learned before, 2
    // is nevertheless unlocked. Without a run, a learned lesson shows all its modules as
    // completed.
    if (run ? at < current : wasLearned) module.studyStatus = MODULE_STATUS_COMPLETED;
    else if (run && at === current) module.studyStatus = MODULE_STATUS_STUDYING;
  }
  if (run) detail.studyProgressId = run.id;
  if (wasLearned) detail.tagType = LESSON_TAG_TYPE_LEARNED;
  if (lesson.isReview) {
    detail.reviewNoticeMsg = '有几个知识点快要忘记了，我们来复习一下吧';
    detail.kpSources = sourcesOf(user, pointsOf(lesson.script));
  }
  return detail;
}

/** The points by the lesson that teaches them. */
function sourcesOf(user: User, points: string[]): KnowledgeSource[] {
  // A point that two main scripts teach appears under both lessons, and a lesson that teaches none
  // of the points is dropped.
  return [...mainScripts].flatMap(([lessonTitle, script]) => {
    const knowledgePoints = pointsOf(script)
      .filter((point) => points.includes(point))
      .map((kpText) => {
        const { before, after } = masteryOf(user, kpText);
        return UserKnowledgePoint.from({ kpText, previousMastery: before, currMastery: after });
      });
    return knowledgePoints.length ? [KnowledgeSource.from({ lessonTitle, knowledgePoints })] : [];
  });
}

/** A unit's last lesson and its review each offer two lessons to switch to. */
export function alternativesTo({ lesson, isReview }: Playable): Playable[] {
  const lessons = lesson.unit?.lessons ?? [];
  // Also covers a lesson without a unit: its list is empty, so `at(-1)` is undefined and nothing
  // is offered.
  if (lesson !== lessons.at(-1)) return [];
  // The arrow function keeps the index that `map` passes from reaching `playable` as its lesson
  // type.
  if (isReview) return lessons.slice(-2).map((one) => playable(one));
  // Needs a unit of two lessons or more. The review comes first, and `summaryOf` ranks by this
  // order.
  return [playable(lesson, IMLessonType.LESSON_TYPE_REVIEW), playable(lessons.at(-2)!)];
}

/**
 * `rank` is the index in the list of alternatives: 0 gives a match of 92, 1 gives 85.
 */
export function summaryOf(lesson: Playable, rank: number): LessonSummary {
  return LessonSummary.from({
    id: lesson.id,
    title: lesson.title,
    description: lesson.script.goal,
    knowledgePoints: pointsOf(lesson.script),
    matchDegree: 92 - rank * 7,
    converImage: coverOf(lesson),
  });
}
