/** What the developer tools ask about the lessons. */
import {
  DebugKnowledgePoint,
  DebugLesson,
  DebugMilestone,
  DebugUnit,
  RespOfGetCMSLessonDetail,
  RespOfGetCMSLessonMeta,
  RespOfGetExerciseIdsOfKP,
} from '@/protocol/common';
import { type Lesson, sampleCourse, unitsOf } from '../course/course';
import type { Answers } from '../operations';
import { module, pointsOf, questionsOf } from './builders';
import { allScripts, playable } from './catalog';
import { lessonContent } from './detail';
import { NO_SUCH_LESSON } from './playing';
import { currentLesson, lessonFor } from './record';

/** A point's id is its place here, from 1. */
const allPoints = () => [...new Set(allScripts().flatMap(pointsOf))];
/**
 * Questions stand in script order, and both look-ups by exercise below search this flat list.
 */
const allQuestions = () => allScripts().flatMap(questionsOf);

/**
 * `points` has to be the complete list from `allPoints`, because a point's id is its place there
 * plus one: the first gets 1. A point absent from the list would get 0, as `indexOf` gives -1.
 */
function lessonNode(lesson: Lesson, points: string[]): DebugLesson {
  const knowledgePoints = pointsOf(playable(lesson).script).map((desc) => {
    return DebugKnowledgePoint.from({ knowledgePointId: BigInt(points.indexOf(desc) + 1), desc });
  });
  return DebugLesson.from({ lessonId: lesson.id, lessonTitle: lesson.english, knowledgePoints });
}

export const cms: Answers = {
  GetCMSLessonMeta() {
    // Built once for the whole tree, so a point that two lessons share has the same id under both.
    const points = allPoints();
    const courseSummary = sampleCourse.milestones.map((milestone) => {
      const units = unitsOf(milestone).map(({ id, theme, lessons }) => {
        return DebugUnit.from({ unitId: id, unitTitle: theme, lessons: lessons.map((one) => lessonNode(one, points)) });
      });
      const milestoneTitle = `${milestone.level}·${milestone.stage}`;
      return DebugMilestone.from({ milestoneId: milestone.id, milestoneTitle, units });
    });
    return RespOfGetCMSLessonMeta.from({ errNo: 0, courseSummary });
  },

  GetExerciseIdsOfKP({ kpId }) {
    // Undoes the numbering of `lessonNode`: id 1 reads index 0. The ids hold only while
    // `allScripts` keeps its order. An id out of range leaves `point` undefined, and the reply is
    // then an empty list with errNo 0.
    const point = allPoints()[Number(kpId) - 1];
    const exerciseIds = allQuestions()
      .map(({ exerciseActivity }) => exerciseActivity.exercise)
      .filter(({ knowledgePoints }) => knowledgePoints.includes(point))
      .map(({ exerciseId }) => exerciseId);
    return RespOfGetExerciseIdsOfKP.from({ errNo: 0, exerciseIds });
  },

  GetCMSLessonDetail({ lessonId, exerciseIds }, user) {
    // Without exercise ids the request is for a whole lesson. An empty lesson id is refused here,
    // whereas `steerLessons` relies on `lessonFor` to turn one into the current lesson.
    if (exerciseIds.length === 0) {
      const lesson = lessonId.id ? lessonFor(user, lessonId) : undefined;
      return RespOfGetCMSLessonDetail.from(lesson ? { errNo: 0, lesson: lessonContent(lesson) } : NO_SUCH_LESSON);
    }
    const questions = allQuestions();
    // Keeps the order of the request and drops unknown ids; only when none is found does the call
    // fail.
    const found = exerciseIds.flatMap((id) => questions.find((one) => one.id === String(id)) ?? []);
    if (found.length === 0) return RespOfGetCMSLessonDetail.from({ errNo: 1, errTips: '没有这些题目' });
    // The questions need a lesson around them for the cover, goal and milestone. Spreading `host`
    // and its script makes copies, so the lesson itself keeps its modules.
    const host = lessonFor(user, lessonId) ?? currentLesson(user);
    const script = { ...host.script, modules: [module('review', '指定的题目', ...found)] };
    return RespOfGetCMSLessonDetail.from({ errNo: 0, lesson: lessonContent({ ...host, title: '题目预览', script }) });
  },
};
