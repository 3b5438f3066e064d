/** What a sample lesson is made of, apart from any learner's progress. */
import { type Activity, AdaptiveExercises, AdaptiveModel, LessonModuleType } from '@/protocol/common';
import type { Scene } from '../../cast';

export interface Script {
  /** Its still is the lesson's cover. */
  scene: Scene;
  /** What the learner can do afterwards, in Chinese. */
  goal: string;
  modules: ScriptModule[];
}

export interface ScriptModule {
  type: LessonModuleType;
  title: string;
  /** The id of a picture. */
  icon: string;
  description: string;
  activities: Activity[];
}

const moduleKinds = {
  scene: [LessonModuleType.LESSON_MODULE_TYPE_SCENE_VIDEO, '情景视频'],
  explain: [LessonModuleType.LESSON_MODULE_TYPE_EXPLAIN, '知识讲解'],
  vocabulary: [LessonModuleType.LESSON_MODULE_TYPE_VOCABULARY, '词汇练习'],
  grammar: [LessonModuleType.LESSON_MODULE_TYPE_GRAMMAR, '语法练习'],
  sentence: [LessonModuleType.LESSON_MODULE_TYPE_SENTENCE, '句型练习'],
  dialogue: [LessonModuleType.LESSON_MODULE_TYPE_DIALOGUE, '情景对话'],
  review: [LessonModuleType.LESSON_MODULE_TYPE_AI_RECOMMEND, '智能复习'],
} as const;

export function module(kind: keyof typeof moduleKinds, description: string, ...activities: Activity[]): ScriptModule {
  const [type, title] = moduleKinds[kind];
  return { type, title, icon: `module-${kind}`, description, activities };
}

/** The exercises that a wrong answer adds to the lesson, by the id of the activity that was answered. */
export const followUps = new Map<string, AdaptiveExercises>();

/** Returns `activity`. Answering it wrongly adds `extra`, right after it or at the end of the lesson. */
export function withFollowUp(activity: Activity, when: 'next' | 'end', ...extra: Activity[]): Activity {
  for (const { exerciseActivity } of extra) exerciseActivity.exercise.isAdaptiveExercise = true;
  const model = when === 'next' ? AdaptiveModel.ADAPTIVE_MODEL_NEXT : AdaptiveModel.ADAPTIVE_MODEL_END;
  followUps.set(activity.id, AdaptiveExercises.from({ backupExercises: extra, model }));
  return activity;
}

export const activitiesOf = (script: Script) => script.modules.flatMap(({ activities }) => activities);

/** Everything that the learner can answer, also inside the videos and as a follow-up. */
export function questionsOf(script: Script): Activity[] {
  return activitiesOf(script)
    .flatMap((activity) => {
      const { sceneVideoActivity, presentVideoActivity } = activity;
      const subtitles = [...sceneVideoActivity.subtitles, ...presentVideoActivity.teachSegment.subtitles];
      const inVideo = subtitles.flatMap(({ extend }) => extend.exerciseActivities);
      return [activity, ...inVideo, ...(followUps.get(activity.id)?.backupExercises ?? [])];
    })
    .filter(({ exerciseActivity, oralDialogueActivity }) => {
      return exerciseActivity.exercise.exerciseId > 0n || oralDialogueActivity.englishAnswer;
    });
}

/** The knowledge points that the lesson's exercises train, in order of first use. */
export function pointsOf(script: Script): string[] {
  return [...new Set(questionsOf(script).flatMap((one) => one.exerciseActivity.exercise.knowledgePoints))];
}
